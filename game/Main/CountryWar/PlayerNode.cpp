// The team walks on while this node is off the stage, so each frame reads its position anew.
#include "game/Main/CountryWar/PlayerNode.h"

#include <algorithm>

#include "game/Common/figures.h"
#include "game/Main/CountryWar/camera.h"
#include "game/Main/CountryWar/terrain.h"

using namespace engine;

namespace war {

static constexpr int markersOfTeam = 1000; ///< tag of a team's markers: markersOfTeam * (team + 1)
/// Offsets at which teams are drawn if they are at the same position: the first exactly there, the others
/// beside it.
static constexpr Vec places[warTeams] = {{0, 0}, {-66, 8}, {66, 8}, {-126, 20}};
/// Teams that are closer together than `crowdDistance` move apart, at the speed `sideSpeed`.
static constexpr float crowdDistance = 30, sideSpeed = 240;

PlayerNode::PlayerNode(Teams& teams, TeamId team, Node& RoadBase)
    : teams(teams), team(team), RoadBase(RoadBase) {
    scale = {teamScale, teamScale};
    life.keep(teams.changed.listen([this](TeamId which) {
        if (which == this->team) PlayerChangeAni();
    }));
    life.keep(teams.routeChanged.listen([this](TeamId which) {
        if (which == this->team) markWay();
    }));
    PlayerChangeAni();
    markWay();
    wantFrames();
}

void PlayerNode::PlayerChangeAni() {
    GeneralId general = teams.has(team) ? teams.record(team).TeamRes : GeneralId();
    if (!teams.has(team)) markWay();
    position = teams.GetCurPt(team);
    if (std::exchange(resId, general) == general) return;
    removeChildren();
    IsRunning = false;
    if (auto resource = GetGeneralResId(general)) Player = add(CreatAnimateByResID(resource));
}

void PlayerNode::markWay() {
    if (BatchNode) BatchNode->remove();
    if (const Walk* walk = teams.walkOf(team))
        BatchNode =
            RoadBase.add(std::make_unique<RoadMarkers>(*walk), -1, markersOfTeam * int(team.value + 1));
}

Vec PlayerNode::sideOffset() const {
    std::size_t before = 0;
    for (TeamId other; other < team; ++other.value)
        before += teams.has(other) && (teams.GetCurPt(other) - position).length() < crowdDistance;
    return places[before];
}

void PlayerNode::frame(double seconds) {
    const Walk* walk = teams.walkOf(team);
    position = teams.GetCurPt(team);
    if (BatchNode) walk ? BatchNode->follow(*walk) : BatchNode->finish();
    if (!Player) return;
    if (walk) Player->scale.x = walk->facesLeft() ? -1.f : 1.f;
    if (Vec left = sideOffset() - Player->position; left != Vec())
        Player->position =
            Player->position + left * std::min(1.f, sideSpeed * float(seconds) / left.length());
    z = int(2 * mapSize.height - position.y - Player->position.y); // over the land; lower teams in front
    if (std::exchange(IsRunning, walk != nullptr) != (walk != nullptr))
        Player->play(GetAniName_Res_ID(GetGeneralResId(resId), walk ? "Ani_run" : "Ani_stand"));
}

} // namespace war
