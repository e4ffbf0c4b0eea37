// A cost is an amount of a currency or an object. The amount is in the row of `consume`, or in a row of
// `consumeincremental` that it refers to.
#include "game/Rules/costs.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/log.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/item.h"
#include "game/serverDB/matrix.h"

namespace {

/// How the cost changes when the action is repeated (column `IncrementalLimit`): not at all, by a growing
/// amount, or by using another row of `consume`.
enum IncType { IncNo = 0, IncNum = 1, IncId = 2 };

bool isObject(ConsumeType kind) {
    return kind == ConsumeType::Item || kind == ConsumeType::General || kind == ConsumeType::Equip;
}

Count amountAt(Count steps, Count number) {
    return table("consumeincremental").getDataById(steps).number({"Inc_Con_#", std::min<Count>(number, 100)});
}

Count balance(ConsumeType kind, Grid improved) {
    switch (kind) {
        case ConsumeType::BaoWuExp: return server_equipDB->GetExpByGrid(improved);
        case ConsumeType::GenExp:
        case ConsumeType::JunGongCoin: return 0; // no action costs either of these currencies
        default: return GetCoinNum(paidFrom(kind));
    }
}

} // namespace

CoinId paidFrom(ConsumeType kind) {
    return kind == ConsumeType::FamilyPre ? coins::contribution : CoinId(Count(kind));
}

Count availableToPay(ItemId item, Grid improved) {
    if (!infoOf(item).isEquipment()) return server_itemDB->GetItemNumberByTempId(item);
    EquipId equip(item.value);
    Count pieces = server_equipDB->GetEquipNumByTempId(equip, *server_matrixDB);
    bool counted =
        server_equipDB->GetTempIdByGrid(improved) == equip && !server_matrixDB->IsShangZhenEquip(improved);
    return pieces - (counted && pieces > 0);
}

std::vector<ConsumeSlot> GetConsumeTab(ConsumeId consume, Count done, Count step) {
    const DataTable& rows = table("consume");
    auto limit = rows.getDataById(consume).number("IncrementalLimit");
    if (limit != IncNo && (done < 0 || step < 1)) {
        engine::log("增量索引或者增量步长错误");
        return {};
    }
    Count number = std::min<Count>(done, 100) + std::min<Count>(step, 100);
    std::vector<ConsumeSlot> costs;
    for (int slot = 1; slot <= 5; ++slot) {
        auto type = rows.getDataById(consume).number({"Consume_Type_#", slot}, -1);
        if (type < 0) continue;
        // For `IncId`, the slot does not hold a cost. It selects another row of `consume`, which lists all
        // costs. If several slots are used, the last one counts.
        if (limit == IncId) {
            ConsumeId chosen(amountAt(type, number));
            costs = rows.getDataById(chosen).number("IncrementalLimit") == IncId
                        ? std::vector<ConsumeSlot>()
                        : GetConsumeTab(chosen, done, step);
            continue;
        }
        ConsumeSlot cost{.ConsumeType = ConsumeType(type)};
        Count need = rows.getDataById(consume).number({"Type_#_para_A", slot});
        if (isObject(cost.ConsumeType)) {
            cost.ItemId = ItemId(need);
            need = rows.getDataById(consume).number({"Type_#_para_B", slot});
        }
        cost.ItemNeedNum = limit == IncNum ? amountAt(need, number) : need;
        costs.push_back(cost);
    }
    return costs;
}

std::vector<ConsumeItemData> GetExpendData(ConsumeId consume, Count done, Count step, Grid improved) {
    bool grows = table("consume").getDataById(consume).number("IncrementalLimit") == IncNum;
    std::vector<ConsumeItemData> costs;
    for (const ConsumeSlot& slot : GetConsumeTab(consume, done, step)) {
        ConsumeItemData cost{slot};
        if (isObject(slot.ConsumeType)) {
            ThingInfo about = infoOf(slot.ItemId);
            cost.ItemNum = grows ? server_itemDB->GetItemNumberByTempId(slot.ItemId)
                                 : availableToPay(slot.ItemId, improved);
            cost.Name = about.name;
            cost.IconPath = about.picture;
        } else {
            cost.ItemNum = balance(slot.ConsumeType, improved);
            cost.Name = GetConsumeTypeName(slot.ConsumeType);
            cost.IconPath = infoOf(slot.coin()).picture;
        }
        costs.push_back(cost);
    }
    return costs;
}

bool CheckBConsumeByID(ConsumeId consume) {
    if (!consume) return true;
    return table("consume").getDataById(consume) &&
           std::ranges::all_of(GetExpendData(consume), &ConsumeItemData::Enough);
}

std::string_view GetConsumeTypeName(ConsumeType kind) {
    auto place = std::size_t(kind);
    return place < ConsumeTypeName.size() ? ConsumeTypeName[place] : "";
}

Count priceOf(Count count, Count price, Count rise, Count highest) {
    if (count < 1) return 0;
    if (rise < 1) return count * price;
    if (price >= highest) return count * highest;
    // How many of the things cost less than `highest`.
    Count rising = std::min(count, (highest - price + rise - 1) / rise);
    return rising * price + rise * (rising * (rising - 1) / 2) + (count - rising) * highest;
}
