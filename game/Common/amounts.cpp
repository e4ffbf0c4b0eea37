// A row of icons is built at full size, then scaled to fit the node that it is shown in.
#include "game/Common/amounts.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Common/colors.h"
#include "game/Common/icons.h"
#include "game/Common/itemtip.h"
#include "game/Common/sources.h"

using namespace engine;

namespace {

constexpr int rowTag = 60, numbersTag = 61;
constexpr float slotSize = 96, numbersHeight = 30;

/// Creates a row of `count` empty slots. `below`: the height to leave free under each slot, for its numbers.
std::vector<Sprite*> makeRow(Node& place, std::size_t count, float gap, float below, RowAlignment alignment) {
    Rect room = place.area();
    auto& row = place.replaceChild(std::make_unique<Node>(), rowTag);
    row.size = {std::max(1.f, float(count) * (slotSize + gap) - gap), slotSize + below};
    row.scale = Vec{1, 1} * std::min(room.height / row.size.height, room.width / row.size.width);
    row.anchor = {alignment == RowAlignment::Left ? 0 : .5f, .5f};
    row.position = {room.lowerLeft().x + row.anchor.x * room.width, room.middle().y};

    std::vector<Sprite*> slots;
    for (std::size_t number = 0; number < count; ++number) {
        auto& slot = row.add(std::make_unique<Sprite>(), 0, int(number) + 1);
        slot.size = {slotSize, slotSize};
        slot.fixed = true;
        slot.position = {float(number) * (slotSize + gap) + slotSize / 2, below + slotSize / 2};
        slots.push_back(&slot);
    }
    return slots;
}

template <class Kind>
void showAmount(Sprite& slot, Amount<Kind> amount, std::string_view sign = {}) {
    Icon icon(amount.id);
    icon.count = fmt::format("{}{}", sign, amount.count);
    MakeHeadIcon(slot, icon);
    explain(slot, amount.id);
}

} // namespace

void showCost(Sprite& slot, const ConsumeItemData& cost) {
    Source what = cost.ItemId ? Source(cost.ItemId) : Source(cost.coin());
    std::visit([&](auto id) { MakeHeadIcon(slot, id); }, what);
    RegisteGuide(slot, what);

    std::string need = std::to_string(cost.ItemNeedNum);
    TextStyle style{
        .font = "number", .size = 23, .colour = cost.Enough() ? kit::green : kit::red, .outlineWidth = 2};
    auto& numbers = slot.replaceChild(
        std::make_unique<Label>(cost.ItemId ? fmt::format("{}/{}", need, cost.ItemNum) : need, style),
        numbersTag);
    numbers.anchor = {.5f, .5f};
    numbers.position = {0, -(slot.size.height + numbersHeight) / 2};
    fit(numbers, slot.size.width + 20);
}

void showReward(Sprite& slot, CoinAmount reward) { showAmount(slot, reward); }
void showReward(Sprite& slot, ItemAmount reward) { showAmount(slot, reward); }

void showCosts(Node& place, const std::vector<ConsumeItemData>& costs, RowAlignment alignment) {
    auto slots = makeRow(place, costs.size(), 28, numbersHeight, alignment);
    for (std::size_t number = 0; number < costs.size(); ++number) showCost(*slots[number], costs[number]);
}

void showRewards(Node& place, const Gains& gains, RowAlignment alignment, std::string_view sign) {
    auto slots = makeRow(place, gains.coins.size() + gains.items.size(), 14, 0, alignment);
    auto slot = slots.begin();
    for (CoinAmount coins : gains.coins) showAmount(**slot++, coins, sign);
    for (ItemAmount items : gains.items) showAmount(**slot++, items, sign);
}
