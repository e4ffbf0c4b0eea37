// The popup closes before the chosen destination opens. So when the player closes the destination, he is back
// on the screen where he had opened the popup.
#include "game/Guide/GuideTotalLayer.h"

#include "game/Common/cells.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Guide/GuideTotalData.h"

using namespace engine;

namespace sources {

namespace {

constexpr float nameRoom = 240, titleRoom = 230, textRoom = 336, hintRoom = 326, titleGap = 12;

class GuideTotalLayer : public Popup {
public:
    GuideTotalLayer(Life& opener, Source subject)
        : Popup(opener, "Image/GuideManagerLayer.json", "img_bg", "btn_close"), subject(subject) {
        Icon icon = std::visit([](auto id) { return Icon(id); }, subject);
        setIcon("img_item_icon", icon);
        setShown("img_item_icon", !icon.picture.empty()); // some currencies have no icon
        setText("Label_item_name", GetItemNameByType(subject), nameRoom);
        auto owned = GetOwnNum(subject);
        setShown("Label_own", owned.has_value());
        setText("Label_own_num", owned ? std::to_string(*owned) : "");

        auto roads = GetRoadData(subject);
        setShown("Label_no_road", roads.empty());
        CellList rows{widget<ListView>("ListView_g"), "GuideManagerItem"};
        rows.fill(roads, [this](View row, TableRow road) { drawRoad(row, road); });
    }

private:
    void drawRoad(View row, TableRow road) {
        row.setIcon("img_icon", Icon(ThingInfo{.picture = picture(road.id<ImageId>("resID")), .quality = 3}));
        row.setText("Label_title", GetTitleByType(road, subject), titleRoom);
        row.setText("Label_title_add", GetCopyTimesInfo(road));
        row.widget("Label_title_add").position.x = row.widget("Label_title").boundingBox().right() + titleGap;
        row.setText("Label_title_info", GetSubTitle(road), textRoom);
        row.setText("Label_tips", road.text("Tips"), hintRoom);

        row.onTap("img_item", [this, row] { toggleHint(row.widget("img_bubble")); }, false);
        row.onTap("btn_guide", [this, road] {
            remove();
            ReplaceUI(ToGuideSubUI(road));
        });
    }

    void toggleHint(Node& bubble) {
        if (hint && hint.get() != &bubble) hint->visible = false;
        bubble.visible = !bubble.visible;
        hint = bubble;
    }

    const Source subject;
    Handle<Node> hint; ///< the bubble that was opened last
};

} // namespace

void CreateTotalLayer(Source subject) {
    showPopup<GuideTotalLayer>(sceneLife(), layerGuideTotal_Tag, subject);
}

} // namespace sources
