// The lord's rewards from the country war. He can claim one, or all at once.
#pragma once

#include "game/Common/cells.h"
#include "game/Common/screen.h"
#include "game/serverDB/siege.h"

namespace warrewards {

class CountryRewardLayer : public Screen {
public:
    CountryRewardLayer();

private:
    void GetDataByServer();
    void drawReward(View row, const WarReward& reward);
    void claim(int slot);
    void claimAll();

    CellList rows{widget<engine::ListView>("ListView_item"), "CountryRewardItem"};
};

} // namespace warrewards
