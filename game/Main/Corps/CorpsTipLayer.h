// A member's card. Any other member can talk to him from there; officers can also give him another post, or
// expel him.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/corps.h"

namespace legion {

/// What a card may lead to.
struct CardOutcomes {
    std::function<void()> membersChanged;
    std::function<void()> leavesForChat; ///< just before the chat opens
};
void CreatePositionLayer(Life& opener, const CorpsMemberRecord& member, CardOutcomes outcomes);

} // namespace legion
