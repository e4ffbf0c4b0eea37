// What screens do with widgets beyond what layouts say: captions that change, cells to tap, numbers to
// choose.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/label.h"
#include "engine/scroll.h"
#include "engine/widget.h"
#include "game/Base/ids.h"

/// Changes the caption that a layout has given a button, tab or picture (text=…), or makes one. It stays
/// inside.
void setCaption(engine::Node& widget, std::string_view text);
/// An outlined text as it stands on buttons, pictures and over fights: by its middle, of 25 units at least.
std::unique_ptr<engine::Label> createStrokeLabel(std::string_view text, float size, engine::Vec place = {},
                                                 engine::Colour colour = engine::white,
                                                 engine::Colour outline = engine::black);

/// Marks what a VIP level opens.
void AddVIPImage(engine::Node& widget, int level, engine::Vec place);

/// Makes a text smaller when it would be wider than its room.
void fit(engine::Label& text, float room);

/// How much larger than it was painted scenery has to be to fill the screen: more than 1 on very high and on
/// very wide ones.
float sceneryScale();
/// Lets scenery fill every screen: it grows around the middle.
void fillScreen(engine::Node& scenery);

/// Calls back when a node is released on itself, with the click that all buttons make. A Button shrinks while
/// it is pressed; so does anything else if it `shrinks`: cells, icons, heads.
void onTap(engine::Node& node, std::function<void()> callback, bool shrinks = true);
/// The shrinking alone, as a touch handler for a node that reports its taps by itself.
std::function<void(const engine::Touch&)> shrinking(engine::Node& node);

/// A number that the player chooses: buttons step it, but never out of its range.
///
///     Stepper many{widget<Label>("Label_number"), 1, most, [this](Count count) { showPrice(count); }};
///     many.step(widget("Button_add_ten"), 10);
class Stepper {
public:
    /// Begins with the least, and calls back at once.
    Stepper(engine::Label& shown, Count least, Count most, std::function<void(Count count)> changed = {});
    Stepper(const Stepper&) = delete;

    /// This button adds so many, or takes them away.
    void step(engine::Node& button, Count by);
    Count count() const { return current; }
    void choose(Count count);

private:
    engine::Label& shown;
    Count least, most, current = -1;
    std::function<void(Count)> changed;
};
