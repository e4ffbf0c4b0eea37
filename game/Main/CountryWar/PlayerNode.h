// One of the lord's four teams on the map: the figure of its general, and the markers on its route. It only
// displays what `Teams` holds, and is empty while the lord has no such team.
#pragma once

#include "game/Main/CountryWar/AniNode.h"
#include "game/Main/CountryWar/teams.h"

namespace engine {
class Figure;
}

namespace war {

class PlayerNode : public engine::Node {
public:
    /// `RoadBase` holds the markers on the roads, behind the towns.
    PlayerNode(Teams& teams, TeamId team, engine::Node& RoadBase);

protected:
    void frame(double seconds) override;

private:
    void PlayerChangeAni();
    void markWay();
    engine::Vec sideOffset() const;

    const Teams& teams;
    const TeamId team;
    engine::Node& RoadBase;
    engine::Handle<RoadMarkers> BatchNode;
    engine::Handle<engine::Figure> Player;
    GeneralId resId;
    bool IsRunning = false;
    Life life;
};

} // namespace war
