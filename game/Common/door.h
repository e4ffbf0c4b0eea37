// The one way into a feature: gate, request, screen. Each feature declares its doors in its `doors.h`, as
// plain functions with typed arguments, and describes them to openDoor() in its `doors.cpp`:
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

    int tag = 0; ///< by which others find the screen while it is open (layers.h); 0: nobody looks for it
    /// Whether the lord may go there; if not, it tells him why. Without one he always may.
    std::function<bool()> gate = {};
    /// Asks the server for what the screen shows, and says when it is there.
    std::function<void(Life& life, std::function<void()> arrived)> request = {};
    /// Makes the screen; nothing when it has shown itself in a way of its own.
    Make make = {};
    bool pushed = true; ///< the screen covers the one that is open; otherwise it lies over it
};

/// False when the gate refuses, or the screen is in front already.
bool openDoor(Door door);

/// A door's request: this message with these values.
template <class Message, class... Asked>
auto asks(Message& message, Asked... asked) {
    return [&message, asked...](Life& life, std::function<void()> arrived) {
        message.ask(life, {asked...}, [arrived](auto...) { arrived(); });
    };
}

/// A door's screen, made of these values once the answer is there.
template <std::derived_from<Screen> T, class... Arguments>
Door::Make makes(Arguments... arguments) {
    return [arguments...] { return std::make_unique<T>(arguments...); };
}
