// What every feature needs from the running client: the server's time, random numbers, and the values stored
// on the device. Rules that also run on the server take these values as arguments instead of calling the
// functions below.
#pragma once

#include <functional>

#include "engine/clock.h"
#include "game/Base/ids.h"
#include "game/Base/prompts.h"

namespace engine {
class Store;
}

/// The server's time, in seconds since 1970-01-01 00:00 UTC.
Count GetCurTime();
/// The date and time in the player's time zone, now or at a given server time.
engine::Date GetCurDate();
engine::Date GetDate(Count time);

engine::Dice& clientDice();
engine::Store& clientStore();

/// The functions above work only while an instance of this class exists. The session owns it.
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
