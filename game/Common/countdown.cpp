// Game time is precise, but stops while the device sleeps. The device's clock runs on, but only counts whole
// seconds. Whichever is further ahead is used.
#include "game/Common/countdown.h"

#include <algorithm>

#include "engine/stage.h"

using namespace engine;

void Countdown::start(Count seconds, std::function<void(Count)> tick, std::function<void()> over) {
    measureFrom(std::max<Count>(0, seconds));
    timer = Stage::current().scheduler.every(1, [this, tick, over = std::move(over)] {
        Count rest = left();
        if (rest < length - elapsed()) measureFrom(rest); // the device was asleep
        if (rest == 0) stop();
        callBack(tick, rest);
        if (rest == 0) callBack(over);
    });
    callBack(tick, length);
}

void Countdown::measureFrom(Count seconds) {
    length = seconds;
    startedAt = Stage::current().scheduler.now();
    clockAtStart = Stage::current().clock.now();
}

void Countdown::stop() { timer.cancel(); }

Count Countdown::left() const {
    if (!running()) return 0;
    Count onClock = Stage::current().clock.now() - clockAtStart - 1;
    return std::max<Count>(0, length - std::max(elapsed(), onClock));
}

Count Countdown::elapsed() const { return Count(Stage::current().scheduler.now() - startedAt + tolerance); }
