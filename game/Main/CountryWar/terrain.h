// The painted land with its towns, as the scene file has it. Only what lies near a window is drawn and moves,
// and only those tiles are in memory: all of them would take more than the rest of the game.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/figure.h"
#include "game/serverDB/war.h"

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

    /// The pictures that are needed to look at a place, for a loading screen.
    static std::vector<std::string> tilesAround(engine::Vec place);

    /// The figure of a city or of a way out; nullptr when the scene has none.
    engine::Figure* town(CityId tag) const;
    engine::Node& cityLayer() const { return layer(12000); }
    /// Hidden at first.
    engine::Node& fogLayer() const { return layer(13000); }
    /// The clouds over a region; nullptr when the scene has none.
    engine::Node* clouds(FogId region) const;
    /// Puts marks over the clouds of a region, in place of those that are there; nullptr only removes them.
    void mark(FogId region, std::unique_ptr<engine::Node> marks);

    /// This part of the map is looked at.
    void show(engine::Rect window);

protected:
    void happened(engine::SceneEvent event) override;

private:
    /// A town, or the clouds or marks of a region. While it is out of sight it hangs on nothing, so that no
    /// frame has to pass over it.
    struct Landmark {
        engine::Rect reach;
        Node *node, *home;
        std::unique_ptr<Node> away = {};
    };

    engine::Node& layer(int tag) const;
    void showIfNear(Landmark& landmark);
    void holdTiles();
    void loadNextTile();

    engine::Node& scene;
    std::map<CityId, engine::Figure*> towns;
    std::map<FogId, Node*> covers, marked;
    std::vector<Landmark> landmarks;
    int centre = 0;    ///< the area around which the land is shown
    engine::Rect seen; ///< the window
    engine::Rect near; ///< landmarks that reach into it are shown
    bool loading = false;
};

} // namespace war
