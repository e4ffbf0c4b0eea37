// Tiles are shown for the area in the middle of the window and all areas around it. Towns and fog are shown
// only if they are in the window or close to it, since their fires and names take the most time to draw.
#include "game/Main/CountryWar/terrain.h"

#include <fmt/format.h>

#include "engine/layout.h"
#include "engine/sprite.h"
#include "engine/stage.h"
#include "game/Main/CountryWar/camera.h"

using namespace engine;

namespace war {

static constexpr int tileLayer = 10003, firstTile = 10001;
static constexpr int overview = 10002; ///< tag of a small picture of the whole land, behind the tiles
/// Tags of the clouds and of the marks of region 0, on the fog layer. For another region, add its number.
static constexpr int firstCover = 1, firstMarks = 101;
static constexpr float slack = 30; ///< distance that the window can move before landmarks are checked again
/// The bounds of a town's name and effects, relative to the town's position.
static constexpr Rect overTown{-130, -70, 260, 260};

static std::string pictureOf(int area) {
    return fmt::format("Image/Fight/Scene/Scene_guozhan/Scene_guozhan_{:02}.png", area - 1); // {} = 00..34
}

static std::unique_ptr<Node> mapScene() {
    if (auto scene = Layout::load("publish/Scene_guozhan.json")) return scene;
    return std::make_unique<Node>();
}

static Rect aroundChildren(const Node& parent) {
    Rect all;
    for (auto& child : parent.children()) all = all.joined(child->boundingBox());
    return parent.transform().boundingBoxOf(all);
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
    for (auto& cover : fogLayer().children()) covers[FogId(cover->tag - firstCover)] = cover.get();

    // Towns and clouds get a z, so that the drawing order stays the same when they are removed and added
    // again.
    for (auto [tag, town] : towns) {
        town->z = int(mapSize.height - town->position.y);
        landmarks.push_back(
            {town->boundingBox().joined(town->transform().boundingBoxOf(overTown)), town, &cityLayer()});
    }
    for (auto [region, cover] : covers) {
        cover->z = cover->tag;
        landmarks.push_back({aroundChildren(*cover), cover, &fogLayer()});
    }
}

std::vector<std::string> Terrain::tilesAround(Vec place) {
    std::vector<std::string> pictures;
    for (int area = 1; area <= areas; ++area)
        if (aroundArea(area, CountCurPoints(place))) pictures.push_back(pictureOf(area));
    return pictures;
}

Node& Terrain::layer(int tag) const {
    Node* found = scene.child(tag);
    return found ? *found : scene.replaceChild(std::make_unique<Node>(), tag);
}

Figure* Terrain::town(CityId tag) const {
    auto found = towns.find(tag);
    return found == towns.end() ? nullptr : found->second;
}

Node* Terrain::clouds(FogId region) const {
    auto found = covers.find(region);
    return found == covers.end() ? nullptr : found->second;
}

void Terrain::mark(FogId region, std::unique_ptr<Node> marks) {
    if (Node* old = std::exchange(marked[region], marks.get())) {
        old->remove();
        std::erase_if(landmarks, [old](auto& one) { return one.node == old; });
    }
    if (!marks) return;
    Node& one = fogLayer().replaceChild(std::move(marks), firstMarks + int(region.value));
    showIfNear(landmarks.emplace_back(Landmark{aroundChildren(one), &one, &fogLayer()}));
}

void Terrain::showIfNear(Landmark& one) {
    bool wanted = !one.bounds.intersection(near).empty();
    if (wanted && one.detached) one.layer->add(std::move(one.detached));
    if (!wanted && !one.detached) one.detached = one.node->detach();
}

void Terrain::show(Rect window) {
    seen = window;
    if (!near.contains(window.lowerLeft()) || !near.contains({window.right(), window.top()})) {
        near = window.grown(slack);
        for (Landmark& one : landmarks) showIfNear(one);
    }
    if (int area = CountCurPoints(window.middle()); std::exchange(centre, area) != area) holdTiles();
}

void Terrain::onSceneEvent(SceneEvent event) {
    Node::onSceneEvent(event);
    if (centre && (event == SceneEvent::Enter || event == SceneEvent::Exit)) holdTiles();
}

/// Drops the tiles that are not needed, and loads those that are missing. While the map is off the stage, it
/// needs only the tiles in the window: they are the first to be seen again.
void Terrain::holdTiles() {
    bool dropped = false;
    for (int area = 1; area <= areas; ++area)
        if (auto* tile = layer(tileLayer).child<Sprite>(firstTile + area - 1)) {
            tile->visible =
                onStage() ? aroundArea(area, centre) : !tile->boundingBox().intersection(seen).empty();
            if (tile->visible || !tile->picture()) continue;
            tile->setPicture(Picture());
            dropped = true;
        }
    if (dropped) Stage::current().pictures.purge();
    loadNextTile();
}

/// Loads one tile at a time, the nearest first. Otherwise tiles that are no longer needed would queue up
/// while the player drags the radar's frame.
void Terrain::loadNextTile() {
    Sprite* next = nullptr;
    auto distance = [&](const Sprite* tile) {
        return (tile->boundingBox().middle() - seen.middle()).length();
    };
    for (auto& child : layer(tileLayer).children())
        if (auto* tile = dynamic_cast<Sprite*>(child.get());
            tile && tile->visible && !tile->picture() && (!next || distance(tile) < distance(next)))
            next = tile;
    layer(overview).visible = next;
    if (!next || std::exchange(loading, true)) return;
    Pictures& pictures = Stage::current().pictures;
    Picture picture = pictures.find(pictureOf(next->tag - firstTile + 1));
    pictures.load(std::vector{picture}, [self = Handle<Terrain>(this), next, picture] {
        if (!self) return;
        if (next->visible) next->setPicture(picture);
        self->loading = false;
        self->loadNextTile();
    });
}

} // namespace war
