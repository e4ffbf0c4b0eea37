// Game time makes the seconds even, but stands still while the device sleeps; the device's clock goes on
// then, but knows whole seconds only. Whichever is further ahead holds.
#include "game/Common/countdown.h"

#include <algorithm>

#include "engine/stage.h"

using namespace engine;

void Countdown::start(Count seconds, std::function<void(Count)> tick, std::function<void()> over) {
    measureFrom(std::max<Count>(0, seconds));
    timer = Stage::current().scheduler.every(1, [this, tick, over = std::move(over)] {
        Count rest = left();
        if (rest < length - played()) measureFrom(rest); // it has slept
        if (rest == 0) stop();
        callBack(tick, rest);
        if (rest == 0) callBack(over);
    });
    callBack(tick, length);
}

void Countdown::measureFrom(Count seconds) {
    length = seconds;
    begun = Stage::current().scheduler.now();
    begunOnClock = Stage::current().clock.now();
}

void Countdown::stop() { timer.cancel(); }

Count Countdown::left() const {
    if (!running()) return 0;
    Count onClock = Stage::current().clock.now() - begunOnClock - 1;
    return std::max<Count>(0, length - std::max(played(), onClock));
}

Count Countdown::played() const { return Count(Stage::current().scheduler.now() - begun + tolerance); }
