// One of the four heads on the HUD: a team's portrait, life and state, its time in prison, and the button
// that heals it. It updates itself.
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
    /// Redraws everything after the server has sent the team's record.
    void UpdateTeamUIByOne();
    /// Redraws what changes often: life, state, the heal button, and whether a hired team's contract has
    /// ended.
    void showStatus();
    void SetRoleState(std::string_view unknown);
    void showRecovery(bool offered);
    void showPrison(Count seconds);

    void tapped();
    void ToSingleFight();
    void release();

    CountryWarScene& map;
    const View head;
    const TeamId team;
    Countdown prisonCountdown;
    Life life;
};

} // namespace war
