// For tests that run the client and the built-in server in one process, connected by a real socket, and
// advance the time themselves: the played game (game.h) and the session without UI (online.h).
#pragma once

#include "engine/clock.h"
#include "engine/scheduler.h"
#include "game/Network/transport.h"
#include "game/Session/CommonData.h"
#include "server/server.h"

/// The time at which tests begin: Monday 2024-01-01, 09:00 in China.
inline const engine::Clock firstMorning{1704070800, 8 * 3600};

/// The settings of a client that plays on this server.
Settings settingsFor(const Server& server, int sdk);

/// Delivers all messages between client and server, and finishes their saves. No game time passes.
void settle(Server& server, Transport& transport);

/// Advances a clock by the time that has passed in a scheduler since the last call. Tests may set the clock
/// in between. Fractions of a second are not lost.
class Clockwork {
public:
    void follow(engine::Clock& clock, const engine::Scheduler& scheduler);

private:
    std::int64_t counted = 0;
};
