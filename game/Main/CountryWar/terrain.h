// The land of the map with its towns, from the layout of the scene. Only what is near the window (the visible
// part of the map) is drawn and animated, and only the tiles near it are kept in memory: all tiles would take
// more memory than the rest of the game.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/figure.h"
#include "game/serverDB/war.h"

namespace war {

// The effects of the war are animations of three skeletons.
inline constexpr const char *cityEffects = "Scene_guozhan_leida01", *roadEffects = "Scene_guozhan_ludian01",
                            *lockEffects = "Scene_guozhan_suoding";
inline constexpr float teamScale = .7f; ///< scale of people on the map

/// An effect at a position, playing the animation `movement`.
std::unique_ptr<engine::Figure> effect(std::string_view skeleton, std::string_view movement,
                                       engine::Vec place = {});

class Terrain : public engine::Node {
public:
    Terrain();

    /// The pictures that show the land around a position. A loading screen loads them in advance.
    static std::vector<std::string> tilesAround(engine::Vec place);

    /// The figure of a city, or of an exit from the map; nullptr if the scene has none.
    engine::Figure* town(CityId tag) const;
    engine::Node& cityLayer() const { return layer(12000); }
    /// The clouds and marks of the fog. The layer is hidden at first.
    engine::Node& fogLayer() const { return layer(13000); }
    /// The clouds over a region; nullptr if the scene has none.
    engine::Node* clouds(FogId region) const;
    /// Replaces the marks over the clouds of a region; nullptr only removes them.
    void mark(FogId region, std::unique_ptr<engine::Node> marks);

    /// Shows the land in and around the window.
    void show(engine::Rect window);

protected:
    void onSceneEvent(engine::SceneEvent event) override;

private:
    /// A town, or the clouds or marks of a region. While it is out of sight it is detached from the scene, so
    /// that it costs no time.
    struct Landmark {
        engine::Rect bounds;
        Node *node, *layer;
        std::unique_ptr<Node> detached = {};
    };

    engine::Node& layer(int tag) const;
    void showIfNear(Landmark& landmark);
    void holdTiles();
    void loadNextTile();

    engine::Node& scene;
    std::map<CityId, engine::Figure*> towns;
    std::map<FogId, Node*> covers, marked;
    std::vector<Landmark> landmarks;
    int centre = 0;    ///< the area in the middle of the window; 0 before the first show()
    engine::Rect seen; ///< the part of the map that the screen shows
    engine::Rect near; ///< the window with a margin: landmarks that overlap it are shown
    bool loading = false;
};

} // namespace war
