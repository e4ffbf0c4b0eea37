// A line of text that the player types. Text that the input method is still composing is underlined.
#include "engine/textfield.h"

#include <cctype>

#include "engine/canvas.h"
#include "engine/stage.h"
#include "engine/utf8.h"

namespace engine {

namespace {

std::string joined(const std::vector<std::string_view>& signs, int from, int to) {
    std::string text;
    for (int i = from; i < to; ++i) text += signs[std::size_t(i)];
    return text;
}

} // namespace

TextField::TextField(Size area, std::string_view background) {
    if (!background.empty()) setPicture(background);
    if (area != Size{}) size = area;
    fixed = touchable = true;
}

TextField::~TextField() {
    onChange = onReturn = onDone = nullptr;
    unfocus();
}

std::unique_ptr<Node> TextField::clone() const {
    auto copy = std::make_unique<TextField>(*this);
    copy->active = false;
    copy->composing.clear();
    return copy;
}

void TextField::setText(std::string_view text) {
    words = cleaned(text);
    std::replace(words.begin(), words.end(), '\n', ' ');
    auto signs = characters(words);
    if (limit > 0 && int(signs.size()) > limit) {
        words = joined(signs, 0, limit);
        signs = characters(words);
    }
    caret = int(signs.size());
}

void TextField::focus() {
    if (active) return;
    active = true;
    blink = 0;
    wantFrames();
    Stage::current().setTypist(this, toStage().boundingBoxOf(area()));
}

void TextField::unfocus() {
    if (active) Stage::current().setTypist(nullptr);
}

void TextField::typingEnded() {
    active = false;
    composing.clear();
    wantFrames(false);
    // If the field has left the stage, its screen is closing, and the screen's callback must not be called
    // any more.
    if (onDone && onStage()) callBack(onDone, words);
}

void TextField::onSceneEvent(SceneEvent event) {
    if (event == SceneEvent::Exit) unfocus();
    Sprite::onSceneEvent(event);
}

void TextField::touched(const Touch& touch) {
    if (touch.phase == TouchPhase::Ended) {
        Vec point = fromStage(touch.point);
        caret = int(Text(shown(words), style).at({point.x - room().x + shift, 0}));
        focus();
    }
    Sprite::touched(touch);
}

void TextField::change(std::string text, int place) {
    bool same = text == words;
    words = std::move(text);
    caret = place;
    blink = 0;
    if (!same) callBack(onChange, words);
}

void TextField::typed(std::string_view typed) {
    composing.clear();
    auto old = characters(words);
    std::string text = joined(old, 0, caret);
    int count = 0, room = limit > 0 ? limit - int(old.size()) : int(typed.size());
    for (std::string_view sign : characters(typed)) {
        if (count >= room) break; // `room` is negative if the limit was lowered below the text's length
        if (sign == "\n") continue;
        bool begins = text.empty() || text.back() == ' ';
        if (capitals && begins && sign.size() == 1)
            text += char(std::toupper(static_cast<unsigned char>(sign[0])));
        else
            text += sign;
        ++count;
    }
    change(text + joined(old, caret, int(old.size())), caret + count);
}

void TextField::composes(std::string_view text, int place) {
    composing = text;
    composingCaret = std::clamp(place, 0, int(characters(composing).size()));
    blink = 0;
}

void TextField::erase(int character) {
    auto signs = characters(words);
    if (character < 0 || character >= int(signs.size())) return;
    change(joined(signs, 0, character) + joined(signs, character + 1, int(signs.size())), character);
}

void TextField::pressed(Key key) {
    if (!composing.empty()) return; // the input method handles the keys while it composes
    int end = int(characters(words).size());
    blink = 0;
    switch (key) {
        case Key::Backspace: return erase(caret - 1);
        case Key::Delete: return erase(caret);
        case Key::Left: caret = std::max(0, caret - 1); break;
        case Key::Right: caret = std::min(end, caret + 1); break;
        case Key::Home: caret = 0; break;
        case Key::End: caret = end; break;
        case Key::Tab:
            if (TextField* other = next()) other->focus();
            break;
        case Key::Enter: {
            Handle<TextField> self = this;
            callBack(onReturn, words);
            if (self && !staysFocused) unfocus();
            break;
        }
        case Key::Escape: return unfocus();
    }
}

/// The next text field with the same parent that takes touches; after the last, the first. Null if there is
/// no other.
TextField* TextField::next() const {
    const auto& all = parent()->children();
    auto place = std::ranges::find(all, this, [](auto& one) { return one.get(); }) - all.begin();
    for (std::size_t i = 1; i < all.size(); ++i) {
        auto* field = dynamic_cast<TextField*>(all[(std::size_t(place) + i) % all.size()].get());
        if (field && field->visible && field->touchable) return field;
    }
    return nullptr;
}

void TextField::frame(double seconds) { blink += seconds; }

std::string TextField::shown(std::string_view text) const {
    if (!password) return std::string(text);
    std::string dots;
    for (std::size_t i = characters(text).size(); i; --i) dots += "●";
    return dots;
}

Rect TextField::room() const {
    Rect whole = area();
    return {whole.x + margin, whole.y, std::max(0.f, whole.width - 2 * margin), whole.height};
}

const Text& TextField::lay(const std::string& text, const TextStyle& look) {
    if (text != laidWords || look != laidStyle) laid = Text(laidWords = text, laidStyle = look);
    return laid;
}

void TextField::draw(Canvas& canvas) {
    if (picture()) Sprite::draw(canvas);
    if (style.size <= 0) return; // no text to show: the field only takes taps
    Rect room = this->room();
    auto clip = canvas.clip(room);
    bool empty = words.empty() && composing.empty();
    auto signs = characters(words);
    std::string before = shown(joined(signs, 0, caret)),
                after = shown(joined(signs, caret, int(signs.size())));
    const Text& text = empty ? lay(placeholder, placeholderStyle) : lay(before + composing + after, style);
    auto at = [&](int character) { return empty ? 0 : text.caret(std::size_t(character)).x; };
    float pen = at(caret + (composing.empty() ? 0 : composingCaret));
    // Keeps the caret visible.
    shift = active ? std::clamp(shift, std::max(0.f, pen - room.width + 2), std::max(0.f, pen)) : 0;
    text.draw(canvas, {room.x - shift, room.middle().y - text.size().height / 2});
    float low = room.middle().y - style.size * .55f;
    if (!composing.empty()) {
        float from = at(caret), to = at(caret + int(characters(composing).size()));
        canvas.fill({room.x - shift + from, low, to - from, 1.5f}, style.colour);
    }
    if (active && std::fmod(blink, 1.0) < .55)
        canvas.fill({room.x - shift + pen, low, 2, style.size * 1.1f}, style.colour);
}

} // namespace engine
