// The painted land with its towns, as the scene file has it. Only what lies near a window is drawn and moves.
#pragma once

#include <map>

#include "engine/figure.h"
#include "game/Base/ids.h"

namespace war {

// The effects of the war are movements of three skeletons.
inline constexpr const char *cityEffects = "Scene_guozhan_leida01", *roadEffects = "Scene_guozhan_ludian01",
                            *lockEffects = "Scene_guozhan_suoding";
inline constexpr float teamScale = .7f; ///< of people on the map

/// An effect that plays a movement at a place.
std::unique_ptr<engine::Figure> effect(std::string_view skeleton, std::string_view movement,
                                       engine::Vec place = {});

class Terrain : public engine::Node {
public:
    Terrain();

    /// The figure of a city or of a way out; nullptr when the scene has none.
    engine::Figure* town(CityId tag) const;
    engine::Node& cityLayer() const { return layer(12000); }
    /// Hidden at first. The cover of each region hangs on it under the region's number, from 1.
    engine::Node& fogLayer() const { return layer(13000); }

    /// This part of the map is looked at.
    void show(engine::Rect window);

private:
    engine::Node& layer(int tag) const;

    engine::Node& scene;
    std::map<CityId, engine::Figure*> towns;
    int centre = 0; ///< the area around which the land is shown
};

} // namespace war
