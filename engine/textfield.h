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

/// Who gets what is typed. The stage knows one at a time: Stage::type().
class Typist {
public:
    virtual ~Typist() = default;
    virtual void typed(std::string_view text) = 0;
    /// What the input method composes, not yet typed; the caret stands before its `caret`th character.
    virtual void composes(std::string_view text, int caret) = 0;
    virtual void pressed(Key key) = 0;
    /// Somebody else types now, or nobody.
    virtual void left() = 0;
};

/// One line with its own background. Typing begins with a tap or open(), and ends with the return key, a
/// touch elsewhere, close(), or when the field leaves the stage. Tab leads on to the next field beside it.
class TextField : public Sprite, public Typist {
public:
    explicit TextField(Size size = {}, std::string_view background = {});
    ~TextField() override;

    const std::string& text() const { return words; }
    void setText(std::string_view text); ///< reported to nobody

    TextStyle style{.size = 23, .colour = {49, 31, 21}};
    std::string placeholder;
    TextStyle placeholderStyle{.size = 23, .colour = {154, 123, 82}};
    float margin = 18;      ///< from the background's edges
    int limit = 0;          ///< most characters; 0: any number
    bool password = false;  ///< shows dots
    bool capitals = false;  ///< at the start of words
    bool staysOpen = false; ///< after the return key, for the next line
    std::function<void(const std::string& text)> onChange;
    std::function<void(const std::string& text)> onReturn; ///< the key for "done" or "send"
    std::function<void(const std::string& text)> onDone;   ///< typing has ended, however

    void open();
    void close();
    bool typing() const { return active; }

    void touched(const Touch& touch) override;
    void draw(Canvas& canvas) override;
    void happened(SceneEvent event) override;
    std::unique_ptr<Node> clone() const override;

    void typed(std::string_view text) override;
    void composes(std::string_view text, int caret) override;
    void pressed(Key key) override;
    void left() override;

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
    int caret = 0, composingCaret = 0; ///< in characters
    bool active = false;
    double blink = 0;
    float shift = 0; ///< of a text that is longer than the field
    // As it was drawn last. It is kept, because signs have to lie on the device until the frame is out.
    Text laid;
    std::string laidWords;
    TextStyle laidStyle;
};

} // namespace engine
