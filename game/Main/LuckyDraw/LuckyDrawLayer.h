// The tavern: a draw for silver and one for gold, once or ten times.
#pragma once

#include <optional>

#include "game/Base/kinds.h"
#include "game/Common/countdown.h"
#include "game/Common/screen.h"

namespace tavern {

class LuckyDrawLayer : public Screen {
public:
    explicit LuckyDrawLayer(std::optional<PubType> pointedAt);

    /// Puts the finger on the single draw of a kind.
    void GotoManagerCallFuncByJiuGuan(PubType type);

private:
    /// One of the two draws, with its widgets.
    struct House {
        PubType type;
        engine::Node &one, &ten, &rays, &door;
        engine::Label &oneCost, &tenCost, &freeTimes;
        Countdown wait = {};
        std::optional<Count> waitsFrom = {}; ///< what the lord's record said when that was started
    };

    void open(House& house);
    void show(House& house);
    void askDraw(PubType type, int count);
    void HandleTipLayer(PubType type);

    House silver, gold;
};

} // namespace tavern
