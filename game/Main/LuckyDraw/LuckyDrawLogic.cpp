// The table `pub` has a row for every 15 levels of the lord: first the rows for silver, then those for gold.
#include "game/Main/LuckyDraw/LuckyDrawLogic.h"

#include <algorithm>
#include <cmath>

#include <fmt/ranges.h>

#include "engine/utf8.h"
#include "game/Rules/costs.h"
#include "game/Rules/things.h"

namespace tavern {

static constexpr int levelsPerBand = 15, bands = 7;

static int divideUp(int whole, int part) { return (whole + part - 1) / part; }

int GetPubIndex(PubType type, int level) {
    return divideUp(std::clamp(level, 1, levelsPerBand * bands), levelsPerBand) +
           (type == PubType::Gold ? bands : 0);
}

DrawFields drawFieldsOf(PubType type) {
    if (type == PubType::Gold)
        return {coins::gold, &MainDataRecord::nLuckydrawNum_Gold, &MainDataRecord::nCountDown_Gold};
    return {coins::silver, &MainDataRecord::nLuckydrawNum_Sliver, &MainDataRecord::nCountDown_Sliver};
}

Price GetConsumeResult(PubType type, int count, const MainDataRecord& lord) {
    TableRow row = rowOf(type, lord.level);
    auto costs = GetConsumeTab(row.id<ConsumeId>("ConsumeID"));
    if (costs.empty()) return {};
    auto price = double(costs.front().ItemNeedNum);
    // A double cannot hold a discount such as 0.9 exactly. Calculating in thousandths avoids rounding errors
    // in the price.
    if (count != oneDraw) price = price * tenDraws * std::round(row.fraction("Agio") * 1000) / 1000;
    return {price <= double(lord.*purseOf(drawFieldsOf(type).coin)), price};
}

std::vector<ItemAmount> cardsOf(const LuckyDraw& draw) {
    std::vector<ItemAmount> cards, base;
    for (const ItemAmount& one : draw.ItemArrs)
        if (one.id == draw.BaseRewardID && std::ssize(base) < mostCards) base.push_back(one);
    Count room = mostCards - std::ssize(base);
    for (const ItemAmount& one : draw.ItemArrs)
        for (Count unit = 0; one.id != draw.BaseRewardID && unit < one.count && std::ssize(cards) < room;
             ++unit)
            cards.push_back({one.id, 1});
    cards.insert(cards.end(), base.begin(), base.end());
    return cards;
}

CardPlace placeOf(int number, int count) {
    constexpr int usualRow = 5, widestRow = 9, rowsOfRoom = 3;
    constexpr float columnWidth = 120, rowHeight = 100, firstRow = 372;

    int perRow = std::clamp(count - 1, 1, usualRow);
    if (count == usualRow) perRow = usualRow; // with five cards, the last place of the first row stays empty
    auto scale = [&] { return std::min(1.f, float(widestRow) / float(perRow)); };
    auto rows = [&] { return divideUp(count - 1, perRow) + 1; };
    while (float(rows()) * scale() > rowsOfRoom) ++perRow;

    bool last = number == count;
    int row = last ? rows() - 1 : (number - 1) / perRow;
    float column = last ? 0 : float((number - 1) % perRow) - float(perRow - 1) / 2;
    return {{column * columnWidth * scale(), firstRow - float(row) * rowHeight * scale()}, scale()};
}

GeneralId generalOn(ItemId card) {
    E_BAGITEM_TYPE kind = infoOf(card).kind;
    bool person = kind == E_BAGITEM_TYPE_GENERAL || kind == E_BAGITEM_TYPE_DANWAN;
    return person && table("general").getDataById(card) ? GeneralId(card.value) : GeneralId();
}

std::string plateText(std::string_view name) {
    constexpr std::ptrdiff_t title = 3; ///< length of the prefix "护法·", which the headline already shows
    auto signs = engine::characters(name);
    if (std::ssize(signs) > title && signs.front() == "护") signs.erase(signs.begin(), signs.begin() + title);
    return fmt::format("{}", fmt::join(signs, "\n"));
}

} // namespace tavern
