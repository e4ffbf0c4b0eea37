// An effect is attached to its fighter, or stays where he was when it started.
#include "game/Fight/effects.h"

#include <cmath>
#include <string>

#include "game/Common/looks.h"
#include "game/Fight/definitions.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace fight {

namespace {

constexpr int headBone = 6; // the `bindbone` of effects above the head
/// Heights above the head, for effects that are not attached to the fighter.
constexpr float stateOverHead = 10, gainOverHead = 50;
constexpr int loopMovement = 1;
constexpr float usualSpeed = 1000;
constexpr double auraFading = .2;

/// `number` is the suffix of the layer's columns: "", "1" or "2".
EffectRow::Layer layerOf(TableRow row, const std::string& number) {
    if (row.text("fileName" + number).empty()) return {};
    return {.EffectName = row.text("EffectName" + number),
            .AnimationID = int(row.number("AnimationID_" + (number.empty() ? "0" : number))),
            .effectzorder = int(row.number("effectzorder" + number)),
            .bindbone = int(row.number("bindbone" + number)),
            .bonename = row.text("bonename" + number)};
}

void whenComplete(Figure& figure, std::function<void()> then) {
    figure.onMovement = [then = std::move(then)](MovementEvent what, const std::string&) {
        if (what == MovementEvent::Complete) then();
    };
}

void endWithMovement(Figure& figure, std::function<void()> done = {}) {
    // A looping movement never completes, so the effect ends after one loop: the caller may be waiting for
    // `done`.
    figure.onMovement = [&figure, done = std::move(done)](MovementEvent what, const std::string&) {
        if (what == MovementEvent::Start) return;
        figure.remove();
        callBack(done);
    };
}

Figure& loopAfterOnset(Figure& figure) {
    if (figure.movementCount() > loopMovement) whenComplete(figure, [&figure] { figure.play(loopMovement); });
    return figure;
}

} // namespace

EffectRow::EffectRow(EffectId id) {
    TableRow row = table("EffectData").getDataById(id);
    main = layerOf(row, "");
    extra = {layerOf(row, "1"), layerOf(row, "2")};
    Audio_Animation_0 = row.text("Audio_Animation_0");
    speed = float(row.fraction("speed"));
    if (speed <= 0) speed = usualSpeed;
    Scale = float(row.fraction("Scale", 1));
    sharder = lookOf(row.number("sharder"));
    bindAnimation = row.number("bindAnimation") > 0;
}

Vec EffectTarget::above(float part) const { return figure.position + Vec{0, height * part * figure.scale.y}; }

void Aura::end() {
    for (auto* figure : {main.get(), second.get()}) {
        if (!figure) continue;
        figure->onMovement = {};
        figure->run(sequence(fadeOut(auraFading), removeSelf()));
    }
    *this = {};
}

std::unique_ptr<Figure> Effects::make(const EffectRow::Layer& layer) const {
    auto figure = std::make_unique<Figure>(layer.EffectName);
    figure->name = layer.EffectName;
    figure->onEvent = [shake = shake](const std::string& event, const std::string&) {
        if (event == FrameEvent_Key::Event_Vibration) shake(blowShakes);
    };
    figure->play(layer.AnimationID);
    return figure;
}

Figure& Effects::addFigure(const EffectRow::Layer& layer, int z) const {
    return field.add(make(layer), z, -1);
}

Figure& Effects::place(const EffectRow::Layer& layer, EffectTarget on, Placing placing) const {
    bool behind = layer.effectzorder < 0 && !placing.inFront, overHead = layer.bindbone == headBone;
    float part = overHead ? 1 : layer.bindbone > 0 ? .5f : 0;
    if (!placing.bound) {
        Figure& figure = addFigure(layer, placing.inFront ? frontZ
                                          : behind        ? 0
                                                          : layer.effectzorder + on.figure.z);
        figure.scale = placing.scale;
        figure.position = on.above(part) + Vec{0, overHead ? placing.overHead : 0};
        return figure;
    }
    auto made = make(layer);
    Figure& figure = *made;
    // The effect is not mirrored with its fighter, so that Chinese characters in it stay readable.
    figure.scale = placing.scale * Vec{std::copysign(1.f, on.figure.scale.x), 1};
    int z = behind ? -1 : Play_Effect_Z;
    if (layer.bonename.empty()) {
        figure.position.y = on.height * part + (overHead ? Off_Effect_head : 0);
        on.figure.add(std::move(made), z, -1);
    } else {
        on.figure.attach(std::move(made), layer.bonename, z);
    }
    return figure;
}

void Effects::play(const EffectRow& row, EffectTarget on, PlayOptions options,
                   std::function<void()> done) const {
    Vec facing{options.leftwards ? -1.f : 1.f, 1};
    endWithMovement(
        place(row.main, on, {row.bindAnimation, facing * row.Scale, options.inFront, stateOverHead}),
        std::move(done));
    if (!options.layers) return;
    for (auto& layer : row.extra)
        if (!layer.EffectName.empty())
            endWithMovement(place(layer, on, {row.bindAnimation, facing, false, stateOverHead}));
}

Aura Effects::showGain(const EffectRow& row, EffectTarget on) const {
    Placing placing{.bound = row.bindAnimation, .overHead = gainOverHead};
    Aura aura{loopAfterOnset(place(row.main, on, placing))};
    if (!row.extra[0].EffectName.empty()) aura.second = loopAfterOnset(place(row.extra[0], on, placing));
    return aura;
}

Aura Effects::showState(const EffectRow& row, EffectTarget on, std::function<void()> onsetOver) const {
    Figure& figure = place(row.main, on, {.bound = row.bindAnimation, .overHead = stateOverHead});
    if (figure.movementCount() > loopMovement) {
        figure.play(0);
        if (onsetOver)
            whenComplete(figure, std::move(onsetOver));
        else
            loopAfterOnset(figure);
    }
    return {figure};
}

void VibrationSceen(Node& scene, int count) {
    constexpr int shaking = 77777; // tag of the action that shakes the scene
    constexpr float depth = 15;
    constexpr double stroke = .05;
    scene.stop(shaking);
    scene.run(repeat(count + 1, sequence(moveTo(stroke, {0, -depth}), moveTo(stroke, {}))), shaking);
}

} // namespace fight
