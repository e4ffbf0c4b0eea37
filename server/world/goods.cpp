// Prices and rewards are read from the tables by the client's own functions.
#include "server/world/goods.h"

#include "game/Main/Wujiang/GeneralLvUpData.h"
#include "game/Rules/costs.h"
#include "game/Rules/rewards.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "server/world/legion.h"
#include "server/world/notice.h"
#include "server/world/war.h"

Gains price(ConsumeId id, Count before) {
    Gains sum;
    for (const ConsumeSlot& cost : GetConsumeTab(id, std::max<Count>(before, 0))) {
        if (cost.ItemId)
            sum.items.push_back({cost.ItemId, cost.ItemNeedNum});
        else
            sum.coins.push_back({paidFrom(cost.ConsumeType), cost.ItemNeedNum});
    }
    return sum;
}

/// Whether a piece of equipment can be used to pay.
static bool isFree(const Player& player, const EquipRecord& piece, ItemId item, Grid improved) {
    return piece.TempID.value == item.value && piece.Grid != improved &&
           !player.matrix.IsShangZhenEquip(piece.Grid);
}

Reason checkPrice(Player& player, const Gains& price, Count times, Grid improved) {
    for (const CoinAmount& coin : price.coins) {
        const Count* purse = player.balanceOf(coin.id);
        if (!purse || *purse < coin.count * times)
            return coin.id == coins::gold      ? TooLittleGold
                   : coin.id == coins::stamina ? Exhausted
                                               : TooLittleSilver;
    }
    for (const ItemAmount& item : price.items) {
        Count have = player.items.GetItemNumberByTempId(item.id);
        if (infoOf(item.id).isEquipment())
            have = std::ranges::count_if(
                player.equips, [&](auto& one) { return isFree(player, one, item.id, improved); });
        if (have < item.count * times) return TooFewItems;
    }
    return {};
}

Reason pay(Player& player, const Gains& price, Count times, Grid improved) {
    if (Reason why = checkPrice(player, price, times, improved)) return why;
    for (const CoinAmount& coin : price.coins) *player.balanceOf(coin.id) -= coin.count * times;
    for (const ItemAmount& item : price.items) {
        Count left = item.count * times;
        if (infoOf(item.id).isEquipment())
            std::erase_if(player.equips, [&](auto& one) {
                return left > 0 && isFree(player, one, item.id, improved) && left--;
            });
        else
            player.addItem(item.id, -left);
    }
    return {};
}

Gains reward(RewardId id, const char* from) {
    return from == std::string_view("lottery") ? Gains{GetBaseRewardTable(id.value), {}} : GetRewardTable(id);
}

std::vector<ItemAmount> drop(engine::Dice& dice, std::int64_t list) {
    return getItemTableByDropId(list, dice);
}

void give(Player& player, const Gains& gains) {
    for (const CoinAmount& coin : gains.coins) give(player, coin.id, coin.count);
    for (const ItemAmount& item : gains.items) give(player, item.id, item.count);
}

/// Raises the lord's level if he has enough experience.
static void levelUp(MainDataRecord& main) {
    for (Count need; main.level < MAX_PLAYER_LEVEL && (need = generals::GetNeedExp(main.level)) > 0 &&
                     main.exp >= need;) {
        main.exp -= need;
        TableRow level = table("expand").getDataById(++main.level);
        main.max_tili = level.number("TiLi_Max");
        main.max_naili = level.number("NaiLi_Max");
        main.tili = std::max(main.tili, main.max_tili);
        main.naili = std::max(main.naili, main.max_naili);
    }
}

void give(Player& player, CoinId coin, Count count) {
    Count* purse = player.balanceOf(coin);
    creditLegion(player, coin, count);
    if (coin == coins::countryExp || coin == coins::countryExpByLegion) creditCountry(player, count);
    if (!purse) return; // this coin belongs to the legion or the kingdom, not to the lord
    *purse += count;
    if (coin == coins::lordExp) levelUp(player.main);
}

void give(Player& player, ItemId item, Count count) {
    const DataTable& items = table("item");
    if (count < 1) return;
    announce(player, player.main.name, Feat::Item, item.value);
    if (infoOf(item).isEquipment()) {
        for (Count i = 0; i < std::min<Count>(count, 240); ++i) player.addEquip(EquipId(item.value));
    } else if (items.getDataById(item).number("item_type") == E_BAGITEM_TYPE_GENERAL) {
        GeneralId general(items.getDataById(item).number("event_para_A"));
        if (!player.generals.GetIsHaveWJ(general)) {
            player.addGeneral(general);
            --count;
        }
        for (TableRow soul : items.getArrDataBy2Field(
                 "item_type", int(E_BAGITEM_TYPE_GENERALFRAGMENT), "event_para_B", general))
            give(player, soul.id<ItemId>(), count * items.getDataById(item).number("event_para_C"));
    } else {
        player.addItem(item, count);
    }
}
