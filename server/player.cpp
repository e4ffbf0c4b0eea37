// Pushes what has changed in a lord's records, and saves and loads them.
#include "server/player.h"

#include "game/Network/PacketCmd.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "server/world/army.h"
#include "server/world/standing.h"

using engine::Json;

namespace {

/// Pushes new and changed entries. For each removed entry, `removed` adds an entry that tells the client to
/// remove it.
template <class Record, class Removed>
void pushList(Player& player, int id, const GridList<Record>& now, GridList<Record>& lastPushed,
              Removed removed) {
    if (now == lastPushed) return;
    std::vector<Record> changes;
    for (const Record& one : now)
        if (auto old = lastPushed.find(one.Grid); !old || !(*old == one)) changes.push_back(one);
    for (const Record& old : lastPushed)
        if (!now.find(old.Grid)) removed(changes, old);
    lastPushed = now;
    if (!changes.empty()) player.push(id, changes);
}

} // namespace

Count* Player::balanceOf(CoinId coin) {
    auto purse = purseOf(coin);
    return purse ? &(main.*purse) : nullptr;
}

bool Player::pay(CoinId coin, Count price) {
    Count* have = balanceOf(coin);
    if (!have || price < 0 || *have < price) return false;
    *have -= price;
    return true;
}

bool Player::addItem(ItemId item, Count count) {
    auto stack =
        std::find_if(items.begin(), items.end(), [&](const ItemRecord& one) { return one.ItemID == item; });
    Count have = stack == items.end() ? 0 : stack->Count;
    if (have + count < 0) return false;
    if (have + count == 0) {
        if (stack != items.end()) items.erase(stack);
    } else if (stack == items.end()) {
        ItemRecord fresh;
        fresh.Grid = newGrid();
        fresh.Type = infoOf(item).kind;
        fresh.ItemID = item;
        fresh.Count = count;
        items.push_back(fresh);
    } else {
        stack->Count += count;
    }
    return true;
}

Grid Player::addGeneral(GeneralId id) {
    GeneralRecord general;
    general.Grid = newGrid();
    general.ItemID = id;
    general.Lv = 1;
    generals.push_back(general);
    return general.Grid;
}

Grid Player::addEquip(EquipId id) {
    EquipRecord equip;
    equip.Grid = newGrid();
    equip.TempID = id;
    for (const char* column :
         {"BaseAttitude_1", "BaseAttitude_2", "XiLAttitude_1", "XiLAttitude_2", "XiLAttitude_3"}) {
        Count attribute = table("equipt").getDataById(id).number(column);
        EquipAttribute line;
        if (attribute > 0)
            line.Type = int(table("attribute").getDataById(attribute).number("type", line.Type));
        equip.attributes.push_back(line);
    }
    equips.push_back(equip);
    return equip.Grid;
}

/// The functions that the lord's level and VIP level unlock. Bit k - 1 stands for row k of `vipfunction`.
static Count openFunctions(const MainDataRecord& main) {
    Count open = 0;
    for (TableRow row : table("vipfunction").rows()) {
        Count level = row.number("PlayerLv", -1), vip = row.number("Segment1", -1);
        bool unconditional = level < 0 && vip < 0;
        if (unconditional || (level >= 0 && main.level >= level) || (vip >= 0 && main.vip >= vip))
            open |= Count(1) << (row.id() - 1);
    }
    return open;
}

void Player::updateDerived() {
    main.VIP_Limite = openFunctions(main);
    main.historyTour = Standing::of(*this).best;
    // The generals' values depend only on these records and on the lord's jobs. Code that changes the jobs
    // calls updateGenerals() itself.
    if (generals == lastPushed.generals && equips == lastPushed.equips && matrix == lastPushed.matrix &&
        main.level == lastPushed.main.level)
        return;
    updateGenerals(*this);
}

void Player::pushChanges() {
    updateDerived();
    if (!sendPush) return;
    if (!(main == lastPushed.main)) {
        Json now = codec::write(main), before = codec::write(lastPushed.main);
        Json::List changes;
        for (int index = 1; std::size_t place = wirePosition(index); ++index) {
            bool extra = hasExtraValue(index);
            if (now[place - 1] == before[place - 1] && (!extra || now[place] == before[place])) continue;
            changes.push_back(
                extra ? Json::List{index, now[place - 1], now[place]} : Json::List{index, now[place - 1]});
        }
        lastPushed.main = main;
        pushBody(MS_C_UPDATE_BASE, {1, std::move(changes)});
    }
    pushList(*this, MS_C_UPDATEITEMBAG_RETURN, items, lastPushed.items, [](auto& changes, ItemRecord gone) {
        gone.Count = 0;
        changes.push_back(gone);
    });
    pushList(
        *this, MS_C_UPDATEEQUIPBAG_RETURN, equips, lastPushed.equips, [](auto& changes, EquipRecord gone) {
            gone.TempID = {};
            changes.push_back(gone);
        });
    lastPushed.matrix = matrix;
    // Generals cannot be removed by a push.
    pushList(*this, MS_C_UPDATEGENERALBAG_RETURN, generals, lastPushed.generals,
             [](auto&, const GeneralRecord&) {});
}

void Player::settle() {
    updateDerived();
    lastPushed = {main, generals, items, equips, matrix};
}

Json Player::save() const {
    Json::Fields out = loaded.fields();
    auto set = [&](const std::string& name, Json value) {
        std::erase_if(out, [&](const auto& field) { return field.first == name; });
        out.emplace_back(name, std::move(value));
    };
    set("id", id.value);
    set("main", saved::write(main));
    set("generals", saved::write(generals));
    set("items", saved::write(items));
    set("equips", saved::write(equips));
    set("matrix", saved::write(matrix));
    set("lastGrid", lastGrid);
    for (const auto& [name, record] : records) set(name, record->save());
    return out;
}

bool Player::load(const Json& from) {
    loaded = from;
    records.clear();
    for (const auto& [name, make] : kinds())
        if (make && !from[name].isNull() && !(records[name] = make())->load(from[name])) return false;
    return !from["main"].isNull() && saved::read(from["main"], main) &&
           saved::readField(from, "generals", generals) && saved::readField(from, "items", items) &&
           saved::readField(from, "equips", equips) && saved::readField(from, "matrix", matrix) &&
           saved::readField(from, "lastGrid", lastGrid);
}

Player::Kinds& Player::kinds() {
    // The lord's own fields are saved beside the records, so their names are reserved.
    static Kinds all{{"id", {}},     {"main", {}},   {"generals", {}}, {"items", {}},
                     {"equips", {}}, {"matrix", {}}, {"lastGrid", {}}};
    return all;
}
