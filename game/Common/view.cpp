// A view stores nothing but its node. When a widget is missing, a placeholder is added to that node, and
// hasAllWidgets() looks for placeholders.
#include "game/Common/view.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/log.h"
#include "game/Common/colors.h"
#include "game/Common/icons.h"
#include "game/Common/looks.h"
#include "game/Common/markup.h"
#include "game/Common/widgets.h"

using namespace engine;

namespace {

constexpr std::string_view standInName = "(missing)";
constexpr int captionTag = 1, markupTag = 2;

/// The widget itself if it is a label, otherwise its caption; nullptr if it has none.
Label* textOf(Node& widget) {
    auto* label = dynamic_cast<Label*>(&widget);
    return label ? label : widget.child<Label>(captionTag);
}

} // namespace

Node& View::standIn(std::string_view missing, std::unique_ptr<Node> node) const {
    log("{} has no {}", root->name, missing);
    node->name = standInName;
    node->visible = false;
    return root->add(std::move(node));
}

bool View::hasAllWidgets() const { return !root->find(standInName); }

void View::setText(std::string_view name, std::string_view text, float room) const {
    Node& node = widget(name);
    if (auto* label = dynamic_cast<Label*>(&node))
        label->setText(text);
    else
        setCaption(node, text);
    if (room > 0) fit(*textOf(node), room);
}

void View::setNumber(std::string_view name, Count number) const { setText(name, std::to_string(number)); }

void View::setMarkup(std::string_view name, std::string_view markup, float width) const {
    auto& place = widget<Label>(name);
    place.setText("");
    // A text is wrapped only if it is too wide. Without wrapping it is only as wide as its words, so that it
    // can be centred.
    auto laid = CreateRichTextLabel(markup, 0, place.style());
    if (width > 0 && laid->size.width > width) laid = CreateRichTextLabel(markup, width, place.style());
    auto& text = place.replaceChild(std::move(laid), markupTag);
    text.anchor = place.anchor;
    text.position = {place.anchor.x * place.size.width, place.anchor.y * place.size.height};
}

void View::setColour(std::string_view name, Colour colour) const {
    Label* text = textOf(widget(name));
    (text ? *text : widget<Label>(name)).setColour(colour);
}

void View::setPicture(std::string_view name, std::string_view picture) const {
    widget<Sprite>(name).setPicture(picture);
}

void View::setIcon(std::string_view name, const Icon& icon) const {
    MakeHeadIcon(widget<Sprite>(name), icon);
}

float percentFull(Count now, Count most) {
    return most > 0 ? float(std::clamp(100. * double(now) / double(most), 0., 100.)) : 0;
}

void View::setProgress(std::string_view name, Count reached, Count goal) const {
    auto& bar = widget<LoadingBar>(name);
    bar.percent = goal > 0 ? percentFull(reached, goal) : 100;
    if (!textOf(bar)) {
        TextStyle style{.font = "number", .size = 18, .colour = kit::light, .outlineWidth = 2};
        bar.replaceChild(std::make_unique<Label>("", style), captionTag).anchor = {.5f, .5f};
    }
    textOf(bar)->setText(fmt::format("{}/{}", reached, goal));
}

void View::setNeed(std::string_view name, Count have, Count need) const {
    auto& text = widget<Label>(name);
    bool onParchment = text.style().outlineWidth == 0;
    text.setText(fmt::format("{}/{}", have, need));
    if (have < need)
        text.setColour(onParchment ? kit::wine : kit::red);
    else
        text.setColour(onParchment ? kit::pine : kit::green);
}

void View::setShown(std::string_view name, bool shown) const { widget(name).visible = shown; }

void View::setEnabled(std::string_view name, bool enabled) const {
    Node& node = widget(name);
    if (auto* button = dynamic_cast<Button*>(&node))
        button->setEnabled(enabled);
    else
        node.touchable = enabled;
}

void View::setGrey(std::string_view name, bool grey) const { SpriteSetGray(widget(name), grey); }
void View::setGrey(bool grey) const { SpriteSetGray(*root, grey); }

Node& View::onTap(std::string_view name, std::function<void()> callback, bool shrinks) const {
    return subview(name).onTap(std::move(callback), shrinks);
}

Node& View::onTap(std::function<void()> callback, bool shrinks) const {
    ::onTap(*root, std::move(callback), shrinks);
    return *root;
}
