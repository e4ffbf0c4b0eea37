// The new screen is built before the open one is covered, so that nothing changes if it cannot be built.
#include "game/Common/door.h"

using namespace engine;

static bool isOpen(const Door& door) { return door.tag && openScreen(door.tag); }

bool openDoor(Door door) {
    Scene* scene = Stage::current().scene();
    if (!scene || isOpen(door) || (door.gate && !door.gate())) return false;
    auto show = [door, scene] {
        // Before the reply came, the screen may have been opened another way, or the scene may have changed.
        if (Stage::current().scene() != scene || isOpen(door)) return;
        door.pushed ? PushUILayer(door.make(), door.tag) : showInFront(door.make(), door.tag);
    };
    door.request ? door.request(sceneLife(), show) : show();
    return true;
}
