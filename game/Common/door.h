// The way to open a feature's screen: check whether it is unlocked (`gate`), request the data, show the
// screen. Each feature declares its doors in its `doors.h`, as plain functions with typed arguments. In
// `doors.cpp` these call openDoor():
//
//     bool ShowRankList(RANKING_LIST_TYPE list) {
//         return openDoor({.tag = layerRankListTag,
//                          .request = asks(Packet_GetRankData, list),
//                          .make = makes<RankListLayer>(list)});
//     }
#pragma once

#include <functional>
#include <memory>

#include "game/Common/StackScene.h"

struct Door {
    using Make = std::function<std::unique_ptr<Screen>()>;

    int tag = 0; ///< used to find the open screen (layers.h); 0 if no code has to find it
    /// Returns whether the lord may open the screen. If not, the gate also tells him why. Null: he always
    /// may.
    std::function<bool()> gate = {};
    /// Requests the data that the screen shows, and calls `arrived` when the reply is there.
    std::function<void(Life& life, std::function<void()> arrived)> request = {};
    /// Creates the screen, or returns nullptr if there is none to show.
    Make make = {};
    bool pushed = true; ///< whether it covers the open screen; if not, both stay visible
};

/// Returns false if the lord may not open the screen (see `gate`), or if it is already open and not covered.
bool openDoor(Door door);

/// Returns a `request` for a door. It sends `message` with these arguments.
template <class Message, class... Arguments>
auto asks(Message& message, Arguments... arguments) {
    return [&message, arguments...](Life& life, std::function<void()> arrived) {
        message.ask(life, {arguments...}, [arrived](auto...) { arrived(); });
    };
}

/// Returns a `make` for a door. It creates the screen T with these arguments.
template <std::derived_from<Screen> T, class... Arguments>
Door::Make makes(Arguments... arguments) {
    return [arguments...] { return std::make_unique<T>(arguments...); };
}
