// The messages of the spirit beasts' temple.
#include "game/Network/packet/spirit.h"

#include "game/Network/request.h"

static const Codes usual{{NotYet, tip(1054)}, {VipTooLow, tip(1010)}, {otherwise, noConnection}};

Request<Returns<>> Packet_AniGetPerstige{
    TYPE_C_MS, C_MS_ANIMAL_GET_PRESTIGE, MS_C_ANIMAL_GET_PRESTIGE, usual, fills(server_AniPerstigeDB), reads};

Request<Returns<>, SpiritBeastIndex> Packet_AniGetInfo{
    TYPE_C_MS,
    C_MS_ANIMAL_GET_INFO,
    MS_C_ANIMAL_GET_INFO,
    {{NoSuchBeast, tip(1079)}, {otherwise, noConnection}},
    fills(server_AniInfoDB),
    reads};

Request<Returns<>, SpiritBeastIndex, TributeKind> Packet_AniTribute{
    TYPE_C_MS,
    C_MS_ANIMAL_TRIBUTE,
    MS_C_ANIMAL_TRIBUTE,
    {{AlreadyBlessed, tip(1080)},
     {TributeTooExpensive, tip(1227)},
     {NoTributeLeft, tip(1228)},
     {TributeComplete, tip(1229)},
     {TooLittleGold, tip(1611)},
     {otherwise, noConnection}},
    fills(server_AniCurPer)};

Request<Returns<>, SpiritBeastIndex, int> Packet_AniBless{
    TYPE_C_MS,
    C_MS_ANIMAL_BLESS,
    MS_C_ANIMAL_BLESS,
    {{NotYet, tip(1054)}, {VipTooLow, tip(1010)}, {AlreadyBlessed, tip(1080)}, {NoSuchTeam, tip(1230)}}};

Request<Returns<>> Packet_AniBHMRobot{
    TYPE_C_MS, C_MS_GET_BAHAMUT_ROBOT, MS_C_GET_BAHAMUT_ROBOT, usual, fills(server_AniBHMRobot), reads};

Request<Returns<>> Packet_AniCountryInfo{
    TYPE_C_MS, C_MS_BS_QUERY_MC_INFO, MS_C_BS_QUERY_MC_INFO_RESULT, usual, fills(server_AniQueryInfo), reads};
