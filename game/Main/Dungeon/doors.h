// The way to the campaign.
#pragma once

#include "game/Base/ids.h"
#include "game/serverDB/dungeon.h"

namespace campaign {

/// On the tab of normal, elite or activity copies. Given a chapter, the finger points at its point, but no
/// further than the frontier; among the elite at the frontier. The lord is told when his level keeps that
/// chapter shut, or when the elite copy is not open yet.
///
/// The points of the chapter that is shown are "DungeonLayer/chapter/#1" …, and "Button_StartFight" sets out.
bool ShowDungeon(DungeonsType tab = DungeonsType::Normal, SceneIndex chapter = {}, PointIndex point = {});

} // namespace campaign
