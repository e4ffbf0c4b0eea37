// A line of text that the player types, with the keyboard or an input method for Chinese.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/sprite.h"
#include "engine/text.h"

namespace engine {

enum class Key { Backspace, Delete, Left, Right, Home, End, Enter, Escape };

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

class TextField : public Sprite, public Typist {
public:
    explicit TextField(Size size = {}, std::string_view background = {});
    ~TextField() override;

    const std::string& text() const { return words; }
    void setText(std::string_view text);

    TextStyle style;
    std::string placeholder;
    TextStyle placeholderStyle;
    int limit = 0;         ///< most characters; 0: any number
    bool password = false; ///< shows dots
    bool capitals = false; ///< at the start of words
    std::function<void(const std::string&)> onChange;
    std::function<void(const std::string&)> onDone; ///< Enter was pressed or another place touched

    /// Begins and ends typing here, as a touch does.
    void open();
    void close();
    bool typing() const;

    void touched(const Touch& touch) override;
    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override;

    void typed(std::string_view text) override;
    void composes(std::string_view text, int caret) override;
    void pressed(Key key) override;
    void left() override;

private:
    std::string words, composing;
    int caret = 0, composingCaret = 0;
};

} // namespace engine
