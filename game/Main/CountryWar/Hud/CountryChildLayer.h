// The dialog for a high order: a blood war on an enemy city, or holding a city of the lord's kingdom. The
// lord chooses the teams and starts it. While the order runs, the close button only hides the dialog. When
// the order has ended, the dialog is shown again to say so.
#pragma once

#include <vector>

#include "game/Common/countdown.h"
#include "game/Common/screen.h"
#include "game/Main/CountryWar/teams.h"

namespace war {

enum BeginBtnState { E_BeginBtn_BeginWar = 1, E_BeginBtn_StopWar, E_BeginBtn_Over };

class CountryChildLayer : public Screen {
public:
    /// Shows the running order or, if there is none, offers a new one on `city`. `showTag` is called with the
    /// text of the HUD's button for the order; "" hides the button.
    CountryChildLayer(Teams& teams, CityId city, std::function<void(std::string_view)> showTag);

    BeginBtnState state() const { return current; }
    /// Call this when the server has ended the order.
    void RefreshOverUI();

private:
    void showTeams();
    void showCost();
    void enter(BeginBtnState state);
    void startCountdown(Count seconds);

    bool canGo(TeamId team) const;
    void toggle(TeamId team);
    void pressed();
    void begin();

    Teams& teams;
    const CityId city;
    const std::string_view word;
    const std::function<void(std::string_view)> showTag;
    BeginBtnState current = E_BeginBtn_BeginWar;
    std::vector<TeamId> chosen; ///< sorted by number
    Countdown countdown;
};

} // namespace war
