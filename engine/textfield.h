// A line of text that the player types, with the keyboard or an input method for Chinese.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/sprite.h"
#include "engine/text.h"

namespace engine {

enum class Key { Backspace, Delete, Left, Right, Home, End, Tab, Enter, Escape };

/// Receives what is typed. The stage has one typist at a time: Stage::setTypist().
class Typist {
public:
    virtual ~Typist() = default;
    virtual void typed(std::string_view text) = 0;
    /// Called while the input method is composing `text`. `caret`: index of the character that follows the
    /// caret.
    virtual void composes(std::string_view text, int caret) = 0;
    virtual void pressed(Key key) = 0;
    /// Called when typing ends or moves to another typist.
    virtual void typingEnded() = 0;
};

/// A line of text with its own background. Typing begins with a tap or focus(). It ends with the return or
/// escape key, a touch elsewhere, unfocus(), or when the field leaves the stage. Tab moves on to the next
/// field with the same parent.
class TextField : public Sprite, public Typist {
public:
    explicit TextField(Size size = {}, std::string_view background = {});
    ~TextField() override;

    const std::string& text() const { return words; }
    void setText(std::string_view text); ///< does not call onChange

    TextStyle style{.size = 23, .colour = {49, 31, 21}};
    std::string placeholder;
    TextStyle placeholderStyle{.size = 23, .colour = {154, 123, 82}};
    float margin = 18;         ///< space to the left and right of the text
    int limit = 0;             ///< maximum number of characters; 0: no limit
    bool password = false;     ///< shows dots instead of the text
    bool capitals = false;     ///< capitalises the words that are typed
    bool staysFocused = false; ///< typing continues after the return key
    std::function<void(const std::string& text)> onChange;
    /// Called when the return key ("done" or "send") is pressed.
    std::function<void(const std::string& text)> onReturn;
    /// Called when typing ends, except when the field leaves the stage.
    std::function<void(const std::string& text)> onDone;

    void focus();
    void unfocus();
    bool typing() const { return active; }

    void touched(const Touch& touch) override;
    void draw(Canvas& canvas) override;
    void onSceneEvent(SceneEvent event) override;
    std::unique_ptr<Node> clone() const override;

    void typed(std::string_view text) override;
    void composes(std::string_view text, int caret) override;
    void pressed(Key key) override;
    void typingEnded() override;

protected:
    void frame(double seconds) override;

private:
    TextField* next() const;
    void erase(int character);
    void change(std::string text, int caret);
    std::string shown(std::string_view text) const;
    Rect room() const;
    const Text& lay(const std::string& text, const TextStyle& style);

    std::string words, composing;
    int caret = 0, composingCaret = 0; ///< character indices
    bool active = false;
    double blink = 0;
    float shift = 0; ///< how far a text that is longer than the field is scrolled
    // The text as last drawn. Kept because its texture must exist until the frame is finished.
    Text laid;
    std::string laidWords;
    TextStyle laidStyle;
};

} // namespace engine
