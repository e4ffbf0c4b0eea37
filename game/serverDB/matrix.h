// The lord's formation: five positions for generals and a sixth for the guardian, each with six slots for
// equipment. Screens change this cache first, then send all of it with SendMatrixToServer().
#pragma once

#include <array>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

/// Marks a position or slot that is not open yet. Empty ones hold Grid(0).
inline constexpr Grid locked{-1};

struct MatrixSlot {
    Position Grid;
    ::Grid generalgrid;
    std::array<::Grid, 6> equipgrid;

    bool operator==(const MatrixSlot&) const = default;
};
template <>
inline constexpr auto wire<MatrixSlot> =
    fields<&MatrixSlot::Grid, fields<&MatrixSlot::generalgrid, &MatrixSlot::equipgrid>>;

struct Matrix : std::vector<MatrixSlot> {
    bool IsShangZhen(Grid general) const;
    bool IsShangZhenEquip(Grid equip) const;

    /// The general at a position; Grid(0) if there is no such position.
    Grid GetGeneralGrid(Position position) const;
    /// The equipment in a slot; `locked` if there is no such slot.
    Grid GetEquipGrid(Position position, Slot slot) const;
    /// The position of a general; 0 if he is not in the formation. For Grid(0): the first empty position.
    Position GetMatrixDBByWJ(Grid general) const;
    /// The general that wears a piece.
    Grid GetGeneralGridByEquipGrid(Grid equip) const;
    /// The equipment in a general's six slots; empty if he is not in the formation.
    std::vector<Grid> GetEquipListByGeneralGrid(Grid general) const;
    /// All generals in the formation, including the guardian.
    std::vector<Grid> GetWJGridInMatrix() const;

    void SetGeneralGrid(Grid general, Position position);
    void SetEquipGrid(Grid equip, Position position, Slot slot);
    /// Removes a piece from the general who wears it in this slot.
    void DeleteEquipByEquipGrid(Grid equip, Slot slot);
};

extern ServerCache<Matrix> server_matrixDB;

/// A general in the team for a battle; empty for a free position.
struct MatrixFighter {
    Grid GID;
    GeneralId TempID;
    bool operator==(const MatrixFighter&) const = default;
};
/// The lord's team for a battle. The first five entries hold the generals from position 5 down to position 1,
/// without gaps: any empty entries come after the last general. The sixth entry is the guardian.
std::array<MatrixFighter, 6> getMatrixForFight();
