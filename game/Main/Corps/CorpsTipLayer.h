// A member's card: a popup from which the lord can chat with him. Officers can also change his post or expel
// him.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/corps.h"

namespace legion {

/// The functions that a member's card calls.
struct CardCallbacks {
    std::function<void()> membersChanged;
    std::function<void()> chatOpens; ///< called just before the chat opens
};
void CreatePositionLayer(Life& opener, const CorpsMemberRecord& member, CardCallbacks callbacks);

} // namespace legion
