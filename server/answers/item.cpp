// The bag: using, selling and smelting items.
#include "game/Network/packet/item.h"

#include "game/Base/kinds.h"
#include "game/Main/Item/ItemLogic.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/answers/equip.h"
#include "server/world/goods.h"
#include "server/world/legion.h"

namespace {

bool bagsFull(const Player& player) {
    return std::ssize(player.items) >= MAX_BAG_ITME_COUNT &&
           std::ssize(player.equips) >= MAX_BAG_EQUIP_COUNT &&
           std::ssize(player.generals) >= MAX_BAG_WJ_COUNT;
}

/// Adds items that drop from a list of `itemdrop` to `found`, which keeps one entry for each kind.
void addDrop(Player& player, std::int64_t list, std::vector<ItemAmount>& found) {
    for (const ItemAmount& one : drop(player.dice, list)) {
        auto same = std::ranges::find(found, one.id, &ItemAmount::id);
        same == found.end() ? found.push_back(one) : void(same->count += one.count);
    }
}

Reply use(Player& player, Grid grid, Count count) {
    if (count < 1 || count > bag::decideUse(grid, player.items, player.main, bagsFull(player)).most)
        return refuse(NotFound);
    ItemId item = player.items.GetTempIdByGird(grid);
    Count a = bag::GetItemEventParaA(item), b = bag::GetItemEventParaB(item);
    switch (bag::GetItemEventType(item)) {
        case ItemEvent::Gain:
            player.addItem(item, -count);
            give(player, currencyGained(a).coin, b * count);
            return reply();
        case ItemEvent::Box: {
            if (ItemId key = bag::keyOf(item)) player.addItem(key, -count);
            player.addItem(item, -count);
            Gains found;
            for (Count i = 0; i < count; ++i) addDrop(player, a, found.items);
            give(player, found);
            return reply(found.items);
        }
        case ItemEvent::Synthesis: {
            // Souls are combined into their general. That also costs silver, and the lord can have each
            // general only once.
            bool soul = player.items.get(grid).Type == E_BAGITEM_TYPE_GENERALFRAGMENT;
            if (soul && player.generals.GetIsHaveWJ(GeneralId(b))) return refuse(HasGeneral);
            Gains cost{{}, {{item, a}}};
            if (soul) cost.coins.push_back({coins::silver, bag::GetItemEventParaC(item)});
            if (Reason why = pay(player, cost, soul ? 1 : count)) return refuse(why);
            soul ? void(player.addGeneral(GeneralId(b))) : give(player, ItemId(b), count);
            return reply();
        }
        case ItemEvent::BeastSoul:
            player.addItem(item, -count);
            addBeastPrestige(player, int(a), b * count);
            return reply();
        case ItemEvent::None: break;
    }
    return refuse(NotFound);
}

} // namespace

static const Feature itemAnswers([](Answers& answers) {
    answers.on(Packet_GetItemList, [](Player& player) { return reply(player.items); });

    answers.on(Packet_UseItem, [](Player& player, Body& body) {
        Grid grid = body.next<Grid>();
        return use(player, grid, body.next<Count>());
    });

    answers.on(Packet_SellItem, [](Player& player, Grid grid, Count count, Sale kind) {
        if (kind == Sale::Equip) {
            const EquipRecord* piece = player.equips.find(grid);
            if (!piece || player.matrix.IsShangZhenEquip(grid)) return refuse(NotFound);
            Gains back = refundOf(player, *piece);
            give(player, coins::silver, table("equipt").getDataById(piece->TempID).number("Sell"));
            give(player, back);
            std::erase_if(player.equips, [&](auto& one) { return one.Grid == grid; });
            return reply(back);
        }
        ItemId item = player.items.GetTempIdByGird(grid);
        if (!item || count < 1 || !player.addItem(item, -count)) return refuse(NotFound);
        give(player, coins::silver, table("item").getDataById(item).number("Price") * count);
        return reply(Gains());
    });

    answers.on(Packet_Refining_Equip, [](Player& player, Grid grid, Count, ENUM_REFINING_TYPE kind) {
        const EquipRecord* piece = kind == ENUM_REFINING_TYPE_EQUIP ? player.equips.find(grid) : nullptr;
        ItemId subject = piece ? ItemId(piece->TempID.value) : player.items.GetTempIdByGird(grid);
        TableRow row = table("refining").getDataById(subject);
        if (!subject || !row || player.matrix.IsShangZhenEquip(piece ? grid : Grid()))
            return refuse(NotFound);
        Gains gains = piece ? refundOf(player, *piece) : Gains();
        if (Reason why = pay(player, price(bag::GetLHCoumeIDByItemID(subject)), 1, grid)) return refuse(why);
        if (piece) std::erase_if(player.equips, [&](auto& one) { return one.Grid == grid; });
        addDrop(player, row.number("LianH_DropID"), gains.items);
        give(player, gains);
        return reply(gains);
    });
});
