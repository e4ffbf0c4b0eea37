// The displayed progress rises by at most one percent per frame, so it moves evenly even if files load in
// bursts.
#include "game/Login/LoadingNewLayer.h"

#include <fmt/format.h>

#include "engine/figure.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "engine/widget.h"
#include "game/Base/services.h"
#include "game/Common/figures.h"
#include "game/Common/widgets.h"

using namespace engine;

namespace {

constexpr int progress = 1; ///< tag of the action that updates the progress
constexpr Vec middle{570, 320};

void play(std::string_view sound) { Stage::current().sound.playEffect(sound); }

} // namespace

LoadingNewLayer::Style LoadingNewLayer::GetBgType() { return Style(clientDice().roll(1, 3)); }

LoadingNewLayer::LoadingNewLayer(Style style) : Screen("Image/LoadingLayer.json"), style(style) {
    priority = ENUM_TOUCH_LEVEL_GUIDE; // nothing behind this screen can be touched
    auto& background = widget<Sprite>("Image_12");
    auto number = style == TYPELOADING_START ? 3 : clientDice().roll(1, 3);
    background.setPicture(fmt::format("Image/imgres/loading/loading_bg0{}.png", number)); // {} = 1..3
    background.visible = style != TYPELOADING_DOOR;
    fillScreen(background);
    widget("Image_Bar_Bg").visible = style == TYPELOADING_BAR;
    widget("Image_no_Bar_Bg").visible = style == TYPELOADING_NO_BAR || style == TYPELOADING_START;
    widget("logo").visible = style == TYPELOADING_START;
    if (style == TYPELOADING_BAR) startRider();
    if (style == TYPELOADING_NO_BAR || style == TYPELOADING_START) rideOnTheSpot();
}

void LoadingNewLayer::changeScene(std::function<void(std::unique_ptr<LoadingNewLayer>)> next, Style style) {
    auto made = std::make_unique<LoadingNewLayer>(style);
    Scene* scene = Stage::current().scene();
    if (style != TYPELOADING_DOOR || !scene) return next(std::move(made));
    auto& gate = scene->add(std::move(made), layerLoading_Tag, layerLoading_Tag);
    gate.closeDoors([&gate, next = std::move(next)] {
        next(std::unique_ptr<LoadingNewLayer>(static_cast<LoadingNewLayer*>(gate.detach().release())));
    });
}

void LoadingNewLayer::closeDoors(std::function<void()> then) {
    doors = &add<Figure>("loading");
    doors->position = middle;
    fillScreen(*doors);
    // Called when the gate has closed. Normally a frame event of its animation reports this. If the gate's
    // figure is missing, there are no frame events, but onMovement is still called.
    auto shut = [this, then = std::move(then)] {
        if (std::exchange(closed, true)) return;
        play("audio/loading/close_door_scene.mp3");
        doors->play("Animation5");
        GetAnimationByName(*this, "huohua_loading", "Animation1", middle);
        callBack(then);
        if (opening) open();
    };
    doors->onEvent = [shut](const std::string& event, const std::string&) {
        if (event == "attact_effect") shut();
    };
    doors->onMovement = [shut](MovementEvent what, const std::string&) {
        if (what == MovementEvent::Complete) shut();
    };
    doors->play("Animation4");
}

void LoadingNewLayer::startRider() {
    auto& bar = widget("Image_Bar_Bg");
    runner = &bar.add<Figure>("loading");
    runner->position = {-bar.size.width / 2, 10};
    runner->pace = 1.5f;
    runner->onMovement = [this, end = bar.size.width / 2 - 354](MovementEvent what, const std::string&) {
        if (what == MovementEvent::LoopComplete && runner->position.x >= end) {
            runner->play("Animation2");
        } else if (what == MovementEvent::Complete) {
            arrived = true;
            finish();
        }
    };
    runner->play("Animation1");
}

void LoadingNewLayer::rideOnTheSpot() {
    widget("Image_no_Bar_Bg").visible = true;
    Node& place = widget("runner");
    if (!place.child(1)) place.replaceChild(std::make_unique<Figure>("loading"), 1).play("Animation3");
}

void LoadingNewLayer::load(std::vector<std::string> files, std::function<void()> then) {
    batch.restart();
    total = files.size();
    loaded = 0;
    shown = 0;
    auto report = batch.guard([this](const std::string&) { ++loaded; });
    Stage& stage = Stage::current();
    for (std::string& file : files)
        stage.figures.has(file) ? stage.figures.load({std::move(file)}, report)
                                : stage.pictures.load({std::move(file)}, report);
    done = std::move(then);
    stop(progress);
    run(every(0, [this] { step(); }), progress);
}

void LoadingNewLayer::step() {
    if (total == 0) return finish();
    if (shown < int(100 * loaded / total)) ++shown;
    if (runner) {
        widget<LoadingBar>("bar_progress").percent = float(shown);
        runner->position.x = 7 * float(shown) + 100 - runner->parent()->size.width / 2;
    }
    if (shown >= 100 && (!runner || arrived)) finish();
}

void LoadingNewLayer::finish() {
    stop(progress);
    if (auto callback = std::exchange(done, {})) callback();
}

void LoadingNewLayer::open() {
    if (!doors) return remove();
    opening = true; // if the doors are still closing, they open afterwards
    if (!closed) return;
    play("audio/loading/open_door_scene.mp3");
    doors->onEvent = {};
    doors->onMovement = [this](MovementEvent what, const std::string&) {
        if (what == MovementEvent::Complete) remove();
    };
    doors->play("Animation6");
}
