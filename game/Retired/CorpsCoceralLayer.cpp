// A mock-up of a chamber of commerce for the legion. Its buttons send nothing.
#include "engine/log.h"
#include "game/Common/cells.h"
#include "game/Common/popup.h"
#include "game/Retired/screens.h"

namespace retired {

namespace {

class CorpsFunctionTipLayer : public Popup {
public:
    explicit CorpsFunctionTipLayer(Life& opener)
        : Popup(opener, "Image/CorpsShanghui_3.json", "Image_bg", "Button_return") {
        onTap("Button_right1", [] { engine::log("+1"); });
        onTap("Button_left2", [] { engine::log("-1"); });
        onTap("Button_left1", [] { engine::log("+10"); });
        onTap("Button_right2", [] { engine::log("-10"); });
    }
};

class CorpsCoceralLayer : public Screen {
public:
    CorpsCoceralLayer() : Screen("Image/CorpsShanghuiLayer.json") {
        onTap("Button_return", [this] { remove(); });
        for (const char* button : {"Button_refresh", "Button_left", "Button_right", "Button_shangjia"})
            onTap(button, [] {});
        CellList goods{widget<engine::ListView>("ListView_item"),
                       "Image/CorpsShanghui_Item.json",
                       {"Image_ShopItem1", "Image_ShopItem1_0"}};
        goods.fill(2, [this](View cell, int) {
            cell.onTap([this] { showPopup<CorpsFunctionTipLayer>(life, layerTip_Tag); });
        });
    }
};

} // namespace

void ShowCorpsCoceralLayer() { PushUILayer<CorpsCoceralLayer>(layerCorpsShop_Tag); }

} // namespace retired
