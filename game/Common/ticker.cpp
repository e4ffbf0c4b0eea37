// Long texts move faster, so that each pass takes only 7 to 14 seconds, however long the text is.
#include "game/Common/ticker.h"

#include <algorithm>

using namespace engine;

void ShowScrollowLayer(Label& label, std::string_view text) {
    constexpr double secondsToPass = 7;
    label.setText(text);
    label.stopActions();
    float room = label.parent()->size.width, width = label.size.width, y = label.position.y;
    double seconds = secondsToPass * (room + width) / std::max(room, width);
    label.position.x = room;
    label.run(forever(sequence(moveTo(seconds, {-width, y}), moveTo(0, {room, y}))));
}
