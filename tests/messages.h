// For tests of messages without a connection: keeps the packets that the client sends, and records what the
// player would see.
#pragma once

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "game/Base/life.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/PacketManage.h"
#include "game/Network/packet.h"
#include "game/serverDB/cache.h"

/// Records what the player would see.
struct Notes : Prompts {
    void tip(TipId tip, std::vector<std::string> arguments, std::function<void(bool)> answered) override {
        said = std::to_string(tip.value);
        for (const std::string& argument : arguments) said += " " + argument;
        answer = std::move(answered);
    }
    void toast(const std::string& text) override { said = text; }
    void waiting(bool shown) override { overlay = shown; }
    std::string said;                 ///< a tip's number and arguments, or a toast
    std::function<void(bool)> answer; ///< presses a button of the last tip
    bool overlay = false;
};

struct Messages : testing::Test {
    Messages() { packets.token = "t0k3n", packets.player = PlayerId(7); }
    ~Messages() { resetCaches(); }

    void reply(int id, std::string_view body) { packets.Excute(TYPE_MS_C, id, body); }

    Notes notes;
    std::vector<NetPacket> sent;
    PacketManage packets{notes, [this](NetPacket packet) { sent.push_back(std::move(packet)); }};
    Life life;
    int called = 0;
};
