// A socket cannot tell that nothing more will arrive, so the connection counts as settled when both ends were
// idle three times in a row.
#include "tests/loopback.h"

#include <utility>

#include "engine/store.h"

Settings settingsFor(const Server& server, int sdk) {
    Settings settings;
    settings.g_GSIP = "127.0.0.1";
    settings.g_GSPort = server.port();
    settings.g_SDK_Version = sdk;
    return settings;
}

void settle(Server& server, Transport& transport) {
    for (int still = 0; still < 3; ++still) {
        bool answered = server.pump(), heard = transport.UpNetWork();
        bool delivered = server.allDelivered(), sent = transport.allDelivered();
        if (answered || heard || !delivered || !sent) still = -1;
    }
    engine::finishSaves();
}

void Clockwork::follow(engine::Clock& clock, const engine::Scheduler& scheduler) {
    constexpr double rounding = 1e-3; // the sum of sixty frames is slightly less than a second
    auto whole = std::int64_t(scheduler.now() + rounding);
    clock.set(clock.now() + whole - std::exchange(counted, whole));
}
