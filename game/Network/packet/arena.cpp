// The messages of the ranked contest.
#include "game/Network/packet/arena.h"

#include "game/Network/request.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/arena.h"

namespace {

struct GetPvpInfo : RequestOfRecord<ServerBattle, SceneId, PointIndex, PlayerId, Count> {
    using RequestOfRecord::RequestOfRecord;
    /// The refusal code is the id of a tip, which is shown if it exists.
    Then refused(Body& body, int code) override {
        if (!table("message").getDataById(code)) return RequestOfRecord::refused(body, code);
        PacketManage::current().prompts.tip(TipId(code));
        return Then::Drop;
    }
};

struct GetPerRecordData : Request<Returns<ServerBattle>, std::string> {
    using Request::Request;
    /// The recorded fight is the original reply to the challenge, as a JSON text.
    Then succeeded(Body& body) override {
        auto record = engine::Json::parse(body.next<std::string>());
        if (!record || !record->isList()) return refused(body, 0);
        Body inner(std::move(record->edit()));
        if (inner.next<int>() != 1) return refused(body, 0);
        auto battle = inner.rest<ServerBattle>();
        return inner.malformed ? refused(body, 0) : give(std::move(battle));
    }
};

GetPvpInfo getPvpInfo{TYPE_C_MS, C_MS_PVPINFO, MS_C_PVPINFO_RETURN, {{otherwise, faultyData}}};
GetPerRecordData getPerRecordData{
    TYPE_C_MS, C_MS_GET_PLAY_BACK, MS_C_GET_PLAY_BACK, {{otherwise, faultyData}}};

} // namespace

Request<Returns<>> Packet_GetCompetitionData{
    TYPE_C_MS,
    C_MS_TOURNAMENT_LIST,
    MS_C_TOURNAMENT_LIST,
    {{NotOpenYet, notOpenYet}, {otherwise, faultyData}},
    fills(server_biwuDB),
    {.needsCode = true, .reads = true}};

Request<Returns<ServerBattle>, SceneId, PointIndex, PlayerId, Count>& Packet_GetPvpInfo = getPvpInfo;

Request<Returns<>> Packet_GetPvPRecord{
    TYPE_C_MS,
    C_MS_PLAY_BACK,
    MS_C_PLAY_BACK,
    {{otherwise, faultyData}},
    [](Body& body) {
        body.skip(); // number of records
        fills(server_pvpRecordDB)(body);
    },
    reads};

Request<Returns<ServerBattle>, std::string>& Packet_GetPerRecordData = getPerRecordData;
