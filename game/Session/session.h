// The session: the connections, login, clock, settings and updates that screens and rules share. It needs no
// window. Only one session exists at a time.
#pragma once

#include <filesystem>

#include "engine/clock.h"
#include "engine/scheduler.h"
#include "engine/secret.h"
#include "engine/store.h"
#include "game/Base/services.h"
#include "game/Network/PacketManage.h"
#include "game/Network/transport.h"
#include "game/Session/CommonData.h"
#include "game/Session/LoginLogic.h"
#include "game/Session/UnitTime.h"
#include "game/Session/network.h"
#include "game/Session/scenes.h"
#include "game/Session/sdk.h"
#include "game/Session/updates.h"

/// What a session uses but does not own.
struct SessionDependencies {
    engine::Scheduler& scheduler;
    engine::Clock& clock;
    engine::Dice& dice;
    engine::Store& store;
    engine::Secret& password;
    Transport& transport;
    Prompts& prompts;
    Scenes& scenes;
    ChannelSdk& sdk;
    std::filesystem::path files; ///< the folder for the client's own files, such as updates
};

class Session : public SessionDependencies {
public:
    Session(SessionDependencies dependencies, Settings settings);
    ~Session();
    Session(const Session&) = delete;
    static Session& current();

    CommonData data;
    PacketManage packets;
    Network network;
    UnitTime time;
    Services services;
    LoginLogic login;
    Updates updates;

private:
    engine::Timer pump;
    engine::Subscription offline;
};
