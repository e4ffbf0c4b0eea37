// Buttons, check boxes, bars, sliders and full-screen backgrounds. Images, panels and captions need no class
// of their own: an image is a Sprite, a panel is a Node, a caption is a Label, and any node can be touched
// (node.h).
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/sprite.h"

namespace engine {

/// While pressed, the button shrinks a little and shows another picture. Calls onTap when the finger is
/// lifted on the button.
class Button : public Sprite {
public:
    explicit Button(std::string_view normal = {}, std::string_view pressed = {},
                    std::string_view disabled = {});

    std::function<void()> onTap;
    /// A disabled button looks disabled and ignores taps.
    void setEnabled(bool enabled);
    bool enabled() const { return able; }
    /// Without a `disabled` picture, a disabled button shows its normal one in grey.
    void setPictures(std::string_view normal, std::string_view pressed = {}, std::string_view disabled = {});

    void touched(const Touch& touch) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Button>(*this); }

private:
    void updatePicture();

    Picture normal, pressed, disabled;
    bool able = true;
};

/// A tap toggles the check box, then calls onChange. setSelected() does not call onChange.
class CheckBox : public Sprite {
public:
    explicit CheckBox(std::string_view off = {}, std::string_view on = {});

    std::function<void(bool selected)> onChange;
    void setSelected(bool selected);
    bool selected() const { return on; }
    void setPictures(std::string_view off, std::string_view on);

    void touched(const Touch& touch) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<CheckBox>(*this); }

private:
    Picture empty, ticked;
    bool on = false;
};

/// A progress bar: shows `percent` (0 to 100) of its picture.
class LoadingBar : public Sprite {
public:
    explicit LoadingBar(std::string_view picture = {}, float percent = 100);

    float percent = 100;
    bool fromRight = false;
    /// Moves the bar smoothly to another percentage, then calls `done`.
    void fillTo(float percent, double seconds, std::function<void()> done = {});

    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<LoadingBar>(*this); }
};

/// A bar with a thumb that the finger moves.
class Slider : public Sprite {
public:
    explicit Slider(std::string_view trough = {}, std::string_view bar = {}, std::string_view thumb = {});

    std::function<void(float percent)> onChange; ///< called only when the finger moves the thumb
    void setPercent(float percent);
    float percent() const { return part; }
    void setPictures(std::string_view bar, std::string_view thumb);

    void touched(const Touch& touch) override;
    bool takesOver(const Touch& touch) override;
    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Slider>(*this); }

private:
    Picture bar, thumb;
    float part = 0;
};

/// A background that covers the whole screen, also on wide phones, wherever its parent is. If its height is
/// set, it keeps this height and covers only the screen's width.
class Backdrop : public Sprite {
public:
    explicit Backdrop(std::string_view picture = {});

    Colour fill{0, 0, 0, 0}; ///< drawn behind the picture
    float beyond = 0;        ///< units by which it extends beyond the screen, to hide the picture's edges

    Rect area() const override;
    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Backdrop>(*this); }
};

} // namespace engine
