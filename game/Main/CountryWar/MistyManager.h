// The fog on the map: the clouds over a region, what is shown over its centre, and what a tap there leads to.
#pragma once

#include "game/Main/CountryWar/state.h"

namespace war {

class CountryWarScene;
class Terrain;

/// Draws a region as it is now.
void showFog(Terrain& terrain, FogId region, const FogLook& look);
/// Asks how a region stands; then offers the attack, shows the battle for it, or lifts the fog.
void Fun_InitMistyInfoLayer(CountryWarScene& map, Life& life, FogId region);

} // namespace war
