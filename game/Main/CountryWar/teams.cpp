// The callback of each order keeps the route that was sent. So a team's figure walks where the server has
// sent the team, even if other routes were requested meanwhile.
#include "game/Main/CountryWar/teams.h"

#include <algorithm>

#include "engine/log.h"
#include "game/Network/packet/war.h"
#include "game/serverDB/siege.h"

using namespace engine;

namespace war {

namespace {

constexpr TipId fogInTheWay(1502);
constexpr const char* unreachable = "目的地不可达";

bool marches(PlayerState state) {
    return state == E_PlayerState_Move || state == E_PlayerState_Dart || state == E_PlayerState_Give_Way ||
           state == E_PlayerState_BloodWar;
}

bool known(CityId city) {
    if (!findCity(city)) log("war: the server put a team in city {}, which does not exist", city.value);
    return findCity(city);
}

} // namespace

Teams::Teams(Scheduler& scheduler, Prompts& prompts)
    : scheduler(scheduler), prompts(prompts), walkedUntil(scheduler.now()) {
    life.keep(scheduler.every(0, [this] { walkOn(); }));
    life.keep(warTeamsArrived.listen([this] { InitTeamInfo(); }));
    life.keep(warTeamChanged.listen([this](TeamId team, bool) { UpdateTeamerInfo(team); }));
    life.keep(warTeamLeft.listen([this](TeamId team) { DelTeamerInfo(team); }));
    life.keep(warTeamStopped.listen([this](TeamId team, CityId city) { CountryWarStopMove(team, city); }));
    life.keep(
        highOrderGiven.listen([this](TeamId team, CityId city) { CountryWarCityBloodWar(team, city); }));
    life.keep(warTeamStateChanged.listen([this](TeamId team) { changed.publish(team); }));
    life.keep(warTeamBloodChanged.listen([this](TeamId team) { changed.publish(team); }));
    life.keep(server_BloorOrDefenseResultDB.changed.listen([this](Change) { StopActType(); }));
    life.keep(server_CountryWarTeamLifeDB.changed.listen([this](Change) {
        for (TeamId team : all()) changed.publish(team);
    }));
    InitTeamInfo();
}

// --- queries

std::vector<TeamId> Teams::all() const {
    std::vector<TeamId> there;
    for (TeamId team; exists(team); ++team.value)
        if (has(team)) there.push_back(team);
    return there;
}

const TeamRecord& Teams::record(TeamId team) const {
    static const TeamRecord none;
    const TeamRecord* found = server_CountryWarTeamMesDB->find(team);
    return found ? *found : none;
}

const Walk* Teams::walkOf(TeamId team) const {
    return has(team) && teams[team.value]->walk ? &*teams[team.value]->walk : nullptr;
}

CityId Teams::GetCurNode(TeamId team) const { return has(team) ? teams[team.value]->CurNode : CityId(); }

Vec Teams::GetCurPt(TeamId team) const {
    return walkOf(team) ? walkOf(team)->place() : placeOf(GetCurNode(team));
}

std::vector<TeamId> Teams::GetCurStateRole() const {
    auto able = all();
    std::erase_if(able, [&](TeamId team) {
        PlayerState state = GetState(team);
        return (state != E_PlayerState_Free && state != E_PlayerState_Move) || !underContract(team);
    });
    return able;
}

std::vector<TeamId> Teams::GetWJByCity(CityId city) const {
    auto able = GetCurStateRole();
    std::erase_if(able, [&](TeamId team) { return GetCurNode(team) == city; });
    return able;
}

std::vector<TeamId> Teams::GetCurWJCityTag(CityId city) const {
    auto fighting = all();
    std::erase_if(fighting, [&](TeamId team) {
        PlayerState state = GetState(team);
        return GetCurNode(team) != city ||
               (state != E_PlayerState_Fight && state != E_PlayerState_CWar && state != E_PlayerState_Battle);
    });
    return fighting;
}

bool Teams::underContract(TeamId team) const {
    return has(team) && !server_CountryWarTeamLifeDB->GetTeamLife(team);
}

bool Teams::inBloodWar(TeamId team) const {
    return order && order->kind == E_PlayerState_BloodWar && std::ranges::count(order->teams, team);
}

/// A team on the road has to reach the next city before it can turn.
CityId Teams::nextStartOf(TeamId team) const {
    return walkOf(team) ? walkOf(team)->NextCity() : GetCurNode(team);
}

CityId Teams::destinationOf(TeamId team) const {
    if (!walkOf(team)) return GetCurNode(team);
    const auto& next = teams[team.value]->next;
    return next ? next->way.back() : walkOf(team)->steps().back().city;
}

// --- orders

bool Teams::PlayerMove(TeamId team, CityId target, PlayerState purpose) {
    if (!underContract(team)) return false;
    if (inBloodWar(team)) return prompts.toast("血战尚未结束,无法移动"), false;
    CityId from = nextStartOf(team);
    // A team that only passes the city of a high order has to stop there.
    bool passes = isHighOrder(purpose) && destinationOf(team) != target;
    if (from == target && !passes) return true;
    Route route = from == target ? Route{{target}} : front().PathFinding(from, target, purpose);
    if (route.way.empty()) {
        route.metFog ? prompts.tip(fogInTheWay) : prompts.toast(unreachable);
        return false;
    }
    Packet_CountryWarMove.askQuietly(teams[team.value]->life, {team, purpose, route.way}, [=, this] {
        setOut(team, {from, route.way, purpose});
    });
    return true;
}

bool Teams::JudgeBloodWarByTeam(TeamId team, CityId city) const {
    if (!underContract(team)) return false;
    CityId from = nextStartOf(team);
    if (from == city || !front().PathFinding(from, city, front().GetCurActType(city)).way.empty())
        return true;
    prompts.toast(unreachable);
    return false;
}

void Teams::SetPlayerState(TeamId team, PlayerState state) {
    TeamRecord* record = server_CountryWarTeamMesDB.edit().find(team);
    if (!record) return;
    record->TeamState = state;
    changed.publish(team);
}

void Teams::SetAttackMistyIndex(TeamId team, FogId region) {
    if (TeamRecord* record = server_CountryWarTeamMesDB.edit().find(team)) record->TeamMistyIndex = region;
}

void Teams::CountryWarCityBloodWar(TeamId team, CityId city) {
    if (!has(team) || !known(city)) return;
    PlayerMove(team, city, front().GetCurActType(city));
    joinOrder(team, city);
}

void Teams::joinOrder(TeamId team, CityId city) {
    if (!order || order->city != city) order = {city, front().GetCurActType(city)};
    auto place = std::ranges::lower_bound(order->teams, team);
    if (place == order->teams.end() || *place != team) order->teams.insert(place, team);
    orderChanged.publish();
}

void Teams::leaveOrder(TeamId team) {
    if (order && std::erase(order->teams, team)) orderChanged.publish();
}

void Teams::StopActType() {
    for (TeamRecord& record : server_CountryWarTeamMesDB.edit()) record.TeamBloodWCity = CityId(-1);
    if (std::exchange(order, {})) orderChanged.publish();
}

// --- walking

void Teams::setOut(TeamId id, Move move) {
    Team& team = *teams[id.value];
    if (!team.walk) return begin(id, move);
    team.walk->endAtNextCity();
    team.next = std::move(move);
}

void Teams::begin(TeamId id, const Move& move) {
    Team& team = *teams[id.value];
    // Before the reply arrived, the team may have walked on or been stopped elsewhere.
    Way way = team.CurNode == move.from
                  ? move.way
                  : front().PathFinding(team.CurNode, move.way.back(), move.purpose).way;
    team.walk.emplace(team.CurNode, way);
    routeChanged.publish(id);
    SetPlayerState(id, E_PlayerState_Move);
}

void Teams::walkOn() {
    double seconds = scheduler.now() - std::exchange(walkedUntil, scheduler.now());
    for (TeamId id; exists(id); ++id.value) {
        if (!walkOf(id)) continue;
        Team& team = *teams[id.value];
        team.walk->advance(seconds);
        bool elsewhere = std::exchange(team.CurNode, team.walk->CurNode()) != team.walk->CurNode();
        if (team.walk->over())
            arrive(id);
        else if (elsewhere)
            changed.publish(id);
    }
}

void Teams::arrive(TeamId id) {
    Team& team = *teams[id.value];
    team.walk.reset();
    if (auto move = std::exchange(team.next, {})) return begin(id, *move);
    // The server may have been faster, and already have set the team's next state, such as fighting.
    SetPlayerState(id, marches(GetState(id)) ? E_PlayerState_Free : GetState(id));
}

void Teams::CountryWarStopMove(TeamId id, CityId city) {
    if (!has(id) || !known(city)) return;
    Team& team = *teams[id.value];
    team.walk.reset();
    team.next.reset();
    team.CurNode = city;
    routeChanged.publish(id);
    changed.publish(id);
}

void Teams::CountryWarEnterForeground(double seconds) {
    for (TeamId id : all())
        if (auto& walk = teams[id.value]->walk; walk && GetState(id) == E_PlayerState_Move)
            walk->GeneralChangeSpeed(seconds);
}

// --- adding and removing teams

void Teams::InitTeamInfo() {
    if (std::exchange(order, {})) orderChanged.publish();
    for (TeamId team; exists(team); ++team.value) {
        if (!server_CountryWarTeamMesDB->find(team)) {
            DelTeamerInfo(team);
            continue;
        }
        UpdateTeamerInfo(team);
        if (!has(team)) continue;
        CityId target = record(team).TeamTarCity, ordered = record(team).TeamBloodWCity;
        // When the servers send the teams again, the positions that they send are used, except for a team
        // that is walking both on the server and here.
        if (!target || !walkOf(team)) CountryWarStopMove(team, record(team).TeamCity);
        // A team can be sent away from a city that it holds, but not from a blood war.
        bool left = target != ordered && front().GetCurActType(ordered) == E_PlayerState_Defense;
        if (target && ordered && !left) target = ordered;
        // Teams cross enemy land only for a high order, but finish their march if the order has ended.
        bool crosses = target == ordered || front().PathFinding(nextStartOf(team), target).way.empty();
        if (target && destinationOf(team) != target)
            PlayerMove(team, target, crosses ? E_PlayerState_BloodWar : E_PlayerState_Move);
        if (findCity(ordered)) joinOrder(team, ordered);
    }
}

void Teams::UpdateTeamerInfo(TeamId team) {
    if (!has(team) && known(record(team).TeamCity))
        teams[team.value].emplace().CurNode = record(team).TeamCity;
    // A captured team takes no further part in the high order, even after its release.
    if (order && record(team).TeamBloodWCity != order->city) leaveOrder(team);
    changed.publish(team);
}

void Teams::DelTeamerInfo(TeamId team) {
    if (!has(team)) return;
    teams[team.value].reset();
    leaveOrder(team);
    changed.publish(team);
}

} // namespace war
