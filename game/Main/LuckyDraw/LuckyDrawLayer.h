// The tavern, where the lord draws for silver or for gold, once or ten times.
#pragma once

#include <optional>

#include "game/Base/kinds.h"
#include "game/Common/countdown.h"
#include "game/Common/screen.h"

namespace tavern {

class LuckyDrawLayer : public Screen {
public:
    explicit LuckyDrawLayer(std::optional<PubType> pointedAt);

    /// Points the guide finger at the button for a single draw of this type.
    void GotoManagerCallFuncByJiuGuan(PubType type);

private:
    /// One of the two types of draw, with its widgets.
    struct Draw {
        PubType type;
        engine::Node &one, &ten, &rays, &door;
        engine::Label &oneCost, &tenCost, &freeTimes;
        Countdown wait = {};
        /// The seconds until the next free draw, as in the lord's record when `wait` was started.
        std::optional<Count> waitsFrom = {};
    };

    void open(Draw& draw);
    void show(Draw& draw);
    void askDraw(PubType type, int count);
    void HandleTipLayer(PubType type);

    Draw silver, gold;
};

} // namespace tavern
