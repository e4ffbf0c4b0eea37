// One of the four heads on the HUD: a team's face, life and state, its time in prison, and the button that
// heals it. It follows its team by itself.
#pragma once

#include "game/Base/life.h"
#include "game/Common/countdown.h"
#include "game/Common/view.h"

namespace war {

class CountryWarScene;

class TeamHead {
public:
    TeamHead(CountryWarScene& map, View head, TeamId team);

private:
    /// When the server has told all about the team.
    void UpdateTeamUIByOne();
    /// When anything about it has changed.
    void follow();
    void SetRoleState(std::string_view unknown);
    void showRecovery(bool offered);
    void showPrison(Count seconds);

    void tapped();
    void ToSingleFight();
    void release();

    CountryWarScene& map;
    const View head;
    const TeamId team;
    Countdown sentence;
    Life life;
};

} // namespace war
