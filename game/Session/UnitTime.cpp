// Each heartbeat sets the game's clock to the server's time. In between, the clock advances by itself, one
// second at a time.
#include "game/Session/UnitTime.h"

#include "game/Base/times.h"
#include "game/Network/packet/login.h"
#include "game/Session/CommonData.h"

void UnitTime::LoginMSOver() {
    sendHeartbeat();
    tick = scheduler.every(1, [this] {
        if (!known) return;
        ++now;
        if (++dayClock % CommonData::g_HeartTime == 0) sendHeartbeat();
    });
}

void UnitTime::wake() {
    if (tick.running()) sendHeartbeat();
}

void UnitTime::sendHeartbeat() {
    Packet_Heart.askQuietly(life, {}, [this](Count time) {
        known = true;
        now = time;
        dayClock = time % aDay + 8 * anHour;
    });
}
