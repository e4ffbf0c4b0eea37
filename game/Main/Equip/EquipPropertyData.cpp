// A piece's row names its attributes. Their values for level 0 are in the table `attribute`. The values for
// all other levels are in `attributincremental`: they are totals, not increases.
#include "game/Main/Equip/EquipPropertyData.h"

#include <algorithm>
#include <set>

#include <fmt/format.h>

#include "game/Base/kinds.h"
#include "game/Main/Equip/EquipLogic.h"
#include "game/serverDB/matrix.h"

namespace equipment {

Bonus::Bonus(Count attribute, int level) {
    TableRow row = table("attribute").getDataById(attribute);
    if (!row) return;
    type = int(row.number("type"));
    name = row.text("name");
    des = row.text("des");
    value = row.fraction("value");
    share = row.number("valuse_method") != 0 && row.number("valuse_method") != 2;
    if (level > 0)
        value = table("attributincremental")
                    .getDataById(attribute)
                    .fraction({"Inc_Att_#", std::min(level, MAX_PLAYER_LEVEL)}, value);
}

std::string Bonus::text() const {
    return share ? fmt::format("{:.12g}%", value * 100) : fmt::format("{:.12g}", value);
}

static std::vector<Bonus> bonusesAt(const std::vector<Count>& attributes, int level) {
    std::vector<Bonus> bonuses;
    for (Count attribute : attributes)
        if (Bonus bonus{attribute, level}) bonuses.push_back(bonus);
    return bonuses;
}

static std::vector<Bonus> gained(const std::vector<Bonus>& before, std::vector<Bonus> after) {
    for (std::size_t i = 0; i < after.size(); ++i) after[i].value -= before[i].value;
    return after;
}

std::vector<Bonus> GetBaseInfo(Piece piece, int level) {
    return bonusesAt(piece.row.numbersAcross("BaseAttitude_#"), level);
}

std::vector<Bonus> GetXLInfo(Piece piece, int stars) {
    return bonusesAt(piece.row.numbersAcross("XiLAttitude_#"), stars);
}

std::vector<Bonus> GetValueByLvID(Piece piece, int from, int to) {
    return gained(GetBaseInfo(piece, from), GetBaseInfo(piece, to));
}

std::vector<Bonus> GetValueRefineByLvID(Piece piece, int from, int to) {
    return gained(GetXLInfo(piece, from), GetXLInfo(piece, to));
}

std::vector<Unlock> GetUnLockValueInfo(Piece piece) {
    constexpr int unlockCount = 4;
    std::vector<Unlock> unlocks;
    for (int k = 1; k <= unlockCount; ++k)
        if (Bonus bonus{piece.row.number({"QiangHAtti_#", k})})
            unlocks.push_back({int(piece.row.number({"QiangHLv_#", k})), bonus});
    return unlocks;
}

std::vector<Bonus> GetUnLockInfo(Piece piece) {
    std::vector<Bonus> reached;
    for (const Unlock& unlock : GetUnLockValueInfo(piece)) {
        if (unlock.f_lv > GetCurLvByGird(piece)) continue;
        if (!reached.empty() && reached.front().type == unlock.bonus.type)
            reached.front().value += unlock.bonus.value;
        else
            reached.push_back(unlock.bonus);
    }
    return reached;
}

std::string_view GetUnlockDesByGridLv(Piece piece, int level) {
    std::string_view words;
    for (const Unlock& unlock : GetUnLockValueInfo(piece))
        if (unlock.f_lv <= level) words = unlock.bonus.des;
    return words;
}

std::string_view GetSuitNameByGird(Piece piece) {
    return table("suit").getDataById(GetSuitID(piece)).text("SuitName");
}

std::vector<SuitPiece> GetSuitInfo(SuitId suit, std::span<const EquipId> worn) {
    std::vector<SuitPiece> pieces;
    for (Count equip : table("suit").getDataById(suit).numbersAcross("EquipID_#"))
        pieces.push_back({EquipId(equip), std::ranges::count(worn, EquipId(equip)) > 0});
    return pieces;
}

std::vector<SuitPiece> GetSuitInfoByGrid(Grid grid) {
    std::vector<EquipId> worn;
    if (Position position = positionOf(grid))
        for (int slot = 1; slot <= slotCount; ++slot)
            worn.push_back(GetTempID(server_matrixDB->GetEquipGrid(position, Slot(slot))));
    return GetSuitInfo(GetSuitID(grid), worn);
}

std::vector<SuitBonus> GetSuitLiveInfo(SuitId suit, std::span<const SuitPiece> pieces) {
    TableRow row = table("suit").getDataById(suit);
    auto worn = std::ranges::count(pieces, true, &SuitPiece::bLive);
    return {{2, worn >= 2, bonusesAt(row.numbersAcross("SuitAttitude2_#"), 0)},
            {3, worn >= 3, bonusesAt(row.numbersAcross("SuitAttitude3_#"), 0)},
            {4, worn >= 4, bonusesAt(row.numbersAcross("SuitAttitude4_#"), 0)}};
}

std::vector<Bonus> bonusesOf(std::span<const EquipRecord> worn) {
    std::vector<Bonus> all;
    auto add = [&](const std::vector<Bonus>& more) { all.insert(all.end(), more.begin(), more.end()); };
    std::vector<EquipId> equips;
    std::set<SuitId> suits;
    for (Piece piece : worn) {
        add(GetBaseInfo(piece, GetCurLvByGird(piece)));
        for (const Unlock& unlock : GetUnLockValueInfo(piece))
            if (unlock.f_lv <= GetCurLvByGird(piece)) all.push_back(unlock.bonus);
        if (GetTypeByGrid(piece) == E_BAGITEM_TYPE_TREASURE && GetStarLvByGrid(piece) > 0)
            add(GetXLInfo(piece, GetStarLvByGrid(piece)));
        for (const EquipAttribute& line : piece.record.attributes) {
            Bonus& reforged = all.emplace_back();
            reforged.type = line.Type;
            reforged.value = double(line.Add_Value);
        }
        equips.push_back(GetTempID(piece));
        if (GetSuitID(piece)) suits.insert(GetSuitID(piece));
    }
    for (SuitId suit : suits)
        for (const SuitBonus& group : GetSuitLiveInfo(suit, GetSuitInfo(suit, equips)))
            if (group.bLive) add(group.bonuses);
    return all;
}

} // namespace equipment
