// The radar: an overview of the whole war, with a point for each city in the colour of its owner. A frame
// marks the part that the map shows; dragging it scrolls the map.
#pragma once

#include "game/Common/screen.h"
#include "game/Main/CountryWar/RaderPageManager.h"
#include "game/Main/CountryWar/state.h"

namespace war {

/// Shows the lord's country on a button with the layout `RadarButton`.
void showCountryBadge(View button);

class CountryWarRaderLayer : public Screen {
public:
    /// `dragged` is called with the point to show in the middle of the map's window.
    CountryWarRaderLayer(State& state, std::function<void(engine::Vec point)> dragged,
                         std::function<void()> closed);

    /// Marks an exit from the map: to the lord's city or, if `toLegion` is set, to his legion.
    void markExit(engine::Vec place, COUNTRY_TYPE country, bool toLegion);
    /// Moves the frame to the part of the map that the screen shows.
    void MoveToArea(engine::Rect window);
    void PlayRadarAni();

private:
    void movePanelsToEdges();
    void showCity(CityId city);
    void SetMistyState(FogId region);
    void UpdateSanGuoPattern();

    const State& state;
    engine::Node &burning, &attacked, &points, &armies, &fog, &frame; ///< nodes on the radar's map
    RaderPageManager pages;
};

} // namespace war
