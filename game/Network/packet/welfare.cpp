// The messages of the welfare buildings.
#include "game/Network/packet/welfare.h"

#include "game/Network/request.h"

Request<Returns<>, Science_Type> Packet_CorpsScienceUpDate{
    TYPE_C_MS,
    C_MS_CORPS_SCIENCE_UPDATE,
    MS_C_CORPS_SCIENCE_UPDATE,
    {{NoSuchBuilding, tip(1046)}},
    [](Body& body) {
        auto building = Body(body).next<Science_Type>();
        if (givesWelfare(building)) fills(GetScienceUpdate(building))(body);
    },
    reads};

Request<Returns<>> Packet_CorpsTreeGet{
    TYPE_C_MS, C_MS_CORPS_TREE_GET, MS_C_CORPS_TREE_GET, {{NotYet, tip(1054)}}, fills(server_CorpsTreeDB)};

Request<Returns<>, int> Packet_CorpsMessHall{
    TYPE_C_MS,
    C_MS_CORPS_SCIENCE_MESS_GET,
    MS_C_CORPS_SCIENCE_MESS_GET,
    {{NotYet, tip(1054)},
     {VipTooLow, tip(1010)},
     {TooLittleSilver, tip(1610)},
     {TooLittleGold, tip(1611)},
     {TooFewCoins, tip(1621)},
     {TooLittleMoney, tip(1621)},
     {otherwise, tip(1023)}}};

Request<Returns<>, int> Packet_CorpsScienceDonate{
    TYPE_C_MS,
    C_MS_CORPS_SCIENCE_DONATE_GET,
    MS_C_CORPS_SCIENCE_DONATE_GET,
    {{DoneForToday, tip(1053)},
     {VipTooLow, tip(1010)},
     {TooLittleSilver, tip(1610)},
     {TooLittleGold, tip(1611)},
     {TooFewCoins, tip(1621)},
     {CannotPay, tip(1023)}},
    [](Body& body) {
        body.skip();
        fills(server_CorpsScienceDonate)(body);
    }};
