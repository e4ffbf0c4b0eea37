// Buttons, check boxes, bars, sliders and backdrops.
#include "engine/widget.h"

#include "engine/canvas.h"
#include "engine/stage.h"

namespace engine {

namespace {

constexpr int filling = -1000; ///< tag of the action that fills a bar

Picture named(std::string_view name) {
    return name.empty() ? Picture() : Stage::current().pictures.find(name);
}

} // namespace

Button::Button(std::string_view normal, std::string_view pressed, std::string_view disabled) {
    touchable = shrinks = true;
    setPictures(normal, pressed, disabled);
}

void Button::setPictures(std::string_view usual, std::string_view whenPressed,
                         std::string_view whenDisabled) {
    normal = named(usual);
    pressed = named(whenPressed);
    disabled = named(whenDisabled);
    updatePicture();
}

void Button::setEnabled(bool enabled) {
    able = enabled;
    shrunk = shrunk && able;
    updatePicture();
}

void Button::updatePicture() {
    setPicture(!able && disabled ? disabled : shrunk && pressed ? pressed : normal);
    setGrey(!able && !disabled);
}

void Button::touched(const Touch& touch) {
    if (!able) return;
    // onTouch may remove this button before onTap is called. This is safe, because the button's memory is
    // freed only at the end of the frame.
    Sprite::touched(touch);
    if (touch.phase != TouchPhase::Moved) updatePicture();
    if (touch.phase == TouchPhase::Ended) callBack(onTap);
}

CheckBox::CheckBox(std::string_view off, std::string_view on) {
    touchable = true;
    setPictures(off, on);
}

void CheckBox::setPictures(std::string_view off, std::string_view on) {
    empty = named(off);
    ticked = named(on);
    setSelected(selected());
}

void CheckBox::setSelected(bool selected) {
    on = selected;
    setPicture(on && ticked ? ticked : empty);
}

void CheckBox::touched(const Touch& touch) {
    if (touch.phase == TouchPhase::Ended) setSelected(!on);
    Sprite::touched(touch);
    if (touch.phase == TouchPhase::Ended) callBack(onChange, on);
}

LoadingBar::LoadingBar(std::string_view picture, float percent) : percent(percent) {
    if (!picture.empty()) setPicture(picture);
}

void LoadingBar::fillTo(float goal, double seconds, std::function<void()> done) {
    stop(filling);
    auto fill = [this, from = percent, goal](Node&, float t) { percent = from + (goal - from) * t; };
    run(sequence(tween(seconds, fill), call([done = std::move(done)] { callBack(done); })), filling);
}

void LoadingBar::draw(Canvas& canvas) {
    float share = std::clamp(percent / 100, 0.f, 1.f);
    Rect full = area(), part = full;
    part.width *= share;
    if (fromRight) part.x = full.right() - part.width;
    if (part.empty()) return;
    if (slice != Insets{}) return canvas.picture(picture().in(look()), part, slice);
    auto clip = canvas.clip(part);
    Sprite::draw(canvas);
}

Slider::Slider(std::string_view trough, std::string_view bar, std::string_view thumb) {
    touchable = true;
    if (!trough.empty()) setPicture(trough);
    setPictures(bar, thumb);
}

void Slider::setPictures(std::string_view filled, std::string_view grip) {
    bar = named(filled);
    thumb = named(grip);
}

void Slider::setPercent(float percent) { part = std::clamp(percent, 0.f, 100.f); }

void Slider::touched(const Touch& touch) {
    if (touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Moved) {
        Rect room = area();
        setPercent((fromStage(touch.point).x - room.x) / std::max(1.f, room.width) * 100);
        callBack(onChange, part);
    }
    Sprite::touched(touch);
}

/// A horizontal drag moves the thumb, not the list around the slider.
bool Slider::takesOver(const Touch& touch) {
    Vec way = touch.point - touch.start;
    return touch.node == this && std::abs(way.x) > std::abs(way.y);
}

void Slider::draw(Canvas& canvas) {
    Sprite::draw(canvas);
    constexpr float edge = 3;
    Rect room = area();
    float x = room.x + room.width * part / 100;
    if (bar && x > room.x + edge)
        canvas.picture(
            bar, {room.x + edge, room.y + edge, x - room.x - edge, room.height - 2 * edge}, bar.slice());
    float size = std::min(thumb.size().height, room.height * 2.4f);
    if (thumb) canvas.picture(thumb, {x - size / 2, room.middle().y - size / 2, size, size});
}

Backdrop::Backdrop(std::string_view picture) {
    if (!picture.empty()) setPicture(picture);
    size = {};
    fixed = true;
}

Rect Backdrop::area() const {
    Rect screen = toStage().inverse().boundingBoxOf(Stage::current().visibleArea().grown(beyond));
    if (size.height <= 0) return screen;
    Rect own = Sprite::area();
    return {screen.x, own.y, screen.width, own.height};
}

void Backdrop::draw(Canvas& canvas) {
    if (fill.alpha) canvas.fill(area(), fill);
    Sprite::draw(canvas);
}

} // namespace engine
