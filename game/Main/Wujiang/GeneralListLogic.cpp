// Generals that are equal in every other way are sorted by id, so that their order never changes by itself.
#include "game/Main/Wujiang/GeneralListLogic.h"

#include <algorithm>
#include <tuple>
#include <unordered_map>

#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/serverDB/item.h"
#include "game/serverDB/matrix.h"

namespace generals {

namespace {

auto rank(Grid grid) {
    const GeneralRecord& one = server_generalDB->get(grid);
    return std::tuple(one.MainStay, one.GoOut, one.Lv, one.Star, one.danyaoLv, one.Colour, -grid.value);
}

bool comesBefore(const GeneralListEntry& one, const GeneralListEntry& other) {
    if (one.State != other.State) return one.State > other.State;
    if (one.State == GeneralListEntry::Owned) return rank(one.Grid) > rank(other.Grid);
    return one.HaveNum != other.HaveNum ? one.HaveNum > other.HaveNum : one.GeneralId < other.GeneralId;
}

std::unordered_map<GeneralId, ItemId> soulsOfGenerals() {
    std::unordered_map<GeneralId, ItemId> souls;
    for (TableRow soul : table("item").getArrDataByField("item_type", E_BAGITEM_TYPE_GENERALFRAGMENT))
        souls.emplace(soul.id<GeneralId>("event_para_B"), soul.id<ItemId>());
    return souls;
}

} // namespace

bool Filter::admits(GeneralId general) const {
    bool guardian = GetGeneralType(general) == GeneralType::HuFa;
    if (kind == GeneralType::HuFa) return guardian;
    return !guardian && (row == GeneralPos::All || row == GetGeneralPos(general));
}

Summons::Summons(ItemId soul) {
    TableRow row = table("item").getDataById(soul);
    general = row.id<GeneralId>("event_para_B");
    HaveNum = server_itemDB->GetItemNumberByTempId(soul);
    NeedNum = row.number("event_para_A");
    silver = row.number("event_para_C");
}

std::vector<GeneralListEntry> GetGeneralList(Filter filter) {
    auto souls = soulsOfGenerals();
    std::vector<GeneralListEntry> list;
    for (TableRow row : table("general").rows()) {
        auto general = row.id<GeneralId>();
        if (!filter.admits(general)) continue;
        if (Grid grid = server_generalDB->GetGridByTempId(general)) {
            list.push_back({.State = GeneralListEntry::Owned, .GeneralId = general, .Grid = grid});
        } else if (souls.contains(general) && GetGeneralType(general) != GeneralType::Main) {
            Summons summons(souls[general]);
            bool enough = summons.HaveNum >= summons.NeedNum;
            list.push_back({.State = enough ? GeneralListEntry::Summonable : GeneralListEntry::Short,
                            .GeneralId = general,
                            .ItemId = souls[general],
                            .HaveNum = summons.HaveNum,
                            .NeedNum = summons.NeedNum});
        }
    }
    std::ranges::sort(list, comesBefore);
    return list;
}

std::vector<GeneralListEntry> MakeGeneraListByRule(Filter filter) {
    auto list = GetGeneralList(filter);
    auto first = std::ranges::find(list, GeneralListEntry::Short, &GeneralListEntry::State);
    if (first != list.end()) list.insert(first, (first - list.begin()) % 2 ? 1 : 2, GeneralListEntry{});
    return list;
}

std::vector<Grid> GetGeneralGridListByTypeAndPos(Filter filter, bool inFormation) {
    std::vector<Grid> grids;
    if (!inFormation) {
        for (const GeneralListEntry& one : GetGeneralList(filter))
            if (one.State == GeneralListEntry::Owned) grids.push_back(one.Grid);
        return grids;
    }
    for (Grid grid : server_matrixDB->GetWJGridInMatrix())
        if (GetGeneralTypeByGrid(grid) == filter.kind) grids.push_back(grid);
    std::ranges::sort(grids, std::greater(), rank);
    return grids;
}

BrowseList::BrowseList(Grid general, GeneralPos row, bool fromFormation) {
    GeneralType kind = server_generalDB->find(general) ? GetGeneralTypeByGrid(general) : GeneralType::Main;
    grids = GetGeneralGridListByTypeAndPos({kind, row}, fromFormation);
    std::erase_if(grids, [kind](Grid grid) { return GetGeneralTypeByGrid(grid) != kind; });
    if (auto opened = std::ranges::find(grids, general); opened != grids.end())
        current = int(opened - grids.begin());
}

Grid BrowseList::GetCurGeneralGrid() const { return nthOrEmpty(grids, current + 1); }

bool BrowseList::hasStep(int step) const { return current + step >= 0 && current + step < std::ssize(grids); }

void BrowseList::SetCurGeneralIdx(int step) {
    if (hasStep(step)) current += step;
}

} // namespace generals
