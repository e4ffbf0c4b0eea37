// A mock-up of the legion's technologies, in the layout that the current screen uses. It shows the lord's
// plunder fragments instead of technologies, and all other texts are placeholders.
#include <algorithm>

#include "engine/log.h"
#include "game/Common/StackScene.h"
#include "game/Common/cells.h"
#include "game/Common/icons.h"
#include "game/Main/Dobk/DobkLogic.h"
#include "game/Retired/screens.h"

using namespace engine;

namespace retired {

namespace {

class CorpsTeachNologyLayer : public Screen {
public:
    CorpsTeachNologyLayer() : Screen("Image/CorpsTechnology.json") {
        onTap("Button_return", [this] { remove(); });
        onTap("Image_left", [this] { scroll(std::max(0, steps - 1), 0); });
        onTap("Image_right", [this] {
            if (steps < std::ssize(fragments)) scroll(steps + 1, 55 * float(steps + 1));
        });
        onTap("Button_btn", [this] {
            log("注资");
            setText("Button_btn", "研发");
        });
        showPlaceholders();
        cells.fill(int(fragments.size()), [this](View cell, int place) {
            ItemId item = fragments[std::size_t(place)].id;
            cell.setIcon("Image_icon", item);
            cell.onTap("Image_icon", [this, place] { select(place); }).tag = TAG_GRID_ADD + int(item.value);
        });
        if (!fragments.empty()) select(0);
    }

private:
    void showPlaceholders() {
        constexpr int parts = 5;
        setText("Label_TechName", "科技的名称");
        setText("Label_TechExplain", "科技说明啊神马的当前等级下一集谁啊号到神马呢！！！");
        setText("Label_Level", "LV:3");
        setText("Label_IsTech", "");
        auto& bar = widget<LoadingBar>("ProgressBar_5");
        bar.percent = 20;
        for (int part = 1; part < parts; ++part)
            bar.add<Sprite>("Image/imgres/corps/flap.png").position.x =
                bar.size.width * (float(part) / parts - .5f);
        Node& price = widget("Panel_money");
        price.removeChildren();
        price.add(Layout::load("CorpsTeachNologyCosts")).position.x = -216;
    }

    void select(int place) {
        if (mark) mark->visible = false;
        mark = View(*cells.cell(place)).widget("chosen");
        mark->visible = true;
        ItemId item = fragments[std::size_t(place)].id;
        setIcon("Image_equip", item);
        setText("Label_IsTech", infoOf(item).name, 124);
    }

    void scroll(int step, float percent) {
        steps = step;
        widget<ListView>("ListView_TechType").scrollTo({std::min(100.f, percent), 0}, .1);
    }

    const std::vector<ItemAmount> fragments = plunder::GetTabSPData(DOBK_TYPE_SW);
    CellList cells{widget<ListView>("ListView_TechType"), "CorpsTeachNologyItem"};
    Handle<Node> mark;
    int steps = 0;
};

} // namespace

void createTeachLayer() { PushUILayer<CorpsTeachNologyLayer>(layerCorpsTeachTag); }

} // namespace retired
