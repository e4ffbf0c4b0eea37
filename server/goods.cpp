// Costs and rewards are rows of numbered columns; a slot with -1 is empty.
#include "server/goods.h"

#include "game/serverDB/DataTable.h"
#include "server/legion.h"
#include "server/notice.h"

static std::string nth(const char* column, int n) { return column + std::to_string(n); }

Gains price(ConsumeId id, Count before) {
    const DataTable& costs = table("consume");
    Gains sum;
    if (!id) return sum;
    int mode = int(costs.number(id, "IncrementalLimit"));
    auto step = [&](std::int64_t row) {
        return table("consumeincremental").number(row, nth("Inc_Con_", int(std::clamp<Count>(before + 1, 1, 100))));
    };
    for (int i = 1; i <= 5; ++i) {
        Count kind = costs.number(id, nth("Consume_Type_", i), -1);
        Count a = costs.number(id, fmt::format("Type_{}_para_A", i)), b = costs.number(id, fmt::format("Type_{}_para_B", i));
        if (kind < 0) continue;
        if (mode == 2)
            sum = price(ConsumeId(step(kind)));
        else if (kind == 0 || kind == 15 || kind == 16)
            sum.items.push_back({ItemId(a), mode == 1 ? step(b) : b});
        else // costs know two names for what the legion values
            sum.coins.push_back({CoinId(kind == 13 ? 10 : kind), mode == 1 ? step(a) : a});
    }
    return sum;
}

/// Equipment lies in a bag of its own, where every piece counts by itself.
static bool isEquipment(ItemId item) { return table("item").number(item, "item_type") >= E_BAGITEM_TYPE_EQUIP; }

/// Whether a piece may be taken as a price.
static bool isFree(const Player& player, const EquipRecord& piece, ItemId item, Grid workedOn) {
    return piece.TempID.value == item.value && piece.Grid != workedOn && !player.matrix.IsShangZhenEquip(piece.Grid);
}

int lacks(Player& player, const Gains& price, Count times, Grid workedOn) {
    for (const CoinAmount& coin : price.coins) {
        const Count* purse = player.purse(coin.id);
        if (!purse || *purse < coin.count * times) return coin.id == CoinId(2) ? 1005 : coin.id == CoinId(3) ? 1007 : 1004;
    }
    for (const ItemAmount& item : price.items) {
        Count have = player.items.GetItemNumberByTempId(item.id);
        if (isEquipment(item.id))
            have = std::ranges::count_if(player.equips, [&](auto& one) { return isFree(player, one, item.id, workedOn); });
        if (have < item.count * times) return 1023;
    }
    return 0;
}

int pay(Player& player, const Gains& price, Count times, Grid workedOn) {
    if (int code = lacks(player, price, times, workedOn)) return code;
    for (const CoinAmount& coin : price.coins) *player.purse(coin.id) -= coin.count * times;
    for (const ItemAmount& item : price.items) {
        Count left = item.count * times;
        if (isEquipment(item.id))
            std::erase_if(player.equips, [&](auto& one) { return left > 0 && isFree(player, one, item.id, workedOn) && left--; });
        else
            player.addItem(item.id, -left);
    }
    return 0;
}

Gains reward(RewardId id, const char* from) {
    const DataTable& rewards = table(from);
    Gains gains;
    for (int i = 1; i <= 10; ++i) {
        CoinId coin(rewards.number(id, nth("CionID_", i)));
        ItemId item(rewards.number(id, nth("ItemID_", i)));
        if (coin) gains.coins.push_back({coin, rewards.number(id, nth("Number_", i))});
        if (item) gains.items.push_back({item, rewards.number(id, nth("ItemNum_", i))});
    }
    return gains;
}

std::vector<ItemAmount> drop(engine::Dice& dice, std::int64_t list) {
    const DataTable& lists = table("itemdrop");
    const DataTable& groups = table("itemdropgroup");
    std::vector<ItemAmount> out;
    Count left = dice.roll(lists.number(list, "low_limit"), lists.number(list, "high_limit"));

    // Of each group at most one thing comes, and only when the dice stay below its value.
    auto from = [&](std::int64_t group) {
        std::vector<ItemAmount> fits;
        Count roll = dice.roll(1, 100);
        for (int i = 1; i <= 20; ++i)
            if (ItemId item(groups.number(group, nth("item_id_", i))); item && groups.number(group, nth("item_value_", i)) >= roll)
                fits.push_back({item, groups.number(group, nth("item_number_", i))});
        if (!fits.empty()) out.push_back(fits[dice.roll(0, fits.size() - 1)]);
    };
    for (int i = 1; i <= 4; ++i)
        if (Count group = lists.number(list, nth("must_drop_id_", i)); group > 0) from(group), --left;
    std::vector<Count> fits;
    Count roll = dice.roll(1, 100);
    for (int i = 1; i <= 15; ++i)
        if (Count group = lists.number(list, nth("group_id_", i)); group > 0 && lists.number(list, nth("value_", i)) >= roll)
            fits.push_back(group);
    for (std::size_t pick = 0; pick < fits.size() && left > 0; ++pick, --left) from(fits[dice.roll(0, fits.size() - 1)]);
    return out;
}

void give(Player& player, const Gains& gains) {
    for (const CoinAmount& coin : gains.coins) give(player, coin.id, coin.count);
    for (const ItemAmount& item : gains.items) give(player, item.id, item.count);
}

void give(Player& player, CoinId coin, Count count) {
    MainDataRecord& main = player.main;
    const DataTable& levels = table("expand");
    Count* purse = player.purse(coin);
    creditLegion(player, coin, count);
    if (!purse) return; // not the lord's own: the legion's or the kingdom's
    *purse += count;
    if (coin == CoinId(6)) *purse = std::min(*purse, std::max(*purse - count, levels.number(main.level, "Exp_Reserves")));
    if (coin != CoinId(5)) return;
    for (Count need; main.level < 100 && (need = levels.number(main.level, "Exp")) > 0 && main.exp >= need;) {
        main.exp -= need;
        ++main.level;
        main.max_tili = levels.number(main.level, "TiLi_Max");
        main.max_naili = levels.number(main.level, "NaiLi_Max");
        main.tili = std::max(main.tili, main.max_tili);
        main.naili = std::max(main.naili, main.max_naili);
    }
}

void give(Player& player, ItemId item, Count count) {
    const DataTable& items = table("item");
    if (count < 1) return;
    announce(player, player.main.name, Feat::Item, item.value);
    if (isEquipment(item)) {
        for (Count i = 0; i < std::min<Count>(count, 240); ++i) player.addEquip(EquipId(item.value));
    } else if (items.number(item, "item_type") == E_BAGITEM_TYPE_GENERAL) {
        GeneralId general(items.number(item, "event_para_A"));
        if (!player.generals.GetIsHaveWJ(general)) {
            player.addGeneral(general);
            --count;
        }
        for (auto soul : items.getArrDataBy2Field("item_type", int(E_BAGITEM_TYPE_GENERALFRAGMENT), "event_para_B", general))
            give(player, ItemId(toNumber(soul)), count * items.number(item, "event_para_C"));
    } else {
        player.addItem(item, count);
    }
}
