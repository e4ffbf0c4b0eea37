// Buttons, check boxes, bars, sliders and what lies behind a whole screen. Pictures, panels and captions need
// no class of their own: any node can be touched (node.h), a panel is a node that may clip, an image is a
// Sprite.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/sprite.h"

namespace engine {

/// Shrinks a little and shows another picture while it is pressed, and reports a release on itself.
class Button : public Sprite {
public:
    explicit Button(std::string_view normal = {}, std::string_view pressed = {},
                    std::string_view disabled = {});

    std::function<void()> onTap;
    /// A disabled button looks so and reports nothing.
    void setEnabled(bool enabled);
    bool enabled() const { return able; }
    /// Without a picture of its own, a disabled button is grey.
    void setPictures(std::string_view normal, std::string_view pressed = {}, std::string_view disabled = {});

    float pressedScale = .9f; ///< times its own scale

    void touched(const Touch& touch) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Button>(*this); }

private:
    void press(bool pressed);
    void dress();

    Picture normal, pressed, barred;
    Vec rest; ///< its scale when it is not pressed
    bool able = true, down = false;
};

/// A tap toggles it first, then reports. What the code sets is not reported.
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

/// Shows a part of its picture: 0 to 100 percent, fractions too.
class LoadingBar : public Sprite {
public:
    explicit LoadingBar(std::string_view picture = {}, float percent = 100);

    float percent = 100;
    bool fromRight = false;
    /// Runs from the present fill to another, then calls back.
    void fillTo(float percent, double seconds, std::function<void()> done = {});

    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<LoadingBar>(*this); }
};

/// A bar with a thumb that the finger moves.
class Slider : public Sprite {
public:
    explicit Slider(std::string_view trough = {}, std::string_view bar = {}, std::string_view thumb = {});

    std::function<void(float percent)> onChange; ///< by the finger only
    void setPercent(float percent);
    float percent() const { return part; }
    void setPictures(std::string_view bar, std::string_view thumb);

    void touched(const Touch& touch) override;
    bool follows(const Touch& touch) override;
    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Slider>(*this); }

private:
    Picture bar, thumb;
    float part = 0;
};

/// Covers all that is visible, on wide phones too, wherever it hangs. With a height of its own it covers the
/// whole width only.
class Backdrop : public Sprite {
public:
    explicit Backdrop(std::string_view picture = {});

    Colour fill{0, 0, 0, 0}; ///< behind the picture
    float beyond = 0;        ///< so much further than the screen's edges, to hide those of the picture

    Rect area() const override;
    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Backdrop>(*this); }
};

} // namespace engine
