// Currencies have small pictures without a frame. Items have only their icons.
#include "game/Main/Corps/price.h"

#include "game/Rules/costs.h"
#include "game/Rules/things.h"

namespace legion {

std::string_view Price::name() const { return coin ? infoOf(coin).name : infoOf(item).name; }

Count Price::held() const { return coin ? GetCoinNum(coin) : availableToPay(item); }

Price priceFor(ConsumeId consume) {
    auto costs = consume ? GetConsumeTab(consume) : std::vector<ConsumeSlot>();
    if (costs.empty()) return {coins::silver, {}, 0};
    return {costs[0].coin(), costs[0].ItemId, costs[0].ItemNeedNum};
}

void showPrice(View place, const Price& price) {
    constexpr float room = 96;
    std::string_view picture = price.coin ? smallIcon(price.coin) : infoOf(price.item).picture;
    place.setShown("Image_costIcon", !picture.empty());
    if (!picture.empty()) place.setPicture("Image_costIcon", picture);
    place.setText("Label_costNum", std::to_string(price.count), room);
}

} // namespace legion
