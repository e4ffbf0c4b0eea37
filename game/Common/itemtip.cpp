// Only one bubble is open at a time, and it stays inside the screen. It closes when its icon disappears.
#include "game/Common/itemtip.h"

#include <fmt/format.h>

#include "engine/label.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace {

/// The last line of the bubble: how many the lord has, or a monster's level.
std::string lastLine(ItemId item) { return fmt::format("持有:{}", numberOwned(item)); }
std::string lastLine(CoinId coin) { return fmt::format("持有:{}", GetCoinNum(coin)); }
std::string lastLine(MonsterId monster) {
    return fmt::format("LV.{}", table("monst").getDataById(monster).number("Level"));
}

std::string title(MonsterId monster) {
    return fmt::format("{}({})", infoOf(monster).name, table("monst").getDataById(monster).text("Military"));
}
template <class Id>
std::string title(Id id) {
    return std::string(infoOf(id).name);
}

class ItemTipLayer : public Screen {
public:
    ItemTipLayer(Node& icon, const Subject& subject, TipPosType corner) : Screen("ItemTipLayer") {
        auto& panel = widget("Panel_ItemTip");
        auto& text = widget<Label>("Label_Desc");
        std::visit(
            [&](auto id) {
                setText("Label_Name", title(id));
                text.setText(infoOf(id).description);
                setText("Label_Text", lastLine(id));
                MakeHeadIcon(widget<Sprite>("Image_Icon"), id);
            },
            subject);
        // The bubble grows with the description.
        float more = std::max(0.f, text.size.height - roomForText);
        panel.size.height += more;
        widget("Image_BG").size.height += more;
        widget("Image_BG").position.y += more / 2;
        for (auto name : {"Label_Name", "Label_Desc", "Image_Icon"}) widget(name).position.y += more;

        // The bubble is above or below the icon, and extends to the right or left from the icon's middle.
        Rect around = icon.toStage().boundingBoxOf(icon.area()), screen = Stage::current().visibleArea();
        bool right = corner == TipPosType::RightTop || corner == TipPosType::RightBottom;
        bool top = corner == TipPosType::LeftTop || corner == TipPosType::RightTop;
        Vec place{around.middle().x - (right ? 0 : panel.size.width),
                  top ? around.top() : around.y - panel.size.height};
        if (place.y + panel.size.height > screen.top()) place.y = around.y - panel.size.height;
        panel.position = {
            std::clamp(place.x, screen.x, std::max(screen.x, screen.right() - panel.size.width)),
            std::max(place.y, screen.y)};
        run(every(0, [this, icon = Handle<Node>(icon)] {
            if (!icon) remove();
        }));
    }

private:
    static constexpr float roomForText = 54;
};

} // namespace

void CreateItemTipLayer(Node& icon, Subject subject, TipPosType corner) {
    DeleteItemTipLayer();
    auto tip = std::make_unique<ItemTipLayer>(icon, subject, corner);
    if (Node* scene = Stage::current().scene(); scene && tip->hasAllWidgets())
        scene->add(std::move(tip), layerTip_Tag, layerTip_Tag);
}

void DeleteItemTipLayer() {
    if (auto* tip = openPopup<ItemTipLayer>()) tip->remove();
}

void explain(Node& icon, Subject subject, TipPosType corner) {
    icon.touchable = true;
    icon.onTouch = [&icon, subject, corner](const Touch& touch) {
        if (touch.phase == TouchPhase::Began) CreateItemTipLayer(icon, subject, corner);
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled) DeleteItemTipLayer();
    };
}
