// The radar: the whole war at a glance, a point for each city in the colour of its owner. A frame shows what
// the map shows, and the map follows a finger that moves the frame.
#pragma once

#include "game/Common/screen.h"
#include "game/Main/CountryWar/RaderPageManager.h"
#include "game/Main/CountryWar/state.h"

namespace war {

/// Writes the lord's country on a copy of the layout `RadarButton`.
void showCountryBadge(View button);

class CountryWarRaderLayer : public Screen {
public:
    /// `dragged`: this point of the map is to be in the middle of the screen.
    CountryWarRaderLayer(State& state, std::function<void(engine::Vec point)> dragged,
                         std::function<void()> closed);

    /// Marks a way out of the war.
    void markExit(engine::Vec place, COUNTRY_TYPE country, bool toLegion);
    /// This is the part of the map that the screen shows.
    void MoveToArea(engine::Rect window);
    void PlayRadarAni();

private:
    void keepToEdges();
    void showCity(CityId city);
    void SetMistyState(FogId region);
    void UpdateSanGuoPattern();

    const State& state;
    engine::Node &burning, &attacked, &points, &armies, &fog, &frame; ///< on the radar's map
    RaderPageManager pages;
};

} // namespace war
