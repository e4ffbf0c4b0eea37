// What every feature uses of the running client: the server's time, chance, and the values kept on the
// device. Rules that the server shares are handed these as arguments; they never ask here.
#pragma once

#include <functional>

#include "engine/clock.h"
#include "game/Base/ids.h"
#include "game/Base/prompts.h"

namespace engine {
class Store;
}

/// Seconds since 1970-01-01 00:00 UTC, as the server counts them.
Count GetCurTime();
/// The calendar here, now or at a moment of the server's time.
engine::Date GetCurDate();
engine::Date GetDate(Count time);

engine::Dice& clientDice();
engine::Store& clientStore();

/// What stands behind all this, for as long as it lives. The session has the only one.
class Services {
public:
    Services(Prompts& prompts, engine::Dice& dice, engine::Store& store, const engine::Clock& calendar,
             std::function<Count()> time);
    ~Services();
    Services(const Services&) = delete;
    static Services& current();

    Prompts& prompts;
    engine::Dice& dice;
    engine::Store& store;
    const engine::Clock& calendar;
    const std::function<Count()> time;
};
