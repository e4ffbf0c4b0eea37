// The client with its window: a session, its messages to the player, and the scenes that it opens. Only one
// can exist at a time.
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
    /// What the client needs from the program that creates it.
    struct World {
        Transport& transport;
        ChannelSdk& sdk;
        engine::Dice& dice;
        std::filesystem::path files; ///< folder for this player's data; empty: nothing is saved
        std::string keyring;         ///< name of the password in the keyring; empty: it is not stored
    };
    Client(engine::Stage& stage, World world, Settings settings);
    ~Client();
    Client(const Client&) = delete;

    /// Opens the first scene, which looks for updates, or the developer's menu if `TestEngine` is set.
    void start();

private:
    void showLogin(bool forcedOut) override;
    void showLordCreation() override;
    void showCity() override;
    void showLoading(const std::string& versions, bool update) override;
    void quit() override;

    // Each member is declared after those that it uses, so that it is destroyed before them.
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
