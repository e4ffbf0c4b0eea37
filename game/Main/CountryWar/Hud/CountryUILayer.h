// The HUD of the war's map: the portraits of the lord's teams, buttons for rewards, missions, the temple, the
// legion and the radar, and the running high order (a blood war, or holding a city).
#pragma once

#include <deque>

#include "game/Common/screen.h"
#include "game/Main/CountryWar/Hud/TeamHead.h"

namespace war {

class CountryChildLayer;

class CountryUILayer : public Screen {
public:
    explicit CountryUILayer(CountryWarScene& map);

private:
    void wireButtons();
    void openTemple();
    void SetRedPointState();

    CountryChildLayer* dialog() const;
    /// Opens the dialog for a high order on a city, or for the running order if there is one.
    void openOrder(CityId city);
    void followOrder();
    /// Updates the order's dialog after the servers have sent the war's data again: while the connection was
    /// broken, the high order may have begun or ended, or its remaining time may have changed.
    void updateOrder();
    void orderEnded();
    void SetBtnBloodOrDefense(std::string_view text);

    CountryWarScene& map;
    std::deque<TeamHead> heads;
    engine::Handle<Screen> orderResult;
};

} // namespace war
