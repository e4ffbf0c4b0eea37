// Time, calendar and random numbers. They are passed to the code that needs them, so that tests can choose
// the date and the random seed.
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
    /// A clock that shows the device's own time and time zone.
    Clock();
    /// A stopped clock, `zone` seconds east of UTC. Only set() changes its time.
    Clock(std::int64_t seconds, int zone);
    /// A stopped clock in the device's time zone.
    explicit Clock(std::int64_t seconds);

    /// Seconds since 1970-01-01 00:00 UTC.
    std::int64_t now() const;
    /// The local date and time, now or at `seconds`.
    Date date() const { return date(now()); }
    Date date(std::int64_t seconds) const;

    /// Sets the time of a stopped clock.
    void set(std::int64_t seconds) { fixed = seconds; }

    static int daysOfMonth(int year, int month);

private:
    bool stopped = false, local = true;
    std::int64_t fixed = 0;
    int zone = 0;
};

/// A random number generator.
class Dice {
public:
    Dice() : engine(std::random_device{}()) {}
    explicit Dice(std::uint32_t seed) : engine(seed) {}

    /// A random integer from `low` to `high`, both included.
    std::int64_t roll(std::int64_t low, std::int64_t high) {
        return low >= high ? low : std::uniform_int_distribution<std::int64_t>(low, high)(engine);
    }

private:
    std::mt19937 engine;
};

} // namespace engine
