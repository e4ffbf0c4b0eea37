// What opens over a watched battle: the list of an army, the dialog for clones, and the result, which also
// ends duels and high orders. The caller hangs them where they belong; they remove themselves.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "game/Common/screen.h"
#include "game/serverDB/siege.h"

namespace war {

/// Asks for a page of an army, from 1.
void ToGetNextPageData(Life& life, WatchMode mode, WarSide side, int page, std::function<void()> then);
/// When the first page has come.
std::unique_ptr<Screen> CreateArmyInfoLayer(Life& opener, WarSide side, WatchMode mode);

/// For the lord's teams at a city, of which there is at least one.
std::unique_ptr<Screen> CreateAvatarLayer(Life& opener, std::vector<TeamId> teams, CityId city);

enum TYPE_RESULT { TYPE_RESULT_ENDWAR = 1, TYPE_RESULT_SINGLE, TYPE_RESULT_ORDER };
/// It shows the last result of its kind, and follows that.
std::unique_ptr<Screen> CreateAtkWarResultLayer(TYPE_RESULT type, std::function<void()> closed = {});

} // namespace war
