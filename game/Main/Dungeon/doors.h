// The way to the campaign.
#pragma once

#include "game/Base/ids.h"
#include "game/serverDB/dungeon.h"

namespace campaign {

/// On the tab of normal, elite or activity copies. Given a chapter, the finger points at its point; among
/// the elite at the latest one that is open.
bool ShowDungeon(DungeonsType tab = DungeonsType::Normal, SceneIndex chapter = {}, PointIndex point = {});

} // namespace campaign
