// The messages about the legion's technologies.
#include "game/Network/packet/science.h"

#include "game/Network/packet/corps.h"
#include "game/Network/request.h"

namespace {

bool exists(Science_Type type) {
    return type >= E_SCIENCE_TYPE_CORPS_TREE && type <= E_SCIENCE_TYPE_CORPS_BATTLE;
}

/// Puts each technology at index `type - 1`, so that `nthOrEmpty(list, type)` finds it.
void sortByType(std::vector<ScienceRecord>& list) {
    std::vector<ScienceRecord> sorted;
    for (const ScienceRecord& one : list) {
        if (!exists(one.m_nType)) continue;
        while (std::ssize(sorted) < one.m_nType) sorted.push_back({Science_Type(sorted.size() + 1)});
        sorted[one.m_nType - 1] = one;
    }
    list = std::move(sorted);
}

struct AssetInjection : Request<Returns<>, Science_Type> {
    using Request::Request;
    Then refused(Body& body, int code) override {
        if (code != TooLittleContribution && code != LegionTooPoor) return Request::refused(body, code);
        PacketManage::current().prompts.tip(TipId(code), {}, [](bool first) {
            if (!first) EnterPresentLayer.publish();
        });
        return Then::Drop;
    }
};

struct ScienceUp : Request<Returns<>, Science_Type> {
    using Request::Request;
    /// If another technology must reach a higher level first, the refusal says which.
    Then refused(Body& body, int code) override {
        if (code != TechnologyMissing) return Request::refused(body, code);
        std::string name(GetScienceUpFailedName(body.next<Science_Type>()));
        PacketManage::current().prompts.tip(TipId(1482), {name, std::to_string(body.next<int>())});
        return Then::Drop;
    }
};

AssetInjection assetInjection{
    TYPE_C_MS,
    C_MS_CORPS_SCIENCE_ASSET_INJECTION,
    MS_C_CORPS_SCIENCE_ASSET_INJECTION,
    {{NoRight, tip(1057)}, {otherwise, toast("注资失败!!!")}},
    [](Body& body) {
        if (exists(Body(body).next<Science_Type>())) fills(server_ScienceAssetDB)(body);
    }};
ScienceUp scienceUp{
    TYPE_C_MS,
    C_MS_CORPS_SCIENCE_UP,
    MS_C_CORPS_SCIENCE_UP,
    {{ResearchRunning, tip(1222)}, {NoSuchRow, toast("读取配置表失败")}},
    [](Body& body) {
        body.skip();
        fills(server_CorpsScienceUpDB)(body);
    }};

/// Updates a technology's level in the cache at once. Other data that depends on the level is requested with
/// `send`, because `ask` would replace the callback of a screen that waits for the same message.
Push Packet_ScienceLevelUp(MS_C_CORPS_SCIENCE_LEVEL_UP, [](Body& body) {
    auto risen = body.rest<ScienceLevelUp>();
    if (body.malformed || !exists(risen.type)) return;
    if (std::size_t place = risen.type - 1; place < server_ScienceLevelDB->size())
        server_ScienceLevelDB.update([&](auto& list) { list[place].m_nLevel = risen.level; });
    server_ScienceLevelUpDB.fill(risen);
    Packet_ScienceLevel.send({});
    Packet_CorpsGetInfo.send({});
});

} // namespace

Request<Returns<>> Packet_ScienceLevel{
    TYPE_C_MS,
    C_MS_CORPS_SCIENCE_LEVELE,
    MS_C_CORPS_SCIENCE_LEVELE,
    {{otherwise, noConnection}},
    fills(server_ScienceLevelDB, sortByType),
    reads};

Request<Returns<>, Science_Type>& Packet_CorpsASSET_INJECTION = assetInjection;
Request<Returns<>, Science_Type>& Packet_CorpsScienceUp = scienceUp;

Request<Returns<>, Science_Type, Count> Packet_CorpsScienceSpeedUp{
    TYPE_C_MS,
    C_MS_SCIENCE_SPEED_UP,
    MS_C_SCIENCE_SPEED_UP,
    {{DoneForToday, tip(1053)}, {TooFewItems, tip(1023)}},
    fills(server_ScienceSpeedUp)};
