// A drag must not open the building under the finger. So a press is cancelled at the fifth Moved touch over a
// building, or if the town has scrolled by 40 or more when the finger is lifted.
#include "game/Main/town.h"

#include <algorithm>
#include <cmath>

#include "engine/layout.h"
#include "engine/stage.h"
#include "game/Audio/AudioUtil.h"
#include "game/Common/finger.h"
#include "game/Common/widgets.h"

using namespace engine;

static constexpr float townWidth = 2100, leastFlick = 40;

static Node* tagged(Node& node, int tag) {
    if (Node* child = node.child(tag)) return child;
    for (auto& child : node.children())
        if (Node* found = tagged(*child, tag)) return found;
    return nullptr;
}

static std::unique_ptr<Node> load(std::string_view file) {
    if (auto scenery = Layout::load(file)) return scenery;
    return std::make_unique<Node>();
}

TownScene::TownScene(Kind kind, std::string_view file, int tag)
    : HomeScene(kind), scenery(replaceChild(load(file), tag)) {}

void TownScene::HideMain(bool shown) {
    scenery.visible = GetControlUI().visible = shown;
    scenery.setTreePaused(!shown);
}

void TownScene::frontChanged(Screen* screen) {
    HideMain(!screen || !fills(*screen));
    if (Node* bar = GetControlUI().child(layerCoinBar_Tag))
        bar->visible = !screen || !screen->child(layerCoinBar_Tag);
}

void TownScene::onSceneEvent(SceneEvent event) {
    // The music starts first: HomeScene may start the tutorial's film, which later restores the music that
    // was playing when it began.
    if (event == SceneEvent::EnterTransitionFinish) AudioUtil::current().playBgm("audio/bgm/music_z.mp3");
    HomeScene::onSceneEvent(event);
    if (event == SceneEvent::Enter) Stage::current().pictures.purge();
}

Town::Town(ScrollView& view, Node& scenery, std::vector<Building> given)
    : view(view), scenery(scenery), buildings(std::move(given)) {
    for (const Building& one : buildings)
        if (Figure* figure = building(one.tag)) setSubject(*figure, one.tag);
    view.onTouch = [this](const Touch& touch) { touched(touch); };
    view.onScroll = [this](Scroll what) {
        if (what == Scroll::Scrolling) scroll();
    };
}

Figure* Town::building(int tag) const { return dynamic_cast<Figure*>(tagged(scenery, tag)); }

void Town::setMovements(int tag, std::string atRest, std::string underFinger) {
    for (Building& one : buildings) {
        Figure* figure = one.tag == tag && one.atRest != atRest ? building(tag) : nullptr;
        if (!figure) continue;
        one.atRest = atRest;
        one.underFinger = underFinger;
        figure->play(atRest);
    }
}

Vec Town::place(Node& layer) {
    Stage& stage = Stage::current();
    Size visible = stage.visibleSize();
    scenery.position = layer.position = stage.visibleOrigin();
    scenery.scale = Vec{1, 1} * sceneryScale();
    view.size = visible;
    view.setInnerSize({townWidth * scenery.scale.x, visible.height});
    scroll();
    return {visible.width - stage.design.width, visible.height - stage.design.height};
}

void Town::scroll() {
    static constexpr std::pair<int, float> planes[] = {{14000, 0}, {13000, .5f}, {12000, 1}, {11000, 1.5f}};
    // In tall windows, less of the town's width fits in. What is far away moves to the left by up to the
    // missing width, so that the beacon, which does not scroll, stays in the window.
    float missing = std::max(0.f, Stage::design.width - view.size.width / scenery.scale.x);
    for (auto [tag, speed] : planes)
        if (Node* plane = scenery.child(tag))
            plane->position.x =
                view.inner().position.x * speed / scenery.scale.x - missing * std::max(0.f, 1 - speed);
}

const Town::Building* Town::at(Vec point) const {
    for (auto& one : buildings) {
        Figure* figure = building(one.tag);
        if (figure && figure->visible && figure->area().contains(figure->fromStage(point))) return &one;
    }
    return nullptr;
}

void Town::rest() {
    if (highlighted) building(highlighted->tag)->play(highlighted->atRest);
    highlighted = nullptr;
}

void Town::touched(const Touch& touch) {
    const Building* hit = at(touch.point);
    switch (touch.phase) {
        case TouchPhase::Began:
            moves = 0;
            scrollAtPress = view.inner().position.x;
            pressed = hit;
            if (!hit) return;
            highlighted = hit;
            building(hit->tag)->play(hit->underFinger);
            return callBack(hit->pressed);
        case TouchPhase::Moved:
            if (!hit || ++moves != 5) return;
            pressed = false;
            return rest();
        case TouchPhase::Ended:
        case TouchPhase::Cancelled:
            rest();
            if (std::abs(view.inner().position.x - scrollAtPress) >= leastFlick) pressed = false;
            if (!std::exchange(pressed, false) || !hit || touch.phase == TouchPhase::Cancelled) return;
            AudioUtil::PlayBtnClick();
            callBack(hit->open);
    }
}
