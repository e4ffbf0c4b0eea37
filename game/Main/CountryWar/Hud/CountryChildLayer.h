// The dialog of a high order: a blood war on an enemy's city, or holding one's own. The lord chooses the
// teams and starts it; while it runs the dialog only hides, and when it is over he says that he knows.
#pragma once

#include <vector>

#include "game/Common/countdown.h"
#include "game/Common/screen.h"
#include "game/Main/CountryWar/teams.h"

namespace war {

enum BeginBtnState { E_BeginBtn_BeginWar = 1, E_BeginBtn_StopWar, E_BeginBtn_Over };

class CountryChildLayer : public Screen {
public:
    /// For the order that runs, or else for a new one on this city. `showTag` is told what the HUD says of
    /// it: "" for nothing.
    CountryChildLayer(Teams& teams, CityId city, std::function<void(std::string_view)> showTag);

    BeginBtnState state() const { return reached; }
    /// The server has ended the order.
    void RefreshOverUI();

private:
    void showTeams();
    void showCost();
    void enter(BeginBtnState state);
    void runFor(Count seconds);

    bool fit(TeamId team) const;
    void toggle(TeamId team);
    void pressed();
    void begin();

    Teams& teams;
    const CityId city;
    const std::string_view word;
    const std::function<void(std::string_view)> showTag;
    BeginBtnState reached = E_BeginBtn_BeginWar;
    std::vector<TeamId> chosen; ///< in the order of their numbers
    Countdown countdown;
};

} // namespace war
