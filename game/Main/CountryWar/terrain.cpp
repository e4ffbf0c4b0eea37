// Tiles go by areas. Towns go by the smaller view rectangle, since it is their fires and names that cost
// time.
#include "game/Main/CountryWar/terrain.h"

#include "engine/layout.h"
#include "game/Main/CountryWar/camera.h"

using namespace engine;

namespace war {

static constexpr int tileLayer = 10003, firstTile = 10001;

static std::unique_ptr<Node> mapScene() {
    if (auto scene = Layout::load("publish/Scene_guozhan.json")) return scene;
    return std::make_unique<Node>();
}

std::unique_ptr<Figure> effect(std::string_view skeleton, std::string_view movement, Vec place) {
    auto figure = std::make_unique<Figure>(skeleton);
    figure->position = place;
    figure->play(movement);
    return figure;
}

Terrain::Terrain() : scene(add(mapScene())) {
    for (auto& child : cityLayer().children())
        if (auto* figure = dynamic_cast<Figure*>(child.get())) towns[CityId(figure->tag)] = figure;
}

Node& Terrain::layer(int tag) const {
    Node* found = scene.child(tag);
    return found ? *found : scene.put(std::make_unique<Node>(), tag);
}

Figure* Terrain::town(CityId tag) const {
    auto found = towns.find(tag);
    return found == towns.end() ? nullptr : found->second;
}

void Terrain::show(Rect window) {
    Rect near = viewRect(window);
    for (auto [tag, town] : towns) {
        town->visible = near.contains(town->position);
        town->halted = !town->visible;
    }
    if (std::exchange(centre, CountCurPoints(window.middle())) == CountCurPoints(window.middle())) return;
    for (auto& tile : layer(tileLayer).children())
        tile->visible = aroundArea(tile->tag - firstTile + 1, centre);
}

} // namespace war
