// The rules for wearing equipment. The built-in server checks formations by the same rules.
#include "game/Main/Equip/EquipLogic.h"

#include <algorithm>

#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Rules/say.h"
#include "game/serverDB/matrix.h"

namespace equipment {

Position positionOf(Grid grid) {
    for (const MatrixSlot& place : *server_matrixDB)
        if (grid && std::ranges::count(place.equipgrid, grid)) return place.Grid;
    return {};
}

bool fits(Piece piece, Position position, Slot slot) {
    return GetExampleByGrid(piece) == (position == guardianPosition ? Slot() : slot);
}

bool levelReaches(Piece piece, const GeneralRecord& general) {
    return generals::GetGeneralLv(general) >= GetColorLvByGrid(piece);
}

bool sameAttributeType(Piece one, Piece other) {
    auto type = [](Piece piece) {
        return table("attribute").getDataById(piece.row.number("BaseAttitude_1")).text("type");
    };
    return type(one) == type(other);
}

bool CheckBEquip(Grid grid, Position position, Slot slot) {
    Grid wearer = server_matrixDB->GetGeneralGrid(position);
    if (!wearer) return false;
    if (!levelReaches(grid, server_generalDB->get(wearer))) {
        createTimeLayer(server_generalDB->IsMainGeneral(wearer) ? "主公，您的等级小于装备品级，无法穿戴！"
                                                                : "武将等级小于装备品级，无法穿戴！");
        return false;
    }
    Grid replaced = server_matrixDB->GetEquipGrid(position, slot);
    if (position == guardianPosition &&
        std::ranges::any_of(server_matrixDB->GetEquipListByGeneralGrid(wearer), [&](Grid worn) {
            return worn && worn != replaced && sameAttributeType(worn, grid);
        })) {
        createTimeLayer("相同属性的灵宝不能一起装备");
        return false;
    }
    Matrix& formation = server_matrixDB.edit();
    formation.DeleteEquipByEquipGrid(grid, slot);
    formation.SetEquipGrid(grid, position, slot);
    return true;
}

bool feeds(Piece food, Piece treasure) {
    return GetTypeByGrid(food) == E_BAGITEM_TYPE_TREASURE &&
           GetTypeByGrid(treasure) == E_BAGITEM_TYPE_TREASURE && food.record.Grid != treasure.record.Grid &&
           GetExampleByGrid(food) == GetExampleByGrid(treasure);
}

} // namespace equipment
