// The lord's formation: five positions for generals and a sixth for the guardian, each with six slots for
// what its general wears. Screens move things here first and then send the whole with SendMatrixToServer.
#pragma once

#include <array>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

/// Grids of a position: above 0 what is placed there, 0 for an empty place.
inline constexpr Grid locked{-1};

struct MatrixSlot {
    Position Grid;
    ::Grid generalgrid;
    std::array<::Grid, 6> equipgrid;

    bool operator==(const MatrixSlot&) const = default;
};
template <>
inline constexpr auto wire<MatrixSlot> =
    std::tuple{&MatrixSlot::Grid, std::tuple{&MatrixSlot::generalgrid, &MatrixSlot::equipgrid}};

struct Matrix : std::vector<MatrixSlot> {
    bool IsShangZhen(Grid general) const;
    bool IsShangZhenEquip(Grid equip) const;

    /// The general at a position; none for a position that is not there.
    Grid GetGeneralGrid(Position position) const;
    /// What lies in a slot; `locked` for one that is not there.
    Grid GetEquipGrid(Position position, Slot slot) const;
    /// The position of a general; of the first empty one for Grid(0).
    Position GetMatrixDBByWJ(Grid general) const;
    /// The general that wears a piece.
    Grid GetGeneralGridByEquipGrid(Grid equip) const;
    /// The six slots of a general; none when he is not placed.
    std::vector<Grid> GetEquipListByGeneralGrid(Grid general) const;
    /// All who are placed, the guardian included.
    std::vector<Grid> GetWJGridInMatrix() const;

    void SetGeneralGrid(Grid general, Position position);
    void SetEquipGrid(Grid equip, Position position, Slot slot);
    /// Takes a piece off whoever wears it in this slot.
    void DeleteEquipByEquipGrid(Grid equip, Slot slot);
};

extern ServerCache<Matrix> server_matrixDB;

/// A general who goes into a battle; empty for a free place.
struct MatrixFighter {
    Grid GID;
    GeneralId TempID;
    bool operator==(const MatrixFighter&) const = default;
};
/// Five generals, those of the higher positions first and the empty places last, then the guardian.
std::array<MatrixFighter, 6> getMatrixForFight();
