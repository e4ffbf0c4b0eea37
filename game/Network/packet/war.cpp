// The messages of the map of the country war.
#include "game/Network/packet/war.h"

#include "game/Network/request.h"
#include "game/serverDB/siege.h"

template <>
inline constexpr auto wire<MistyCity> =
    fields<nullptr, &MistyCity::state, &MistyCity::general, &MistyCity::level, &MistyCity::name,
           &MistyCity::maxHP, &MistyCity::curHP>;

namespace {

constexpr int entering = 1, loaded = 2;

struct EnterWar : Request<Returns<WarEntry>> {
    using Request::Request;
    NetPacket packet(const ArgumentTuple&) override { return {type, id, {entering}}; }
};

/// Each marching order has its own callback slot. A reply names only the team, so it is taken as the reply to
/// the oldest unanswered order of that team.
struct Move : Request<Returns<>, TeamId, PlayerState, CountedList<CityId>> {
    using Request::Request;
    static constexpr int teams = int(warTeams);

    int slotOf(const ArgumentTuple& arguments) const override {
        int round = waiting.empty() ? 0 : waiting.rbegin()->first / teams + 1;
        return round * teams + int(std::get<0>(arguments).value);
    }
    Then succeeded(Body& body) override {
        auto [team, may] = body.next<std::pair<TeamId, int>>();
        auto oldest = std::ranges::find(waiting, team.value, [](auto& one) { return one.first % teams; });
        if (body.malformed || oldest == waiting.end()) return Then::Keep;
        slot = oldest->first;
        if (may == 1) return give();
        waiting.erase(oldest);
        return Then::Keep;
    }
    /// A refusal does not even name the team, so it is taken as the reply to the oldest unanswered order,
    /// whichever team that was for.
    Then refused(Body&, int) override {
        if (!waiting.empty()) waiting.erase(waiting.begin());
        return Then::Keep;
    }
};

struct UnlockCell : Request<Returns<TeamId, bool>, TeamId> {
    using Request::Request;
    Then succeeded(Body& body) override {
        auto team = body.next<TeamId>();
        bool free = body.next<int>() == 1;
        if (!exists(team)) body.malformed = true;
        return give(team, free);
    }
};

struct HighOrder : Request<Returns<bool>, CityId, CountedList<TeamId>> {
    using Request::Request;
    NetPacket packet(const ArgumentTuple& arguments) override {
        if (!std::get<0>(arguments)) return {type, id, {0}};
        NetPacket start = Request::packet(arguments);
        start.body.insert(start.body.begin(), 1);
        return start;
    }
    /// When a high order ends, the server sends the result unasked, with the same message id as the reply.
    Then succeeded(Body& body) override {
        if (body.next<int>() == 1) return give(body.next<int>() == 1);
        body.skip();
        if (!body.more()) body.malformed = true;
        WarResult result{
            -1,
            body.next<Count>(),
            body.next<Count>(),
            body.next<Count>(),
            body.next<std::vector<CoinAmount>>(),
            body.next<std::vector<ItemAmount>>()};
        if (!body.malformed) server_BloorOrDefenseResultDB.fill(std::move(result));
        return Then::Keep;
    }
};

struct BeginMistyWar : Request<Returns<MistyWarResult>, FogId, CountedList<TeamId>> {
    using Request::Request;
    Then succeeded(Body& body) override {
        return g_IsUnlockCountryWar ? Request::succeeded(body) : Then::Keep;
    }
};

EnterWar enterWar{TYPE_C_MS, C_MS_BS_LOAD_FINISH, MS_C_LOGIN_BS_UP, {}, {}, {.keepsCallback = true}};
Move move{TYPE_C_BS, C_MS_BS_MOVE, MS_C_BS_MOVE_RESULT};
UnlockCell unlockCell{TYPE_C_BS, C_MS_BS_RELEASE_PRISON, MS_C_BS_RELEASE_PRISON_RESULT};
HighOrder highOrder{TYPE_C_BS, C_MS_BS_PLAYER_BLOOD, MS_C_BS_PLAYER_BLOOD_RETURN};
RequestOfRecord<MistyCity, FogId> mistyCityInfo{
    TYPE_C_BS,
    C_MS_BS_CLICK_FOG_CITY,
    MS_C_CLICK_FOG_CITY_RETURN,
    {{otherwise, toast("获取迷雾中心城市信息失败")}}};
BeginMistyWar beginMistyWar{TYPE_C_BS, C_MS_BS_CORPS_START_FOG_WAR, MS_C_CORPS_START_FOG_WAR_RETURN};

// --- pushed when the map has been loaded

/// A push with data that is needed to build the map of the war.
struct RequiredPush : Push {
    using Push::Push;
    void receive(Body* body) override {
        bool refused = !body || Body(*body).next<int>() != 1;
        Push::receive(body);
        if (refused || body->malformed) warDataUnusable.publish();
    }
};

RequiredPush Packet_GetCountryPlayerInfo(
    MS_C_BS_PLAYER_DATA_RETURN,
    fillsFromList<WarPlayerRecord>(server_CountryWarPalyerInfoDB, [](WarPlayerRecord& player) {
        player.citiesDue = player.teamsDue = player.fogDue = player.armiesDue = true;
    }));

void publishOnce(bool WarPlayerRecord::* due, engine::Signal<>& step) {
    if (std::exchange(server_CountryWarPalyerInfoDB.edit().*due, false)) step.publish();
}

RequiredPush Packet_GetCountryWarAllMes(MS_C_BS_ALL_CITY_STATE, [](Body& body) {
    auto cities = WarCities::unpack(body.next<PackedCities>());
    if (!cities) body.malformed = true;
    if (body.malformed) return;
    server_CountryWarAllMesDB.fill(std::move(*cities));
    publishOnce(&WarPlayerRecord::citiesDue, warCitiesArrived);
});

RequiredPush Packet_GetCountryWarTeamMes(MS_C_BS_TEAM_MESS, [](Body& body) {
    WarTeams teams;
    for (TeamRecord& team : body.next<std::vector<TeamRecord>>())
        if (exists(team.TeamIndex)) teams.put(std::move(team));
    if (body.malformed) return;
    server_CountryWarTeamMesDB.fill(std::move(teams));
    publishOnce(&WarPlayerRecord::teamsDue, warTeamsArrived);
});

Push Packet_GetCountryWarMistyMes(MS_C_ALL_FOG_DATA, [](Body& body) {
    auto regions = body.next<std::vector<FogSlot>>();
    if (regions.size() != fogRegions) body.malformed = true;
    if (body.malformed) return;
    FogSlots slots;
    std::ranges::copy(regions, slots.begin());
    server_CountryWarMistyMesDB.fill(slots);
    publishOnce(&WarPlayerRecord::fogDue, warFogArrived);
});

/// Adds armies to the cache. If the servers send the whole war again, the first of these messages replaces
/// all cached armies instead, because moves and departures may have been missed. `expeditionMoved` is not
/// published while the map is being built, because the map then reads the cache itself.
Push Packet_GetCountryWarExpeDitionMes(MS_C_BS_EXPEDITION_DATA, [](Body& body) {
    auto armies = body.next<std::vector<ExpeditionEvent>>();
    if (body.malformed) return;
    GridList<ExpeditionEvent> outdated;
    bool anew = std::exchange(server_CountryWarPalyerInfoDB.edit().armiesDue, false);
    server_CountryWarExpeditionMesDB.update([&](auto& list) {
        if (anew) outdated.swap(list);
        list.insert(list.end(), armies.begin(), armies.end());
    });
    if (!g_IsUnlockCountryWar) return;
    for (const ExpeditionEvent& army : outdated) expeditionMoved.publish(army, army.CityID, {});
    for (const ExpeditionEvent& army : armies) expeditionMoved.publish(army, {}, army.CityID);
});

Push Packet_GetCountryPattern(MS_C_BS_WAR_COUNTRY_STATE, fillsFromList(server_CountryPattern));

Push Packet_GetCountryAnimalBuffInfo(MS_C_BS_CORPS_MYTHICAL_CREATURES_INFO, [](Body& body) {
    auto [team, beast, count] = body.next<std::array<Count, 3>>();
    if (body.malformed || !exists(TeamId(team)) || beast < 1 || beast > SpiritBeast_Corps) return;
    server_CountryAnimalBuffDB.update([team = team, beast = beast, count = count](Blessings& all) {
        all.counts[team][beast - 1] = count;
    });
});

Push Packet_GetCountryTeamLife(MS_C_MERCENARY_STATE, [](Body& body) {
    TeamContracts contracts = *server_CountryWarTeamLifeDB;
    for (int& ended : contracts.ended)
        if (int now = body.next<std::optional<int>>().value_or(-1); now == 0 || now == 1) ended = now;
    if (!body.malformed) server_CountryWarTeamLifeDB.fill(contracts);
});

// --- pushed after the map has been built

MapPush Packet_GetCountryChangState(MS_C_BS_CITY_STATE, [](Body& body) {
    auto [id, state, flags, owner] = body.next<std::array<int, 4>>();
    WarCity* city = server_CountryWarAllMesDB.edit().find(CityId(id));
    if (body.malformed || !city) return;
    WarCity before = std::exchange(*city, {COUNTRYWAR_CITY_STATE(state), COUNTRY_TYPE(owner)});
    city->setFlags(flags);
    warCityChanged.publish(CityId(id), city->Country != before.Country, city->State != before.State);
});

MapPush Packet_GetCountryWarMistyMesUpdate(MS_C_FOG_STATUS_CHAGE, [](Body& body) {
    auto [region, index, teams, blood] = body.next<std::array<int, 4>>();
    if (!body.malformed && exists(FogId(region))) warFogChanged.publish(FogId(region), {index, teams, blood});
});

MapPush Packet_GetCountryExpeditionDel(MS_C_BS_EXPEDITION_DELETE, [](Body& body) {
    auto grid = body.next<Grid>();
    const ExpeditionEvent* found = server_CountryWarExpeditionMesDB->find(grid);
    if (body.malformed || !found) return;
    ExpeditionEvent army = *found;
    server_CountryWarExpeditionMesDB.update([&](auto& list) {
        list.erase(std::ranges::find(list, grid, &ExpeditionEvent::Grid));
    });
    expeditionMoved.publish(army, army.CityID, {});
});

MapPush Packet_GetCountryExpeditionMove(MS_C_BS_EXPEDITION_MOVE, [](Body& body) {
    auto grid = body.next<Grid>();
    auto city = body.next<CityId>();
    auto& armies = server_CountryWarExpeditionMesDB.edit();
    auto army = std::ranges::find(armies, grid, &ExpeditionEvent::Grid);
    if (body.malformed || army == armies.end()) return;
    CityId before = std::exchange(army->CityID, city);
    expeditionMoved.publish(ExpeditionEvent(*army), before, city);
});

MapPush Packet_GetCountryUpdateTeam(MS_C_BS_UPDATE_CORPS_DATA, [](Body& body) {
    Body list(body.next<engine::Json::List>()); // its first entry is the team; the others are unused
    if (!list.more()) return;
    auto team = list.next<TeamRecord>();
    body.malformed = list.malformed;
    if (body.malformed || !exists(team.TeamIndex)) return;
    TeamId number = team.TeamIndex;
    const TeamRecord* before = server_CountryWarTeamMesDB->find(number);
    // A known team keeps its `TeamID`; the one in the message is ignored.
    if (before) team.TeamID = before->TeamID;
    bool fresh = !before;
    server_CountryWarTeamMesDB.update([&](WarTeams& teams) { teams.put(std::move(team)); });
    warTeamChanged.publish(number, fresh);
});

MapPush Packet_GetCountryDelTeam(MS_C_BS_CREATE_MERCENARY_DATA, [](Body& body) {
    auto team = body.next<TeamId>();
    if (body.malformed || !exists(team)) return;
    auto leaves = [&](const TeamRecord& one) { return one.TeamIndex == team; };
    server_CountryWarTeamMesDB.update([&](WarTeams& teams) { std::erase_if(teams, leaves); });
    warTeamLeft.publish(team);
});

MapPush Packet_GetCountryChangeTeamState(MS_C_BS_CORPS_STATE_RETURN, [](Body& body) {
    auto [number, state] = body.next<std::pair<TeamId, PlayerState>>();
    TeamRecord* team = server_CountryWarTeamMesDB.edit().find(number);
    if (body.malformed || !team) return;
    team->TeamState = state;
    warTeamStateChanged.publish(number);
});

MapPush Packet_GetCountryTeamAttr(MS_C_BS_CORPS_PARAM_UPDATE, [](Body& body) {
    constexpr int blood = 0;
    auto number = body.next<TeamId>();
    int attribute = body.next<int>();
    auto value = body.next<Count>();
    TeamRecord* team = server_CountryWarTeamMesDB.edit().find(number);
    if (body.malformed || !team || attribute != blood) return;
    team->TeamBloodCur = value;
    warTeamBloodChanged.publish(number);
});

MapPush Packet_GetCountryTeamOrder(MS_C_BS_COPRS_STOP, [](Body& body) {
    auto [team, city] = body.next<std::pair<TeamId, CityId>>();
    if (body.malformed || !exists(team)) return;
    server_CountryWarTeamOrderDB.update([team = team, city = city](auto& stops) {
        stops[team.value] = city;
    });
    warTeamStopped.publish(team, city);
});

MapPush Packet_GetCountryTeamHighOrder(MS_C_BS_CORPS_BLOOD_RETURN, [](Body& body) {
    auto [team, city] = body.next<std::pair<TeamId, CityId>>();
    if (!body.malformed && exists(team)) highOrderGiven.publish(team, city);
});

} // namespace

MapPush::MapPush(int id, Handler handler, Say failed)
    : Push(
          id,
          [handler = std::move(handler)](Body& body) {
              if (!g_IsUnlockCountryWar) return;
              // In an empty message, the missing numbers would be read as 0, which is the lord's own team.
              if (!body.more()) body.malformed = true;
              if (!body.malformed) handler(body);
          },
          failed) {}

Request<Returns<WarEntry>>& Packet_CountryWarLoadFinish = enterWar;
void reportWarMapLoaded() { PacketManage::current().send({TYPE_C_MS, C_MS_BS_LOAD_FINISH, {loaded}}, false); }
Request<Returns<>, TeamId, PlayerState, CountedList<CityId>>& Packet_CountryWarMove = move;
Request<Returns<Healing>, TeamId, ItemId, Count> Packet_CountryWarEatBlood{
    TYPE_C_BS, C_MS_BS_USE_ITEM, MS_C_BS_USE_ITEM_RESULT, {}, {}, {.keepsCallback = true}};
Request<Returns<TeamId, bool>, TeamId>& Packet_CountryWarUnlockCell = unlockCell;
Request<Returns<bool>, CityId, CountedList<TeamId>>& Packet_CountryWarStopHighOrder = highOrder;
Request<Returns<MistyCity>, FogId>& Packet_CountryMistyCityInfo = mistyCityInfo;
Request<Returns<MistyWarResult>, FogId, CountedList<TeamId>>& Packet_CountryWarBeginMistyWar = beginMistyWar;

Request<Returns<>, COUNTRY_TYPE> Packet_GetCountryLevelUpData{
    TYPE_C_BS,
    C_MS_BS_QUERY_COUNTRY_INFO,
    MS_C_BS_QUERY_COUNTRY_INFO_RETURN,
    {{otherwise, toast("国家数据错误")}},
    fills(server_countryLevelUpDB),
    {.fillsOnlyIfAwaited = true, .reads = true}};
Request<Returns<>, COUNTRY_TYPE> Packet_CountryLevelUpOrder{
    TYPE_C_BS, C_MS_BS_COUNTRY_LEVELUP, MS_C_BS_COUNTRY_LEVELUP_RETURN, {{otherwise, toast("国家升级失败")}}};
