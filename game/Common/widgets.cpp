// A caption is the child with the tag TAG_LABEL_BUTTON, in layouts too.
#include "game/Common/widgets.h"

#include <fmt/format.h>

#include "engine/stage.h"
#include "game/Audio/AudioUtil.h"
#include "game/Common/layers.h"

using namespace engine;

void setCaption(Node& widget, std::string_view text) {
    auto* caption = widget.child<Label>(TAG_LABEL_BUTTON);
    if (!caption) caption = &widget.replaceChild(createStrokeLabel("", 36), TAG_LABEL_BUTTON);
    if (caption->text() != text) Stage::current().touches.requirePause(widget);
    caption->setText(text);
    if (float room = widget.size.width - 20; room > 0) fit(*caption, room);
}

std::unique_ptr<Label> createStrokeLabel(std::string_view text, float size, Vec place, Colour colour,
                                         Colour outline) {
    size = std::max(size, 25.f);
    auto label = std::make_unique<Label>(
        text,
        TextStyle{
            .font = "title", .size = size, .colour = colour, .outline = outline, .outlineWidth = size / 18});
    label->anchor = {.5f, .5f};
    label->position = place;
    return label;
}

void AddVIPImage(Node& widget, int level, Vec place) {
    auto badge = std::make_unique<Sprite>("Image/imgres/dungeon/vip_bg.png");
    badge->position = place;
    badge->add(createStrokeLabel(fmt::format("VIP{}", level), 25)).scale = {.8f, .8f};
    widget.replaceChild(std::move(badge), 100);
}

void fit(Label& text, float room) {
    text.scale = Vec{1, 1} * std::min(1.f, room / std::max(1.f, text.size.width));
}

float sceneryScale() {
    constexpr float painted = 1386; ///< width of the painted scenery, in units
    Size visible = Stage::current().visibleSize();
    return std::max(visible.height / Stage::design.height, visible.width / painted);
}

void fillScreen(Node& scenery) {
    struct Follower : Node {
        Subscription resized;
    };
    auto grow = [&scenery, place = scenery.position] {
        float scale = sceneryScale();
        Vec middle{Stage::design.width / 2, Stage::design.height / 2};
        scenery.scale = {scale, scale};
        scenery.position = middle + (place - middle) * scale;
    };
    scenery.add<Follower>().resized = Stage::current().resized.listen(grow);
    grow();
}

void onTap(Node& node, std::function<void()> callback, bool shrinks) {
    auto tapped = [callback = std::move(callback)] {
        AudioUtil::PlayBtnClick();
        callBack(callback);
    };
    if (auto* button = dynamic_cast<Button*>(&node)) {
        button->onTap = std::move(tapped);
        return;
    }
    node.touchable = true;
    node.shrinks = shrinks;
    node.onTouch = [tapped = std::move(tapped)](const Touch& touch) {
        if (touch.phase == TouchPhase::Ended) tapped();
    };
}

Stepper::Stepper(Label& shown, Count least, Count most, std::function<void(Count)> changed)
    : shown(shown), least(least), most(std::max(least, most)), changed(std::move(changed)) {
    choose(least);
}

void Stepper::step(Node& button, Count by) {
    onTap(button, [this, by] { choose(current + by); });
}

void Stepper::choose(Count count) {
    count = std::clamp(count, least, most);
    if (count == current) return;
    current = count;
    shown.setText(std::to_string(count));
    callBack(changed, count);
}
