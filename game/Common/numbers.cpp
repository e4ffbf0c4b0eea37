// Battles and other screens that show fighters use the same animation for numbers.
#include "game/Common/numbers.h"

#include <string>

using namespace engine;

std::unique_ptr<Label> risingNumber(std::string_view text, std::string_view font, Vec place) {
    auto number = std::make_unique<Label>(text, TextStyle{.font = std::string(font)});
    number->anchor = {.5f, .5f};
    number->position = place;
    number->run(moveBy(.8, {0, 100}));
    number->run(sequence(wait(.1), scaleTo(.1, 2), scaleTo(.2, 1), fadeOut(.5), removeSelf()));
    return number;
}
