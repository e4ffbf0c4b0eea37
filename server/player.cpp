// Finds out what has changed in a lord's records, and keeps them for the next run.
#include "server/player.h"

#include "game/Network/PacketCmd.h"
#include "game/serverDB/DataTable.h"

using engine::Json;

namespace {

/// Pushes new and changed entries, and those that are gone as `removed` makes them.
template <class Record, class Removed>
void pushList(Player& player, int id, const GridList<Record>& now, GridList<Record>& known, Removed removed) {
    if (now == known) return;
    std::vector<Record> changes;
    for (const Record& one : now)
        if (auto old = known.find(one.Grid); !old || !(*old == one)) changes.push_back(one);
    for (const Record& old : known)
        if (!now.find(old.Grid)) removed(changes, old);
    known = now;
    if (!changes.empty()) player.push(id, changes);
}

} // namespace

Count* Player::purse(CoinId coin) {
    switch (coin.value) {
        case 1: return &main.silver;
        case 2: return &main.gold;
        case 3: return &main.tili;
        case 4: return &main.naili;
        case 5: return &main.exp;
        case 6: return &main.GeneralExpPool;
        case 9: return &main.BiWu_Prestige;
        case 10: return &main.Family_Prestige;
        case 17: return &main.XingHun;
    }
    return nullptr;
}

bool Player::pay(CoinId coin, Count price) {
    Count* have = purse(coin);
    if (!have || price < 0 || *have < price) return false;
    *have -= price;
    return true;
}

bool Player::addItem(ItemId item, Count count) {
    auto stack = std::find_if(items.begin(), items.end(), [&](const ItemRecord& one) { return one.ItemID == item; });
    Count have = stack == items.end() ? 0 : stack->Count;
    if (have + count < 0) return false;
    if (have + count == 0) {
        if (stack != items.end()) items.erase(stack);
    } else if (stack == items.end()) {
        ItemRecord fresh;
        fresh.Grid = newGrid();
        fresh.ItemID = item;
        fresh.Count = count;
        items.push_back(fresh);
    } else {
        stack->Count += count;
    }
    return true;
}

Grid Player::addGeneral(GeneralId id) {
    auto value = [&](const char* column) { return table("general").number(id, column); };
    GeneralRecord general;
    general.Grid = newGrid();
    general.ItemID = id;
    general.TempID = int(value("ResID"));
    general.PoweType = int(value("attribute"));
    general.Quality = int(value("quality"));
    general.HitDis = int(value("dis"));
    general.Init_Lift = value("init_lift");
    general.Init_gongji = value("init_gongji");
    general.Init_wufang = value("init_wufang");
    general.Init_fafang = value("init_fafang");
    general.Init_duoshan = value("init_duoshan");
    general.Init_crit = value("init_crit");
    general.Init_shipo = value("init_shipo");
    general.Init_anger = value("anger");
    general.Init_engine = value("engine");
    general.back_Lift = value("blood_back");
    general.back_engine = value("engine_back");
    general.add_gongji = value("add_gongi");
    general.add_fangyu = value("add_fangyu");
    general.WuLi = int(value("attack"));
    general.ZhiLi = int(value("wisdom"));
    general.TiLi = int(value("strength"));
    general.Star = int(value("star"));
    general.Colour = int(value("Colour"));
    general.Lv = 1;
    general.talent.TalentID = int(value("talent"));
    general.skill.ID = int(value("skill_ID"));
    generals.push_back(general);
    return general.Grid;
}

Grid Player::addEquip(EquipId id) {
    auto value = [&](const char* column) { return table("equipt").number(id, column); };
    EquipRecord equip;
    equip.Grid = newGrid();
    equip.TempID = id;
    equip.Updatlevel = int(value("QiangHLv"));
    for (const char* column : {"BaseAttitude_1", "BaseAttitude_2"})
        if (Count attribute = value(column); attribute > 0)
            equip.attributes.push_back({int(table("attribute").number(attribute, "type")), table("attribute").number(attribute, "value")});
    equips.push_back(equip);
    return equip.Grid;
}

/// The functions that are open at the lord's level and VIP level, a bit each.
static Count openFunctions(const MainDataRecord& main) {
    Count open = 0;
    for (auto row : table("vipfunction").ids()) {
        Count level = table("vipfunction").number(row, "PlayerLv", -1), vip = table("vipfunction").number(row, "Segment1", -1);
        if ((level >= 0 && main.level >= level) || (vip >= 0 && main.vip >= vip)) open |= Count(1) << (toNumber(row, 1) - 1);
    }
    return open;
}

void Player::pushChanges() {
    main.VIP_Limite = openFunctions(main);
    if (!carry) return;
    if (!(main == known.main)) {
        Json now = codec::write(main), before = codec::write(known.main);
        Json::List changes;
        for (int index = 1; std::size_t place = placeOfIndex(index); ++index) {
            bool extra = hasExtraValue(index);
            if (now[place - 1] == before[place - 1] && (!extra || now[place] == before[place])) continue;
            Json::List change{index, now[place - 1]};
            if (extra) change.push_back(now[place]);
            changes.push_back(std::move(change));
        }
        known.main = main;
        pushBody(MS_C_UPDATE_BASE, {1, std::move(changes)});
    }
    pushList(*this, MS_C_UPDATEITEMBAG_RETURN, items, known.items, [](auto& changes, ItemRecord gone) {
        gone.Count = 0;
        changes.push_back(gone);
    });
    pushList(*this, MS_C_UPDATEEQUIPBAG_RETURN, equips, known.equips, [](auto& changes, EquipRecord gone) {
        gone.TempID = {};
        changes.push_back(gone);
    });
    // Generals are never taken away by a push.
    pushList(*this, MS_C_UPDATEGENERALBAG_RETURN, generals, known.generals, [](auto&, const GeneralRecord&) {});
}

void Player::settle() {
    main.VIP_Limite = openFunctions(main);
    known = {main, generals, items, equips};
}

Json Player::save() const {
    Json::Fields out = saved;
    auto set = [&](const std::string& name, Json value) {
        std::erase_if(out, [&](const auto& field) { return field.first == name; });
        out.emplace_back(name, std::move(value));
    };
    set("id", id.value);
    set("main", codec::write(main));
    set("generals", codec::write(generals));
    set("items", codec::write(items));
    set("equips", codec::write(equips));
    set("matrix", codec::write(matrix));
    set("lastGrid", lastGrid);
    for (const auto& [name, record] : records) set(name, record->save());
    return out;
}

void Player::load(const Json& from) {
    saved = from.fields();
    codec::read(from["main"], main);
    codec::read(from["generals"], generals);
    codec::read(from["items"], items);
    codec::read(from["equips"], equips);
    codec::read(from["matrix"], matrix);
    codec::read(from["lastGrid"], lastGrid);
}
