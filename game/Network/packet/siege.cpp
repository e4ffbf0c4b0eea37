// The messages about battles in the country war.
#include "game/Network/packet/siege.h"

#include "game/Network/packet/war.h"
#include "game/Network/request.h"
#include "game/serverDB/DataTable.h"

namespace {

/// The target to send when the player stops watching a battle: 0 for a city, but -1 for a region in the fog,
/// because 0 is a valid region.
constexpr std::int64_t noTarget(WatchMode mode) { return mode == WatchMode::City ? 0 : -1; }

struct Watch : Request<Returns<bool>, WatchMode, std::int64_t> {
    using Request::Request;
    NetPacket packet(const ArgumentTuple& arguments) override {
        auto [mode, target] = arguments;
        server_getCountryWarInfo.edit().watching = target != noTarget(mode);
        return Request::packet(arguments);
    }
    /// Every round of the watched battle arrives as another reply to the same request.
    Then succeeded(Body& body) override {
        if (g_IsUnlockCountryWar && server_getCountryWarInfo->watching && body.more()) {
            auto report = body.rest<WatchReport>();
            if (body.malformed) return Then::Drop;
            server_getCountryWarInfo.update([&](CityWatch& watch) {
                watch.city = report.city;
                watch.total = report.total;
                watch.rounds.push_back(std::move(report));
            });
        }
        return give(true);
    }
    Then refused(Body&, int) override { return give(false); }
};

struct JoinBattle : RequestOfRecord<ServerBattle, WatchMode, CityId> {
    using RequestOfRecord::RequestOfRecord;
    Then succeeded(Body& body) override {
        return g_IsUnlockCountryWar ? RequestOfRecord::succeeded(body) : Then::Keep;
    }
};

struct Duel : Request<Returns<std::optional<TeamId>>, CityId> {
    using Request::Request;
    Then succeeded(Body& body) override {
        TeamId team = body.next<ListedTeam>().Type;
        return exists(team) ? give(team) : give({});
    }
    Then refused(Body&, int) override { return give({}); }
};

struct Clone : Request<Returns<bool>, TeamId, Count, CityId> {
    using Request::Request;
    Then succeeded(Body&) override { return give(true); }
    Then refused(Body&, int) override { return give(false); }
};

Watch watch{TYPE_C_BS, C_MS_BS_LOOK_CITY, MS_C_BS_LOOK_RESULT};
JoinBattle joinBattle{TYPE_C_BS, C_MS_BS_CITYPVPINFO, MS_C_BS_CITYPVPINFO_RETURN};
Duel duel{TYPE_C_BS, C_MS_BS_SINGLE_BATTLE, MS_C_BS_SINGLE_BATTLE_RETURN};
RequestOfRecord<ServerBattle, TeamId> duelBattle{
    TYPE_C_BS, C_MS_BS_CORPSPVPINFO, MS_C_BS_CORPSPVPINFO_RETURN};
Clone cloneTeam{TYPE_C_BS, C_MS_BS_CLONE_CORPS, MS_C_BS_CLONE_CORPS_RETURN};

void removeInvalidTeams(std::vector<ListedTeam>& list) {
    std::erase_if(list, [](ListedTeam one) { return !exists(one.Type); });
}

Push Packet_GetCityWarTeamNum(MS_C_LOOK_CITY_CORPS_NUM, fills(server_CityWarTeamNum), faultyData);
Push Packet_GetFogWarTeam(MS_C_IN_FOG_CORPS_INDEX, fills(server_FogWarTeam, removeInvalidTeams), faultyData);
MapPush Packet_GetCountryWarResult(MS_C_BS_BATTLE_RESULT, fills(server_countrywarResultDB), faultyData);
MapPush Packet_GetSingleResult(MS_C_BS_PVP_REWARD_INFO, fills(server_SingleResultDB), faultyData);
/// Removes rewards without a row in `wargrid`, because only that table describes what a reward contains.
void removeUnknownRewards(std::vector<WarReward>& rewards) {
    std::erase_if(
        rewards, [](const WarReward& one) { return !table("wargrid").getDataById(Count(one.id) + 1); });
}
Push Packet_Reward(MS_C_BS_SEND_REWARD, fills(server_RewardDB, removeUnknownRewards));

} // namespace

Request<Returns<>, CityId> Packet_GetCityFightCountryInfo{
    TYPE_C_BS,
    C_MS_BS_QUERY_WARCITY_CORPSLIST,
    MS_C_BS_WARCITY_CORPSLIST,
    {{otherwise, toast("当前激战已结束，不能观战")}},
    fills(server_getCityFightCountryInfo),
    reads};

Request<Returns<bool>, WatchMode, std::int64_t>& Packet_GetCountryWarInfo = watch;
void stopWatching(WatchMode mode) {
    PacketManage::current().send(watch.packet({mode, noTarget(mode)}), false); // a request without a reply
}
Request<Returns<ServerBattle>, WatchMode, CityId>& Packet_GetCountryWarFightData = joinBattle;

Request<Returns<>, WatchMode, WarSide, int> Packet_GetWarList{
    TYPE_C_BS, C_MS_BS_LOOK_CITY_CORPSLIST, MS_C_BS_LOOK_CITY_CORPSLIST_RETURN,
    {},        fills(server_getWarList),    reads};
Request<Returns<>, PlayerState, CountedList<TeamId>> Packet_GetWarTCList{
    TYPE_C_BS,
    C_MS_BS_QUERY_CORPS_OPERATE,
    MS_C_BS_QUERY_CORPS_OPERATE_RETURN,
    {},
    fills(server_getWarTCDB, removeInvalidTeams),
    reads};

Request<Returns<std::optional<TeamId>>, CityId>& Packet_WarSingleFight = duel;
Request<Returns<ServerBattle>, TeamId>& Packet_GetWarSingleFightData = duelBattle;
Request<Returns<bool>, TeamId, Count, CityId>& Packet_Avatar = cloneTeam;

Request<Returns<>, int> Packet_RewardGet{
    TYPE_C_MS,
    C_MS_BS_GAIN_REWARD,
    MS_C_BS_REWARD_RETURN,
    {{RewardTaken, tip(1479)}, {NoSuchReward, tip(1480)}, {BagsFull, tip(1481)}}};
