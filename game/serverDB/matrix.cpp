// The cache of the formation. Positions are found by their number, so their order in a reply does not matter.
#include "game/serverDB/matrix.h"

#include <algorithm>

#include "game/serverDB/general.h"

ServerCache<Matrix> server_matrixDB;

static bool exists(Slot slot) { return slot.value >= 1 && slot.value <= 6; }

/// The first position that `test` accepts, or an empty record.
template <class Test>
static const MatrixSlot& first(const Matrix& matrix, Test test) {
    static const MatrixSlot none;
    auto found = std::find_if(matrix.begin(), matrix.end(), test);
    return found == matrix.end() ? none : *found;
}

static const MatrixSlot& findPosition(const Matrix& matrix, Position position) {
    return first(matrix, [&](const MatrixSlot& one) { return one.Grid == position; });
}

static const MatrixSlot& findWearer(const Matrix& matrix, Grid equip) {
    return first(
        matrix, [&](const MatrixSlot& one) { return equip && std::ranges::count(one.equipgrid, equip); });
}

bool Matrix::IsShangZhen(Grid general) const { return general && GetMatrixDBByWJ(general); }
bool Matrix::IsShangZhenEquip(Grid equip) const { return bool(findWearer(*this, equip).Grid); }
Grid Matrix::GetGeneralGrid(Position position) const { return findPosition(*this, position).generalgrid; }
Grid Matrix::GetGeneralGridByEquipGrid(Grid equip) const { return findWearer(*this, equip).generalgrid; }

Grid Matrix::GetEquipGrid(Position position, Slot slot) const {
    const MatrixSlot& found = findPosition(*this, position);
    return found.Grid && exists(slot) ? found.equipgrid[slot.value - 1] : locked;
}

Position Matrix::GetMatrixDBByWJ(Grid general) const {
    return first(*this, [&](const MatrixSlot& one) { return one.generalgrid == general; }).Grid;
}

std::vector<Grid> Matrix::GetEquipListByGeneralGrid(Grid general) const {
    const MatrixSlot& found = findPosition(*this, GetMatrixDBByWJ(general));
    return found.Grid ? std::vector(found.equipgrid.begin(), found.equipgrid.end()) : std::vector<Grid>();
}

std::vector<Grid> Matrix::GetWJGridInMatrix() const {
    std::vector<Grid> generals;
    for (const MatrixSlot& one : *this)
        if (one.generalgrid) generals.push_back(one.generalgrid);
    return generals;
}

void Matrix::SetGeneralGrid(Grid general, Position position) {
    for (MatrixSlot& one : *this)
        if (one.Grid == position) one.generalgrid = general;
}

void Matrix::SetEquipGrid(Grid equip, Position position, Slot slot) {
    for (MatrixSlot& one : *this)
        if (one.Grid == position && exists(slot)) one.equipgrid[slot.value - 1] = equip;
}

void Matrix::DeleteEquipByEquipGrid(Grid equip, Slot slot) {
    if (!exists(slot)) return;
    for (MatrixSlot& one : *this)
        if (one.equipgrid[slot.value - 1] == equip) {
            one.equipgrid[slot.value - 1] = {};
            return;
        }
}

std::array<MatrixFighter, 6> getMatrixForFight() {
    std::array<MatrixFighter, 6> fighters;
    auto at = [](int position) {
        Grid general = server_matrixDB->GetGeneralGrid(Position(position));
        return MatrixFighter{general, server_generalDB->GetTempIdByGrid(general)};
    };
    std::size_t next = 0;
    for (int position = 5; position > 0; --position)
        if (auto fighter = at(position); fighter.GID) fighters[next++] = fighter;
    fighters[5] = at(6);
    return fighters;
}
