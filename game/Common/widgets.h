// Helpers for widgets: captions that change, reactions to taps, numbers to choose.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/label.h"
#include "engine/scroll.h"
#include "engine/widget.h"
#include "game/Base/ids.h"

/// Changes the caption that a button, tab or picture has in the layout (text=…), or adds one. It is scaled
/// down if it is too wide. The widget may now do something else, so further taps do nothing until the player
/// pauses.
void setCaption(engine::Node& widget, std::string_view text);
/// Creates an outlined text, as on buttons and pictures. `place` is its middle. Sizes below 25 are raised
/// to 25.
std::unique_ptr<engine::Label> createStrokeLabel(std::string_view text, float size, engine::Vec place = {},
                                                 engine::Colour colour = engine::white,
                                                 engine::Colour outline = engine::black);

/// Adds a badge such as "VIP3" to a widget that this VIP level unlocks.
void AddVIPImage(engine::Node& widget, int level, engine::Vec place);

/// Scales a text down if it is wider than `room`.
void fit(engine::Label& text, float room);

/// The scale at which scenery fills the window: more than 1 if the window is taller than the design area, or
/// very wide.
float sceneryScale();
/// Scales scenery around the middle so that it always fills the window.
void fillScreen(engine::Node& scenery);

/// Calls back when a node is tapped, and plays the click sound. While it is pressed, a Button always shrinks;
/// any other node does if `shrinks` is set.
void onTap(engine::Node& node, std::function<void()> callback, bool shrinks = true);

/// A number that the player changes with buttons, within a range.
///
///     Stepper many{widget<Label>("Label_number"), 1, most, [this](Count count) { showPrice(count); }};
///     many.step(widget("Button_add_ten"), 10);
class Stepper {
public:
    /// Starts with `least`, and calls `changed` at once.
    Stepper(engine::Label& shown, Count least, Count most, std::function<void(Count count)> changed = {});
    Stepper(const Stepper&) = delete;

    /// Lets a button add `by`, which may be negative.
    void step(engine::Node& button, Count by);
    Count count() const { return current; }
    void choose(Count count);

private:
    engine::Label& shown;
    Count least, most, current = -1;
    std::function<void(Count)> changed;
};
