// Whether a single piece of equipment can be worn is not decided here, but by the rules in EquipLogic.h.
#include "game/Main/Matrix/MatrixLayerLogic.h"

#include <algorithm>
#include <tuple>

#include <fmt/format.h>

#include "game/Common/tutorial.h"
#include "game/Main/Equip/EquipLogic.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Rules/say.h"

namespace formation {

namespace {

Grid generalAt(Position position) { return server_matrixDB->GetGeneralGrid(position); }

bool isOpen(Position position, Slot slot) {
    return slotState(server_matrixDB->GetEquipGrid(position, slot)) != SlotState::Locked;
}

/// Equipment that the general at this position wears, or could put on from the bag: by grade and then by
/// level, highest first. He may have taken over pieces above his level, which he could not put on again.
std::vector<Grid> candidates(Position position, const GeneralRecord& general) {
    std::vector<const EquipRecord*> free;
    for (const EquipRecord& piece : *server_equipDB)
        if (Position worn = equipment::positionOf(piece.Grid);
            worn == position || (!worn && equipment::levelReaches(piece, general)))
            free.push_back(&piece);
    std::ranges::sort(free, std::greater(), [](const EquipRecord* piece) {
        // If two pieces are equally good, the one that is worn wins.
        return std::tuple(equipment::GetColorLvByGrid(*piece), equipment::GetCurLvByGird(*piece),
                          server_matrixDB->IsShangZhenEquip(piece->Grid), -piece->Grid.value);
    });
    std::vector<Grid> grids;
    for (const EquipRecord* piece : free) grids.push_back(piece->Grid);
    return grids;
}

std::vector<Placement> bestForGeneral(Position position, const GeneralRecord& general) {
    std::vector<Placement> best;
    for (Grid piece : candidates(position, general)) {
        Slot slot = equipment::GetExampleByGrid(piece);
        if (isOpen(position, slot) && !std::ranges::count(best, slot, &Placement::slot))
            best.push_back({piece, slot});
    }
    return best;
}

std::vector<Placement> bestForGuardian(const GeneralRecord& guardian) {
    std::vector<Slot> slots;
    for (int slot = 1; slot <= GetHufaCurrentLingBaoNums(guardian.Lv); ++slot)
        if (isOpen(guardianPosition, Slot(slot))) slots.emplace_back(slot);
    std::vector<Placement> best;
    for (Grid piece : candidates(guardianPosition, guardian))
        if (best.size() < slots.size() && equipment::GetTypeByGrid(piece) == E_BAGITEM_TYPE_LINGBAO &&
            std::ranges::none_of(
                best, [piece](Placement other) { return equipment::sameAttributeType(piece, other.piece); }))
            best.push_back({piece, {}});

    // A piece that is already worn keeps its slot. Any other takes the slot of the worn piece with the same
    // attribute, if there is one, because CheckBEquip() does not let the guardian wear both.
    for (Placement& one : best) {
        auto worn = std::ranges::find_if(slots, [&one](Slot slot) {
            Grid now = server_matrixDB->GetEquipGrid(guardianPosition, slot);
            return now && equipment::sameAttributeType(now, one.piece);
        });
        if (worn == slots.end()) continue;
        one.slot = *worn;
        slots.erase(worn);
    }
    auto next = slots.begin();
    for (Placement& one : best)
        if (!one.slot) one.slot = *next++;
    return best;
}

} // namespace

int openingLevel(Position position) { return int(globalParameter("GeneralLv", int(position.value))); }
int openingLevel(Slot slot) { return int(globalParameter("LingBaoLv", int(slot.value))); }

int GetHufaCurrentLingBaoNums(int guardianLevel) {
    int open = 0;
    while (open < slotCount && guardianLevel >= openingLevel(Slot(open + 1))) ++open;
    return open;
}

void Open_Tip_WuJiang(Position position) { createTimeLayer(fmt::format("{}级开启", openingLevel(position))); }
void Open_Tip_Equipt(Slot slot) { createTimeLayer(fmt::format("护法等级达到{}级开启", openingLevel(slot))); }

bool WujiangIsMainStay(Position position) { return server_generalDB->IsMainGeneral(generalAt(position)); }

bool CheckOpenMatrixWujiangList(Position position) {
    if (!WujiangIsMainStay(position)) return true;
    createTimeLayer("主将不能下阵");
    return false;
}

bool CheckOpenMatrixEquipList(Position position) {
    if (generalAt(position)) return true;
    if (!GetBGuide()) createTimeLayer("当前位置没有武将");
    return false;
}

GeneralType kindFor(Position position) {
    return position == guardianPosition ? GeneralType::HuFa : GeneralType::General;
}

std::vector<Grid> GetWujiangTableByType(generals::Filter filter) {
    std::vector<Grid> grids;
    for (const GeneralRecord& one : *server_generalDB)
        if (generals::GetGeneralType(one.ItemID) == filter.kind && filter.admits(one.ItemID) &&
            !server_matrixDB->IsShangZhen(one.Grid))
            grids.push_back(one.Grid);
    return grids;
}

Position startPosition(Position named) {
    constexpr int purple = 4;
    if (!named || named.value > positionCount) return Position(1);
    for (Position position(2); position < guardianPosition; ++position.value)
        if (generals::GetGeneralQuality(generals::templateOf(generalAt(position))) == purple) return position;
    return named;
}

std::vector<Placement> GetOneKeyEquipData(Position position) {
    const GeneralRecord* general = server_generalDB->find(generalAt(position));
    if (!general) return {};
    return position == guardianPosition ? bestForGuardian(*general) : bestForGeneral(position, *general);
}

void equipBest(Position position) {
    for (auto [piece, slot] : GetOneKeyEquipData(position))
        if (server_matrixDB->GetEquipGrid(position, slot) != piece)
            equipment::CheckBEquip(piece, position, slot);
}

} // namespace formation
