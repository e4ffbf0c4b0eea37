// The cache of the equipment.
#include "game/serverDB/equip.h"

#include "game/serverDB/matrix.h"

ServerCache<Equips> server_equipDB;

int Equips::GetEquipNumberByTempId(EquipId equip) const {
    return std::count_if(begin(), end(), [&](const EquipRecord& one) { return one.TempID == equip; });
}

int Equips::GetEquipNumByTempId(EquipId equip, const Matrix& formation) const {
    return std::count_if(begin(), end(), [&](const EquipRecord& one) {
        return one.TempID == equip && !formation.IsShangZhenEquip(one.Grid);
    });
}
