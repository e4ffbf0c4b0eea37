// The server pushes the changes of a training before it replies, and then this screen redraws the current
// page. So the callbacks of the pages need not redraw it.
#include "game/Main/Wujiang/GeneralOptLayer.h"

#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/serverDB/item.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/matrix.h"

namespace generals {

namespace {
enum Tab { Train, Relations, Attributes };
constexpr std::array makers{CreateGeneralTrainLayer, CreateGeneralRelationLayer, CreateGeneralAttrLayer};
} // namespace

GeneralOptLayer::GeneralOptLayer(BrowseList list)
    : Screen("WujiangOperateLayer"),
      card(subview("Panel_BaseInfo"), std::move(list), [this] { pages.show(); }),
      pages({&widget("box_py"), &widget("box_yf"), &widget("box_attr")}, widget("Panel_Pages"),
            [this](int tab) { return makers[std::size_t(tab)](card); }) {
    onTap("btn_back", [this] { remove(); });
    for (auto* changed : {&server_generalDB.changed, &server_mainDB.changed, &server_itemDB.changed,
                          &server_matrixDB.changed, &g_MainZhuanJingTable.changed})
        life.keep(changed->listen([this](Change) {
            card.UpdateBaseInfo();
            pages.show();
        }));

    bool guardian = GetGeneralTypeByGrid(card.GetCurGeneralGrid()) == GeneralType::HuFa;
    if (guardian) {
        widget("box_attr").position = widget("box_py").position;
        setShown("box_py", false);
        setShown("box_yf", false);
    }
    pages.choose(guardian ? Attributes : Train);
    AddCoinBar(*this, EnumLayerType_ZhuJiang_PeiYang);
    createMainBtnLayer(*this);
}

} // namespace generals
