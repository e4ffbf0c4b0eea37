// game/Rules/gate.h has the prices, and how many purchases each VIP level allows. How many purchases are left
// today is stored in various records, so the caller passes it.
#include "game/Main/ChargeVIP/counts.h"

#include "game/Network/packet/dungeon.h"
#include "game/Rules/gate.h"
#include "game/Rules/say.h"

namespace vip {

namespace {

constexpr TipId needsLevelOrVip{1505}, needsVip{1634};
constexpr TipId nextVipBuysMore{1506}, onlyVipBuys{1644}, noMoreToday{1649};

} // namespace

bool checkUnlocked(Life& life, enumVIPFunction function, TopUp openTopUp) {
    auto gate = CheckVIPFunction(function, *server_mainDB);
    if (!gate || gate->vipLimit) return true;
    if (gate->level < 0)
        confirm(life, needsVip, {gate->vipLevel}, std::move(openTopUp));
    else
        confirm(life, needsLevelOrVip, {gate->level, gate->vipLevel}, std::move(openTopUp));
    return false;
}

void offerCount(Life& life, CountOffer offer, std::function<void()> bought) {
    auto gate = CheckVIPFunction(offer.function, *server_mainDB);
    if (!gate || (offer.gated && !checkUnlocked(life, offer.function, offer.openTopUp))) return;
    if (offer.purchasesLeft < 1) {
        if (!gate->most_Tap) return ShowCommonTips(noMoreToday);
        TipId tip = gate->level > 0 ? nextVipBuysMore : onlyVipBuys;
        return confirm(life, tip, {gate->nextVIP, gate->nextNum}, offer.openTopUp);
    }

    auto agreed = [&life, offer, price = gate->NeedNum, bought = std::move(bought)] {
        if (server_mainDB->gold >= price)
            BuyCountFunction(life, offer.function, offer.scene, offer.point, bought);
        else if (offer.tooPoor.empty())
            offer.openTopUp();
        else
            createTimeLayer(offer.tooPoor);
    };
    confirm(life, offer.question, {gate->NeedNum, gate->name, offer.purchasesLeft}, agreed);
}

void BuyCountFunction(Life& life, enumVIPFunction function, std::optional<SceneId> scene,
                      std::optional<PointIndex> point, std::function<void()> bought) {
    Packet_BuyVIPNum.ask(life, {function, scene, point}, std::move(bought));
}

} // namespace vip
