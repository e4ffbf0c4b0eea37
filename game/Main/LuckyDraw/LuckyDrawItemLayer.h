// The results of the last draw: a door opens, cards fly out, and each general among them is shown in full.
#pragma once

#include <functional>
#include <vector>

#include "game/Base/kinds.h"
#include "game/Common/screen.h"
#include "game/serverDB/gains.h"
#include "game/serverDB/general.h"

namespace tavern {

class LuckyDrawItemLayer : public Screen {
public:
    /// `before`: the lord's generals before the draw. `again` is called when he repeats the draw.
    LuckyDrawItemLayer(PubType type, int count, Generals before, std::function<void()> again);

private:
    void showOffer();
    void playDoorAnimation();
    void beginDealing();
    void RunItemActiion(int number);
    void showButtons();
    void landed(int number, engine::Node& card);
    void reveal(GeneralId general, std::function<void()> dismissed);

    const PubType type;
    const int count;
    const Generals before;
    const std::vector<ItemAmount> cards;
};

} // namespace tavern
