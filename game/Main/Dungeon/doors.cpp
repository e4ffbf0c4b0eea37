// The lord's progress has come with the login, so nothing is asked first.
#include "game/Main/Dungeon/doors.h"

#include "game/Common/door.h"

namespace campaign {

bool ShowDungeon(DungeonsType, SceneIndex, PointIndex) {
    return openDoor({.tag = lyaerActivityList_Tag, .make = comingSoon("副本")});
}

} // namespace campaign
