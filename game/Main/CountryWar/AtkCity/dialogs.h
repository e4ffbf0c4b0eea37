// The dialogs over a watched battle: the list of an army, the sending of clones, and the result. The result
// dialog is also used for duels and for high orders (a blood war, or holding a city). The caller adds the
// dialogs to its screen; they remove themselves.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "game/Common/screen.h"
#include "game/serverDB/siege.h"

namespace war {

/// Requests a page of an army's list. Pages are numbered from 1.
void ToGetNextPageData(Life& life, WatchMode mode, WarSide side, int page, std::function<void()> then);
/// The list of an army. Its first page must have arrived.
std::unique_ptr<Screen> CreateArmyInfoLayer(Life& opener, WarSide side, WatchMode mode);

/// The dialog for sending clones. `teams`: the lord's teams at the city, at least one.
std::unique_ptr<Screen> CreateAvatarLayer(Life& opener, std::vector<TeamId> teams, CityId city);

enum TYPE_RESULT { TYPE_RESULT_ENDWAR = 1, TYPE_RESULT_SINGLE, TYPE_RESULT_ORDER };
/// Shows the latest result of this type, and redraws when a new one arrives.
std::unique_ptr<Screen> CreateAtkWarResultLayer(TYPE_RESULT type, std::function<void()> closed = {});

} // namespace war
