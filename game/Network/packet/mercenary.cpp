// The messages of the mercenary camp.
#include "game/Network/packet/mercenary.h"

#include "game/Network/request.h"

static constexpr const char* failed = "获取佣兵失败,请检查网络设置";

Request<Returns<>> Packet_CorpsYetMercenary{
    TYPE_C_MS,
    C_MS_MERCENARY_SERVICE,
    MS_C_MERCENARY_SERVICE,
    {{otherwise, toast(failed)}},
    fills(server_MercenaryInfoDB),
    reads};

Request<Returns<>> Packet_MercenaryRobot{
    TYPE_C_MS,
    C_MS_MERCENARY_RESERVE,
    MS_C_MERCENARY_RESERVE,
    {{NobodyToHire, tip(1065)}},
    fills(server_MercenaryRobotDB),
    reads};

Request<Returns<>> Packet_MercenaryRefresh{
    TYPE_C_MS,
    C_MS_MERCENARY_REFRESH_RESERVE,
    MS_C_MERCENARY_REFRESH_RESERVE,
    {{CampClosed, tip(1066)}, {CampRefreshTooExpensive, tip(1067)}},
    fills(server_MercenaryRobotDB)};

Request<Returns<>, int, MercenaryList> Packet_MercenaryCamp{
    TYPE_C_MS,
    C_MS_GET_MERCENARY_INFO,
    MS_C_GET_MERCENARY_INFO,
    {{MercenaryGone, tip(1069)}, {AlreadyHired, tip(1071)}, {otherwise, tip(1466)}},
    fills(server_MercenaryCampInfo),
    reads};

Request<Returns<>, int> Packet_HireMercenary{
    TYPE_C_MS,
    C_MS_MERCENARY_HIRE,
    MS_C_MERCENARY_HIRE,
    {{CampFull, tip(1068)},
     {CampTooLow, tip(1064)},
     {CampClosed, tip(1615)},
     {CannotPay, tip(1023)},
     {AlreadyHired, tip(1467)},
     {VipTooLow, tip(1010)},
     {otherwise, toast("获取佣兵失败")}}};

Request<Returns<>, int, int> Packet_MercenaryRenew{
    TYPE_C_MS,
    C_MS_MERCENARY_RENEW,
    MS_C_MERCENARY_RENEW,
    {{MercenaryGone, tip(1069)}, {ContractTooLong, tip(1070)}, {CannotPay, tip(1023)}}};

Request<Returns<>, int> Packet_MercenaryFire{
    TYPE_C_MS, C_MS_MERCENARY_FIRE, MS_C_MERCENARY_FIRE, {{otherwise, toast(failed)}}};
