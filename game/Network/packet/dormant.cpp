// Messages that no screen uses yet.
#include "game/Network/packet/dormant.h"

#include "game/Network/request.h"
#include "game/serverDB/dormant.h"
#include "game/serverDB/spirit.h"

namespace {

struct GetAttrTime : Request<Returns<Count>, int> {
    using Request::Request;
    Then succeeded(Body& body) override {
        body.skip(); // the argument of the request
        return Request::succeeded(body);
    }
};
GetAttrTime getAttrTime{TYPE_C_MS, C_MS_GET_ATTR_TIME, MS_C_GET_ATTR_TIME, {{otherwise, toast("获取失败")}}};

} // namespace

Request<Returns<>, int> Packet_AniBaHaMut{
    TYPE_C_MS,
    C_MS_ANIMAL_BAHAMUT,
    MS_C_ANIMAL_BAHAMUT,
    {{NotYet, tip(1054)}, {VipTooLow, tip(1010)}, {otherwise, noConnection}}};

Request<Returns<>, int> Packet_AniMercenary{
    TYPE_C_MS,
    C_MS_MERCENARY_ANIMAL,
    MS_C_MERCENARY_ANIMAL,
    {{AlreadyBlessed, tip(1080)},
     {TributeTooExpensive, tip(1227)},
     {NoTributeLeft, tip(1228)},
     {TributeComplete, tip(1229)},
     {otherwise, noConnection}},
    fills(server_AniCurPer)};

Request<Returns<Count>, int>& Packet_GetAttrTime = getAttrTime;

Request<Returns<>> Packet_GetPostPacket{
    TYPE_C_MS, C_MS_POST_PACKET_GETALL, MS_C_POST_PACKET_GETALL_RETURN, {}, fills(server_postDB)};

Request<Returns<>, Grid, Count> Packet_UseItem_Box{TYPE_C_MS, C_MS_USEITEM_BOX, MS_C_USEITEM_BOX_RETURN};

Request<Returns<>> Packet_CreateChar{TYPE_C_GS, C_GS_CREATECHAR, noReply};
Request<Returns<>> Packet_GetGeneralFragment{TYPE_C_MS, C_MS_GETGENERALFRAGMENT, noReply};
Request<Returns<>, int, int, int> Packet_UseEquip{TYPE_C_MS, C_MS_USEEQUIP, noReply};
