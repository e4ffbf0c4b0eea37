// The top-up: under one bar a page of products, and a page for each VIP level with its privileges and its
// gift.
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
    /// Calls back when the player has left by the return button.
    explicit ChargeVIPLayer(std::function<void()> returned);

    /// Writes a level on the page of privileges; what the page lists stays.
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

    int shownLevel = 0;     ///< on the bar; behind the lord's while it catches up
    Count shownPaid = 0;    ///< the experience that it has or runs to
    int shownPage = 0;      ///< of the privileges
    bool leadsBack = false; ///< the toggle offers the products
    Gains inTheBox;         ///< claimed, and not shown yet
    CellList cards{
        widget<engine::ListView>("ListView_vipItem"), "VIPChargeItem", {"Image_item1", "Image_item1_0"}};
};

} // namespace vip
