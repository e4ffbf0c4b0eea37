// The channel (game/Session/sdk.h) for a single player on this machine. His payments always succeed on the
// built-in server, and do nothing on others.
#pragma once

#include "engine/scheduler.h"
#include "game/Session/sdk.h"
#include "server/server.h"

class LocalChannel : public ChannelSdk {
public:
    LocalChannel(engine::Scheduler& scheduler, Server* server) : scheduler(scheduler), server(server) {}

    void SdkLogin(std::function<void(std::string user, std::string channel)> then) override {
        std::string user = server ? server->ticket() : "";
        answer = scheduler.after(0, [=] { then(user, "0"); });
    }
    void SdkPay(const Payment& payment) override {
        if (server) server->paid(payment);
    }

private:
    engine::Scheduler& scheduler;
    Server* server;
    engine::Timer answer;
};
