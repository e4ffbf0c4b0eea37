// The tavern opens without a request to the server.
#include "game/Main/LuckyDraw/doors.h"

#include "game/Common/door.h"
#include "game/Main/LuckyDraw/LuckyDrawLayer.h"

namespace tavern {

bool ShowLuckyDraw(std::optional<PubType> pointedAt) {
    if (auto* open = openScreen<LuckyDrawLayer>(layerSmithy_Tag); open && pointedAt)
        open->GotoManagerCallFuncByJiuGuan(*pointedAt);
    return openDoor({.tag = layerSmithy_Tag, .make = makes<LuckyDrawLayer>(pointedAt)});
}

} // namespace tavern
