// The client with its window: a session on a stage, what it says to the player, and the scenes through which
// it leads him. There is one at a time.
//
//     Stage stage({…});
//     Client client(stage, {*sockets, channel, dice, folder}, settings);
//     client.start();
//     return stage.play();
#pragma once

#include <filesystem>
#include <memory>

#include "engine/stage.h"
#include "game/Audio/AudioUtil.h"
#include "game/Common/tips.h"
#include "game/Main/CountryWar/host.h"
#include "game/Main/NoticeBoard/notices.h"
#include "game/Session/session.h"

namespace chat {
class Conversation;
}

class Client : private Scenes {
public:
    /// What lies outside.
    struct World {
        Transport& transport;
        ChannelSdk& sdk;
        engine::Dice& dice;
        std::filesystem::path files; ///< the folder for what is kept of this player; without one nothing is
        std::string keyring;         ///< the name of his password there; without one it is not stored
    };
    Client(engine::Stage& stage, World world, Settings settings);
    ~Client();
    Client(const Client&) = delete;

    /// The first scene. It looks for updates and goes on from there.
    void start();

private:
    void login(bool forcedOut) override;
    void lordCreation() override;
    void city() override;
    void loading(const std::string& versions, bool update) override;
    void quit() override;

    // What others stand on is made first and goes last.
    engine::Stage& stage;
    engine::Store store;
    engine::Secret password;
    Tips tips;

public:
    AudioUtil audio;
    Session session;

private:
    war::Host warMap;
    notices::Board noticeBoard;
    std::unique_ptr<chat::Conversation> conversation;
    Life life;
};
