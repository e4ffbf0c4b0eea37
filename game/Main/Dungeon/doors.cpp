// The lord's progress arrives at login, so nothing has to be requested.
#include "game/Main/Dungeon/doors.h"

#include <algorithm>

#include "game/Common/door.h"
#include "game/Main/Dungeon/DungeonLogic.h"
#include "game/Main/Dungeon/DungeonManagerLayer.h"

namespace campaign {

static bool checkUnlocked(DungeonsType tab, Point wanted) {
    DungeonLogic rules = rulesNow();
    if (tab == DungeonsType::Elite && !rules.CheckEliteOpen()) {
        createTimeLayer("精英副本未开启");
        return false;
    }
    // If the lord's level keeps the next chapter locked, it also keeps him from all later ones.
    SceneIndex nearest = std::min(wanted.scene, rules.nextChapter());
    if (tab == DungeonsType::Normal && wanted.index &&
        rules.SceneCanCreate(nearest) == ErrorCode::NotEnoughLv) {
        createTimeLayer(rules.GetErrorCodeText(ErrorCode::NotEnoughLv));
        return false;
    }
    return true;
}

bool ShowDungeon(DungeonsType tab, SceneIndex chapter, PointIndex point) {
    Point wanted{chapter, point};
    if (!checkUnlocked(tab, wanted)) return false;
    auto* open = openScreen<DungeonManagerLayer>(lyaerActivityList_Tag);
    if (open && chapter) open->GotoManagerCallFuncByType(tab, wanted);
    return openDoor({.tag = lyaerActivityList_Tag, .make = makes<DungeonManagerLayer>(tab, wanted)});
}

} // namespace campaign
