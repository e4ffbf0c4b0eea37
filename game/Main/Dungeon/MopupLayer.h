// The rewards of a sweep, in which the lord wins battles without playing them. They are shown for one battle
// after the other, and each item pops in.
#pragma once

#include <vector>

#include "engine/scroll.h"
#include "game/Common/popup.h"
#include "game/serverDB/gains.h"

namespace campaign {

class MopupLayer : public Popup {
public:
    MopupLayer(Life& opener, std::vector<Gains> battles);

private:
    void showNext();
    void showCoins(const std::vector<CoinAmount>& coins);
    void showItems(const std::vector<ItemAmount>& items);
    View append(std::unique_ptr<engine::Node> row);

    engine::ListView& list = widget<engine::ListView>("ListView_Reward");
    std::vector<Gains> battles;
    int shown = 0;     ///< how many battles are shown so far
    double pause = .3; ///< seconds until the next battle is shown
};

} // namespace campaign
