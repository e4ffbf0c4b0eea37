// The dialogs for choosing a portrait and a figure. One request saves both, so the portrait's dialog also
// sends the current figure, and the other way round.
#include <fmt/format.h>

#include "game/Common/cells.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Main/UserSetting/UserSettingLogic.h"
#include "game/Main/UserSetting/dialogs.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Network/packet/account.h"

using namespace engine;

namespace profile {

namespace {

constexpr int headChooserTag = 101, figureChooserTag = 102, figureTag = 1;
constexpr TipId saved{1006}, stillLocked{1645};

std::vector<GeneralId> ownFigures() { return GetImageData(*g_MainZhuanJingTable, *server_generalDB); }

void ToSaveImage(Life& life, GeneralId figure, ImageId head, std::function<void()> done = {}) {
    Packet_SaveModel.ask(life, {figure, head}, [done] {
        ShowCommonTips(saved);
        callBack(done);
    });
}

class UserSettingChangeHeadImage : public Popup {
public:
    explicit UserSettingChangeHeadImage(Life& opener)
        : Popup(opener, "UserSettingChangeHead", "img_window", "btn_close") {
        onTap("Panel_changeHead", [this] { remove(); }, false);
        int place = 0;
        for (ImageId head : baseHeads(*server_mainDB))
            offer(subview(fmt::format("img_head_{}", ++place)), head, head);

        appendRows("UserHeadRow", 5, ownFigures(),
                   [this](View cell, GeneralId general) { offer(cell, general, ImageId(general.value)); });
        if (auto heading = Layout::load("UserSpecialHeading")) list.append(std::move(heading));
        appendRows("UserSpecialRow", 2, GetUniqueHead(*server_mainDB),
                   [this](View cell, const SpecialHead& head) { drawSpecial(cell, head); });
        list.arrange();
    }

private:
    template <class Head, class Draw>
    void appendRows(std::string_view rowLayout, std::size_t columns, const std::vector<Head>& heads,
                    Draw draw) {
        for (std::size_t first = 0; first < heads.size(); first += columns) {
            auto made = Layout::load(rowLayout);
            if (!made) return;
            View row(list.append(std::move(made)));
            for (std::size_t i = 0; i < columns; ++i) {
                View cell = row.subview(fmt::format("Head_{}", i + 1));
                cell.node().visible = first + i < heads.size();
                if (cell.node().visible) draw(cell, heads[first + i]);
            }
        }
    }

    void offer(View cell, const Icon& icon, ImageId head) {
        cell.setIcon("img_icon", icon);
        cell.onTap(
            [this, head] { ToSaveImage(life, server_mainDB->nModeID, head, [this] { remove(); }); }, false);
    }

    void drawSpecial(View cell, const SpecialHead& head) {
        offer(cell, head.resID, head.resID);
        cell.setText("Label_Des", head.Des);
        cell.setGrey("img_icon", !head.unlocked);
        cell.setShown("img_lock", !head.unlocked);
        if (!head.unlocked) cell.onTap([] { ShowCommonTips(stillLocked); }, false);
    }

    ListView& list = widget<ListView>("scrollview_head");
};

class UserSettingChangeImage : public Popup {
public:
    explicit UserSettingChangeImage(Life& opener)
        : Popup(opener, "UserSettingChangeImage", "img_window", "btn_close") {
        onTap("btn_save_image", [this] { ToSaveImage(life, previewed, server_mainDB->nHeadID); });
        showFigure(widget("Panel_right_image"), previewed);
        cells.fill(ownFigures(), [this](View cell, GeneralId general) {
            cell.setIcon("img_icon", general);
            cell.onTap([this, cell, general] { choose(cell, general); }, false);
        });
    }

private:
    void choose(View cell, GeneralId general) {
        if (mark) mark->visible = false;
        mark = cell.widget("img_selected");
        mark->visible = true;
        if (std::exchange(previewed, general) != general) showFigure(widget("Panel_right_image"), general);
    }

    GeneralId previewed = GetUserModelID(*server_mainDB);
    Handle<Node> mark;
    CellList cells{
        widget<ListView>("ScrollView_image"), "UserFigureRow", {"Head_1", "Head_2", "Head_3", "Head_4"}};
};

} // namespace

void showFigure(Node& place, GeneralId general) {
    place.removeChild(figureTag);
    if (generals::rowOf(general))
        place.replaceChild(CreatAnimateByResID(generals::GegAnimationId(general)), figureTag);
}

void ShowChangeHeadImageLayer(Life& opener) { showPopup<UserSettingChangeHeadImage>(opener, headChooserTag); }
void ShowChangeImageLayer(Life& opener) { showPopup<UserSettingChangeImage>(opener, figureChooserTag); }

} // namespace profile
