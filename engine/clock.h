// The device's clock and calendar, and chance: all that makes two runs differ. Whoever needs them is given
// them, so that a test can set the day and throw the dice.
#pragma once

#include <cstdint>
#include <random>

namespace engine {

struct Date {
    int year = 1970, month = 1, day = 1;
    int weekday = 4; ///< 1 Monday to 7 Sunday
    int hour = 0, minute = 0, second = 0;
};

class Clock {
public:
    /// The device's own time and time zone.
    Clock();
    /// A clock that stands at a moment until it is set again, `zone` seconds east of Greenwich.
    Clock(std::int64_t seconds, int zone);

    /// Seconds since 1970-01-01 00:00 UTC.
    std::int64_t now() const;
    /// The calendar here, now or at a moment.
    Date date() const { return date(now()); }
    Date date(std::int64_t seconds) const;

    /// Moves a clock that stands.
    void set(std::int64_t seconds) { fixed = seconds; }

    static int daysOfMonth(int year, int month);

private:
    bool stands = false;
    std::int64_t fixed = 0;
    int zone = 0;
};

/// A source of chance.
class Dice {
public:
    Dice() : engine(std::random_device{}()) {}
    explicit Dice(std::uint32_t seed) : engine(seed) {}

    /// A whole number from `low` to `high`, both included.
    std::int64_t roll(std::int64_t low, std::int64_t high) {
        return low >= high ? low : std::uniform_int_distribution<std::int64_t>(low, high)(engine);
    }

private:
    std::mt19937 engine;
};

} // namespace engine
