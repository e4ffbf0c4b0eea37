// The messages for plundering fragments.
#include "game/Network/packet/dobk.h"

#include "game/Network/request.h"

namespace {

struct GetDobkResult : Request<Returns<>, DOBK_TYPE, ItemId, int, PlayerId> {
    using Request::Request;
    /// A reply without a raid, or with a raid that has no cards to draw, counts as a refusal, because there
    /// is nothing to show.
    Then succeeded(Body& body) override {
        auto raids = body.next<std::vector<DobkTryRecord>>();
        if (body.malformed || raids.empty() ||
            std::ranges::any_of(raids, [](auto& raid) { return raid.items.empty(); }))
            return refused(body, 0);
        server_dobkResultData.fill(std::move(raids), {body.asked});
        return give();
    }
};

GetDobkResult getDobkResult{TYPE_C_MS, C_MS_SNATCH, MS_C_SNATCH, {{otherwise, faultyData}}};

} // namespace

Request<Returns<>, DOBK_TYPE> Packet_DobkInfo{
    TYPE_C_MS,
    C_MS_OPEN_SNATCH,
    MS_C_OPEN_SNATCH,
    {{NotOpenYet, notOpenYet}, {otherwise, faultyData}},
    fills(server_dobkDB),
    {.needsCode = true, .reads = true}};

Request<Returns<>, DOBK_TYPE, ItemId> Packet_DobkEnemy{
    TYPE_C_MS,
    C_MS_SNATCH_ENEMY,
    MS_C_SNATCH_ENEMY,
    {{otherwise, faultyData}},
    fills(server_dobkEnemyListDB)};

Request<Returns<>, DOBK_TYPE, ItemId, int, PlayerId>& Packet_GetDobkResult = getDobkResult;

Request<Returns<>> Packet_OpenDobkBox{
    TYPE_C_MS, C_MS_SNATCH_OPEN_BOX, MS_C_SNATCH_OPEN_BOX, {}, fills(server_dobkOpenBox)};
