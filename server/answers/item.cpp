// The bag: using, selling and smelting what lies in it.
#include "game/Network/packet/item.h"

#include "game/serverDB/DataTable.h"
#include "server/answers/all.h"
#include "server/world/goods.h"
#include "server/world/legion.h"

namespace {

/// What an item of event type 1 grants, as a coin.
CoinId granted(Count kind) {
    static constexpr int coins[] = {0, 5, 6, 0, 3, 4, 1, 2, 17, 9, 10};
    return CoinId(kind >= 1 && kind < Count(std::size(coins)) ? coins[kind] : 0);
}

Reply use(Player& player, Grid grid, Count count) {
    ItemId item = player.items.GetTempIdByGird(grid);
    TableRow row = table("item").getDataById(item);
    if (!item || count < 1 || count > player.items.GetItemNumberByGrid(grid)) return refuse(1013);
    switch (row.number("event_type")) {
        case 1:
            player.addItem(item, -count);
            give(player, granted(row.number("event_para_A")), row.number("event_para_B") * count);
            return reply();
        case 2: {
            ItemId key(row.number("event_para_B"));
            if (key && !player.addItem(key, -count)) return refuse(1013);
            player.addItem(item, -count);
            Gains found;
            for (Count i = 0; i < std::min<Count>(count, 100); ++i)
                for (const ItemAmount& one : drop(player.dice, row.number("event_para_A")))
                    found.items.push_back(one);
            give(player, found);
            return reply(found.items);
        }
        case 3: {
            // Souls cost silver too, and make one general only.
            ItemId made(row.number("event_para_B"));
            bool soul = row.number("item_type") == E_BAGITEM_TYPE_GENERALFRAGMENT;
            if (soul && player.generals.GetIsHaveWJ(GeneralId(made.value))) return refuse(1020);
            Gains cost{{}, {{item, row.number("event_para_A")}}};
            if (soul) cost.coins.push_back({CoinId(1), row.number("event_para_C")});
            if (int code = pay(player, cost, soul ? 1 : count)) return refuse(code);
            soul ? void(player.addGeneral(GeneralId(made.value))) : give(player, made, count);
            return reply();
        }
        case 8:
            player.addItem(item, -count);
            honourBeast(player, int(row.number("event_para_A")), row.number("event_para_B") * count);
            return reply();
    }
    return refuse(1013);
}

/// What strengthening has put into a piece comes back with its sale.
Gains putInto(const EquipRecord& piece) {
    Count silver = 0;
    ConsumeId step(table("equipt").getDataById(piece.TempID).number("QiangHConsumeID"));
    for (int level = 0; level < piece.Updatlevel; ++level)
        for (const CoinAmount& coin : price(step, level).coins)
            if (coin.id == CoinId(1)) silver += coin.count;
    Gains back;
    if (silver > 0) back.coins.push_back({CoinId(1), silver});
    return back;
}

} // namespace

void answerItem(Answers& answers) {
    answers.on(Packet_GetItemList, [](Player& player) { return reply(player.items); });

    answers.on(Packet_UseItem, [](Player& player, Body& body) {
        Grid grid = body.next<Grid>();
        return use(player, grid, body.next<Count>());
    });

    answers.on(Packet_SellItem, [](Player& player, Grid grid, Count count, Sale kind) {
        if (kind == Sale::Equip) {
            const EquipRecord* piece = player.equips.find(grid);
            if (!piece || player.matrix.IsShangZhenEquip(grid)) return refuse(1013);
            Gains back = putInto(*piece);
            give(player, CoinId(1), table("equipt").getDataById(piece->TempID).number("Sell"));
            give(player, back);
            std::erase_if(player.equips, [&](auto& one) { return one.Grid == grid; });
            return reply(back);
        }
        ItemId item = player.items.GetTempIdByGird(grid);
        if (!item || count < 1 || !player.addItem(item, -count)) return refuse(1013);
        give(player, CoinId(1), table("item").getDataById(item).number("Price") * count);
        return reply(Gains());
    });

    answers.on(Packet_Refining_Equip, [](Player& player, Grid grid, Count, ENUM_REFINING_TYPE kind) {
        const EquipRecord* piece = kind == ENUM_REFINING_TYPE_EQUIP ? player.equips.find(grid) : nullptr;
        ItemId subject = piece ? ItemId(piece->TempID.value) : player.items.GetTempIdByGird(grid);
        TableRow row = table("refining").getDataById(subject);
        if (!subject || !row || player.matrix.IsShangZhenEquip(piece ? grid : Grid())) return refuse(1013);
        if (int code = pay(player, price(row.id<ConsumeId>("LianH_ConsumeID")), 1, grid)) return refuse(code);
        if (piece) std::erase_if(player.equips, [&](auto& one) { return one.Grid == grid; });
        Gains gains{{}, drop(player.dice, row.number("LianH_DropID"))};
        give(player, gains);
        return reply(gains);
    });
}
