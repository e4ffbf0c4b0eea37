// The tavern opens at once, without a request.
#include "game/Main/LuckyDraw/doors.h"

#include "game/Common/door.h"

namespace tavern {

bool ShowLuckyDraw(std::optional<PubType>) {
    return openDoor({.tag = layerSmithy_Tag, .make = comingSoon("酒馆")});
}

} // namespace tavern
