// The channel of those who play on this machine: it knows its one player, and his payments always go through,
// as long as the server is here too.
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
