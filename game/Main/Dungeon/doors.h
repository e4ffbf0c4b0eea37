// Opens the campaign.
#pragma once

#include "game/Base/ids.h"
#include "game/serverDB/dungeon.h"

namespace campaign {

/// Opens the tab of a type of dungeon. If a chapter is given, the guide finger points at `point` of that
/// chapter, or at the point to be fought next if the lord has not come that far. On the elite tab the finger
/// always points at the point to be fought next.
///
/// Opens nothing and tells the player why if the elite tab is locked, or if the lord has won all chapters
/// that his level allows and `point` is in a later one.
///
/// Widget paths for the tutorial: the points of the shown chapter are "DungeonLayer/chapter/#1" and so on,
/// the button that starts the battle is "Button_StartFight".
bool ShowDungeon(DungeonsType tab = DungeonsType::Normal, SceneIndex chapter = {}, PointIndex point = {});

} // namespace campaign
