// Connects the parts of a session, and polls the network ten times a second.
#include "game/Session/session.h"

#include <cassert>

static Session* only = nullptr;

Session::Session(SessionDependencies dependencies, Settings settings)
    : SessionDependencies(dependencies),
      data{std::move(settings)},
      packets(prompts, [this](NetPacket packet) { network.NetWorkEvent(std::move(packet)); }),
      network(*this),
      time(scheduler, clock),
      services(prompts, dice, store, clock, [this] { return time.GetCurTime(); }),
      login(*this),
      updates(*this) {
    assert(!only);
    only = this;
    pump = scheduler.every(data.g_nNetUpdataTime, [this] { transport.UpNetWork(); });
    offline = forcedOffline.listen([this] { network.OnNetConnect(true); });
}

Session::~Session() {
    transport.DestroyNetWork();
    only = nullptr;
}

Session& Session::current() {
    assert(only);
    return *only;
}
