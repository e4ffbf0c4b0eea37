// Every call builds its list anew from the caches. Lists are sorted by arrays of keys, in ascending order.
// Pieces with equal keys keep their order.
#include "game/Main/Equip/EquipListData.h"

#include <algorithm>
#include <array>

#include "game/Main/Equip/EquipLogic.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/serverDB/matrix.h"

namespace equipment {

int GetCurLvByGird(Piece piece) {
    int level = piece.record.Updatlevel;
    return GetTypeByGrid(piece) == E_BAGITEM_TYPE_LINGBAO ? level : std::max(0, level);
}

bool CheckBEquipedByGird(Grid grid) { return server_matrixDB->IsShangZhenEquip(grid); }

static const GeneralRecord* wearerOf(Grid grid) {
    Grid general = server_matrixDB->GetGeneralGridByEquipGrid(grid);
    return general ? server_generalDB->find(general) : nullptr;
}

std::optional<std::string> GetEquipedName(Grid grid) {
    const GeneralRecord* wearer = wearerOf(grid);
    if (!wearer) return {};
    return generals::GetGeneralName(wearer->Grid);
}

ENUM_TYPE_BOX boxOf(Piece piece) {
    if (wearerOf(piece.record.Grid)) return ENUM_TYPE_BOX_EQUIPED;
    switch (GetTypeByGrid(piece)) {
        case E_BAGITEM_TYPE_EQUIP:
        case E_BAGITEM_TYPE_SUIT: return ENUM_TYPE_BOX_EQUIP;
        case E_BAGITEM_TYPE_TREASURE: return ENUM_TYPE_BOX_TREASURE;
        case E_BAGITEM_TYPE_LINGBAO: return ENUM_TYPE_BOX_LINGBAO;
        default: return {};
    }
}

std::vector<Grid> GetTableDataByType(ENUM_TYPE_BOX box) {
    std::vector<Grid> grids;
    for (const EquipRecord& record : *server_equipDB)
        if (box && boxOf(record) == box) grids.push_back(record.Grid);
    return grids;
}

namespace {

using Keys = std::array<Count, 4>;

Keys bestFirst(Piece piece) {
    bool treasure = GetTypeByGrid(piece) == E_BAGITEM_TYPE_TREASURE;
    return {-Count(GetCurLvByGird(piece)), treasure ? -Count(GetStarLvByGrid(piece)) : 0,
            -GetColorLvByGrid(piece), -GetColorByGrid(piece)};
}

Keys poorestFirst(Piece piece) {
    return {GetCurLvByGird(piece), GetColorLvByGrid(piece), GetColorByGrid(piece), GetStarLvByGrid(piece)};
}

Keys byPlace(Piece piece) { return {positionOf(piece.record.Grid).value, GetExampleByGrid(piece).value}; }

std::vector<Grid> sorted(std::vector<Grid> grids, Keys (*keysOf)(Piece)) {
    std::vector<std::pair<Keys, Grid>> keyed;
    for (Grid grid : grids) keyed.emplace_back(keysOf(grid), grid);
    std::ranges::stable_sort(keyed, {}, &std::pair<Keys, Grid>::first);
    std::ranges::transform(keyed, grids.begin(), &std::pair<Keys, Grid>::second);
    return grids;
}

bool serves(Piece piece, const Purpose& purpose) {
    switch (purpose.mode) {
        case ENUM_EQUIP_LAYER_OPRATER_TYPE_TREASURE_SLECTED: return feeds(piece, purpose.target);
        case ENUM_EQUIP_LAYER_OPRATER_TYPE_MATRIX_EQUIP: return fits(piece, purpose.position, purpose.slot);
        default: return true;
    }
}

} // namespace

std::vector<Grid> GetEquipDataByType(ENUM_TYPE_BOX box) {
    if (box == ENUM_TYPE_BOX_EQUIPED) return {};
    std::vector<Grid> grids = GetTableDataByType(box);
    std::ranges::sort(grids); // in the bag, the older of two equal pieces comes first
    return sorted(std::move(grids), bestFirst);
}

std::vector<Grid> GetListDataByType(ENUM_TYPE_BOX box, const Purpose& purpose) {
    std::vector<Grid> grids = GetTableDataByType(box);
    std::erase_if(grids, [&](Grid grid) { return !serves(grid, purpose); });
    bool food = purpose.mode == ENUM_EQUIP_LAYER_OPRATER_TYPE_TREASURE_SLECTED;
    return sorted(std::move(grids), box == ENUM_TYPE_BOX_EQUIPED ? byPlace : food ? poorestFirst : bestFirst);
}

Grid pageFrom(Grid grid, ENUM_TYPE_BOX box, int step) {
    std::vector<Grid> grids = GetTableDataByType(box);
    if (box == ENUM_TYPE_BOX_EQUIPED)
        std::erase_if(
            grids, [kind = GetTypeByGrid(grid)](Grid other) { return GetTypeByGrid(other) != kind; });
    auto found = std::ranges::find(grids, grid);
    return found == grids.end() ? Grid() : nthOrEmpty(grids, found - grids.begin() + 1 + step);
}

} // namespace equipment
