// The messages of the player's settings.
#include "game/Network/packet/account.h"

#include "game/Network/request.h"

Request<Returns<>, std::string> Packet_ChangeName{
    TYPE_C_MS,
    C_MS_CHANGE_NICKNAME,
    MS_C_CHANGE_NICKNAME,
    {{BadNewName, tip(901)}, {CannotPay, toast("资源不足")}, {otherwise, toast("修改失败")}},
    {},
    {.keepsCallback = true, .statusIsCode = true}};

Request<Returns<>, GeneralId, ImageId> Packet_SaveModel{
    TYPE_C_MS, C_MS_CHANGE_MODELS_3D, MS_C_CHANGE_MODELS_3D};

Request<Returns<Count, Count, Count>> Packet_GetCountryFight{
    TYPE_C_MS, C_MS_GET_COUNTRY_POWER, MS_C_GET_COUNTRY_POWER, {{otherwise, noMessage}}, {}, reads};

Request<Returns<>, int> Packet_TreasonCountry{
    TYPE_C_MS,
    C_MS_TREASON,
    MS_C_TREASON,
    {{SameKingdom, tip(1487)},
     {NotMonday, tip(1434)},
     {KingdomTooStrong, tip(1058)},
     {TeamsAway, tip(1636)},
     {otherwise, noMessage}},
    {},
    {.statusIsCode = true}};
