// The list of generals follows the caches of the generals and the bag, even while a general's pages cover it.
// When it is uncovered, it keeps its filter and scroll position.
#include "game/Main/Wujiang/GeneralListLayer.h"

#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Main/Wujiang/doors.h"
#include "game/Main/Wujiang/popups.h"
#include "game/serverDB/general.h"
#include "game/serverDB/item.h"

namespace generals {

/// The filters of the list's tabs, in their order.
static constexpr Filter allFilters[] = {
    {GeneralType::General, GeneralPos::All},
    {GeneralType::General, GeneralPos::Front},
    {GeneralType::General, GeneralPos::Middle},
    {GeneralType::General, GeneralPos::Behind},
    {GeneralType::HuFa, GeneralPos::All}};

GeneralListLayer::GeneralListLayer()
    : Screen("WujiangListLayer"),
      filters(
          {&widget("box_wujianglist_all"), &widget("box_wujianglist_before"), &widget("box_wujianglist_mid"),
           &widget("box_wujianglist_after"), &widget("box_wujianglist_hufa")},
          [this](int) {
              list.toStart();
              UpdateGeneralListView();
          }) {
    onTap("btn_wujianglist_back", [this] { remove(); });
    life.keep(server_generalDB.changed.listen([this](Change) { UpdateGeneralListView(); }));
    life.keep(server_itemDB.changed.listen([this](Change) { UpdateGeneralListView(); }));
    AddCoinBar(*this, EnumLayerType_General);
    createMainBtnLayer(*this);
    filters.again = true;
    filters.choose(0);
}

Filter GeneralListLayer::filter() const { return allFilters[filters.chosen()]; }

void GeneralListLayer::UpdateGeneralListView() {
    fillGeneralList(list, MakeGeneraListByRule(filter()),
                    filter().kind == GeneralType::HuFa ? "以下护法尚未召唤" : "以下英雄尚未召唤",
                    [this](const GeneralListEntry& general) { open(general); });
}

void GeneralListLayer::open(const GeneralListEntry& general) {
    if (general.State == GeneralListEntry::Owned)
        ShowGeneralOpt(general.Grid, false, filter().row);
    else
        CreateGeneralCallLayer(life, general.ItemId);
}

} // namespace generals
