// The fog on the map: the clouds over a region, the marks over its centre, and what a tap on the centre does.
#pragma once

#include "game/Main/CountryWar/state.h"

namespace war {

class CountryWarScene;
class Terrain;

/// Updates the clouds and marks of a region to match `look`.
void showFog(Terrain& terrain, FogId region, const FogLook& look);
/// Requests the state of a region. Then offers to attack it, opens its battle, or lifts the fog.
void Fun_InitMistyInfoLayer(CountryWarScene& map, Life& life, FogId region);

} // namespace war
