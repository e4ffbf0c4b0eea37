// A screen is made before anything gives way to it, so that nothing is lost when it cannot be made.
#include "game/Common/door.h"

using namespace engine;

static bool isOpen(const Door& door) { return door.tag && openScreen(door.tag); }

bool openDoor(Door door) {
    Scene* scene = Stage::current().scene();
    if (!scene || isOpen(door) || (door.gate && !door.gate())) return false;
    auto show = [door, scene] {
        // While the answer was on its way the screen may have come up, or another scene.
        if (Stage::current().scene() != scene || isOpen(door)) return;
        door.pushed ? PushUILayer(door.make(), door.tag) : layOver(door.make(), door.tag);
    };
    door.request ? door.request(sceneLife(), show) : show();
    return true;
}
