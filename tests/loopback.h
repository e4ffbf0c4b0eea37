// Client and local server in one process, on a real socket, with time by hand. The played game (game.h) and
// the session without a window (online.h) both stand on this.
#pragma once

#include "engine/clock.h"
#include "engine/scheduler.h"
#include "game/Network/transport.h"
#include "game/Session/CommonData.h"
#include "server/server.h"

/// Where the clock stands when a test begins: Monday 2024-01-01, 09:00 in China.
inline const engine::Clock firstMorning{1704070800, 8 * 3600};

class Session;

/// What a client is told that plays on this server.
Settings settingsFor(const Server& server, int sdk);

/// Until nothing is on its way between client and server. No time passes.
void settle(Server& server, Transport& transport);
/// Until a download is over, which takes real time but no time of the game.
void download(Server& server, Transport& transport, Session& session);

/// Moves a clock on with a scheduler, from wherever a test has set it. No fraction of a second gets lost.
class Clockwork {
public:
    void follow(engine::Clock& clock, const engine::Scheduler& scheduler);

private:
    std::int64_t counted = 0;
};
