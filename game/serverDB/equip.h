// The lord's equipment, treasures and spirit treasures, including what his generals wear.
#pragma once

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

struct Matrix;

/// One of a piece's bonuses. The first two belong to the piece itself, the others come from reforging.
struct EquipAttribute {
    int Type = -1; ///< -1: no bonus
    Count Value = 0;
    Count Add_Value = 0;   ///< what reforging has added
    double Add_Valued = 0; ///< result of the last reforge, until it is accepted or rejected; otherwise 0

    bool operator==(const EquipAttribute&) const = default;
};
template <>
inline constexpr auto wire<EquipAttribute> =
    fields<&EquipAttribute::Type, &EquipAttribute::Value, &EquipAttribute::Add_Value,
           &EquipAttribute::Add_Valued>;

struct EquipRecord {
    ::Grid Grid;
    EquipId TempID;
    int Updatlevel = 0;  ///< strengthening level; -1 counts as 0, but a spirit treasure's icon shows it as -1
    int xilianTimes = 0; ///< for equipment: how often it was reforged; for a treasure: its stars
    Count exp = 0;       ///< experience of a treasure
    std::vector<EquipAttribute> attributes;

    bool operator==(const EquipRecord&) const = default;
};
template <>
inline constexpr auto wire<EquipRecord> =
    fields<&EquipRecord::Grid, fields<nullptr, nullptr, nullptr>, &EquipRecord::TempID, nullptr, nullptr,
           nullptr,
           fields<nullptr, nullptr, nullptr, &EquipRecord::Updatlevel, nullptr, nullptr, nullptr,
                  &EquipRecord::xilianTimes, nullptr, nullptr, &EquipRecord::exp, &EquipRecord::attributes>>;

/// The lord's equipment. For a piece that he does not have, the functions return an empty id, 0 or an empty
/// list.
struct Equips : GridList<EquipRecord> {
    EquipId GetTempIdByGrid(::Grid grid) const { return get(grid).TempID; }
    int GetLevelByGrid(::Grid grid) const { return get(grid).Updatlevel; }
    int GetXLTimes(::Grid grid) const { return get(grid).xilianTimes; }
    Count GetExpByGrid(::Grid grid) const { return get(grid).exp; }
    const std::vector<EquipAttribute>& GetStrengthenByGrid(::Grid grid) const { return get(grid).attributes; }

    /// The first piece of this kind.
    ::Grid GetGridByTempId(EquipId equip) const { return first(&EquipRecord::TempID, equip).Grid; }
    int GetEquipNumberByTempId(EquipId equip) const;
    /// Like GetEquipNumberByTempId(), but without pieces that are worn in this formation.
    int GetEquipNumByTempId(EquipId equip, const Matrix& formation) const;
};

extern ServerCache<Equips> server_equipDB;
