// The top-up screen: a bar with the progress to the next VIP level, and below it either the products or the
// page of one VIP level, with its privileges and its gift.
#pragma once

#include <functional>

#include "engine/figure.h"
#include "game/Common/cells.h"
#include "game/Common/screen.h"
#include "game/Main/ChargeVIP/ChargeVIPData.h"
#include "game/Main/ChargeVIP/ChargeVIPLogic.h"

namespace vip {

class ChargeVIPLayer : public Screen {
public:
    /// `returned` is called after the player has left by the return button.
    explicit ChargeVIPLayer(std::function<void()> returned);

    /// Updates the level numbers on the privileges page, but not its list of privileges.
    void labelPage(int level);

private:
    void showBar(const BarStep& step);
    void runBar(std::vector<BarStep> steps);
    void toggle();

    void showProducts();
    void UpdateListItem();
    void drawProduct(View card, const ChargeRecord& product);
    void buy(int index, std::optional<SdkProduct> listed);
    void awaitPayment();
    void bought();
    void followRecord();

    void turnTo(int level);
    void loadTePanel(int level);
    void showGift(int level);
    void markGift(std::optional<Gift> state);
    void claim(int level);
    void ShowRewardLayer();
    engine::Figure& newBox();

    int shownLevel = 0;        ///< VIP level on the bar; lags behind the lord's level while the bar moves
    Count shownExperience = 0; ///< the VIP experience that the bar shows or moves to
    int shownPage = 0;         ///< VIP level on the privileges page
    bool leadsBack = false;    ///< whether Button_charge opens the products; if not, it opens the privileges
    Gains claimedGift;         ///< a gift that was claimed but is not shown yet
    CellList cards{
        widget<engine::ListView>("ListView_vipItem"), "VIPChargeItem", {"Image_item1", "Image_item1_0"}};
};

} // namespace vip
