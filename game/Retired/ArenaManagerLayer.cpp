// Two prototypes for the contest: a screen whose four tabs list placeholders, and a popup to choose the
// lord's figure.
#include <fmt/format.h>

#include "engine/log.h"
#include "game/Common/cells.h"
#include "game/Common/figures.h"
#include "game/Common/popup.h"
#include "game/Common/tabs.h"
#include "game/Main/CountryWar/CountryWarData.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Main/UserSetting/UserSettingLogic.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Retired/screens.h"
#include "game/serverDB/arena.h"

using namespace engine;

namespace retired {

namespace {

void createArenaPlayerLayer(ListView& list) {
    CellList{list, "Image/ArenaPlayerTemp.json"}.fill(5, [](View row, int) {
        for (const char* name : {"Button_Challenge_1", "Button_Challenge_2"})
            row.onTap(name, [tag = row.widget(name).tag] { log("BtnTag=={}", tag); });
    });
}

void createArenaRankLayer(ListView& list) {
    CellList{list, "Image/ArenRankTemp.json"}.fill(10, [](View, int) {});
}

void createArenaRecordLayer(ListView& list) {
    CellList{list, "Image/ArenWarRecord.json"}.fill(10, [](View, int) {});
}

/// The worst rank of each reward range. The first three ranges have their own medals.
constexpr int rangeEnds[] = {
    1, 2, 3, 10, 50, 225, 475, 825, 1250, 1650, 2250, 3250, 4250, 5000, 6250, 8000, 9999};

void drawRange(View cell, int place) {
    constexpr int third = 2, ownRank = 80;
    bool right = place % 2;
    std::string_view icon = right ? "img_reward_icon_right" : "img_reward_icon_left";
    std::string_view rank = right ? "img_reward_rank_right" : "img_reward_rank_left";
    if (place == third) {
        cell.setPicture(icon, "Image/arena/icon_num_3.png");
        cell.setPicture(rank, "Image/arena/reword_3.png");
    }
    if (place <= third) return;

    int best = rangeEnds[place - 1] + 1, worst = rangeEnds[place];
    bool own = ownRank >= best && ownRank <= worst;
    cell.setPicture(icon, "Image/arena/icon_num_general.png");
    cell.setShown(rank, false);
    cell.setText("Label_range", fmt::format("{}-{}", best, worst));
    cell.setNumber("Label_own", ownRank);
    cell.setShown("Label_range", !(own && right));
    cell.setShown("Label_own", own && right);
    cell.setShown("Label_yours", own && right);
    if (own) static_cast<Sprite&>(cell.node()).setPicture("Image/arena/player_reward_bg.png");
}

void createArenaRewardLayer(ListView& list) {
    CellList cells{list, "Image/ArenRewardView.json", {"img_left_reward", "img_right_reward"}};
    cells.fill(int(std::size(rangeEnds)), drawRange);
}

class ArenaManagerLayer : public Screen {
public:
    ArenaManagerLayer() : Screen("Image/ArenaManagerLayer.json") {
        createMainBtnLayer(*this);
        onTap("Button_Return", [this] { remove(); });
        onTap("Button_Tip", [this] { setShown("Image_Tip", !widget("Image_Tip").visible); });
        tabs.choose(0);
    }

private:
    void fill(int tab) {
        constexpr void (*fillers[])(ListView&) = {
            createArenaPlayerLayer, createArenaRankLayer, createArenaRewardLayer, createArenaRecordLayer};
        bool records = fillers[tab] == createArenaRecordLayer;
        setShown("Panel_record", records);
        setShown("Panel_Info", !records);
        auto& list = widget<ListView>("ListView_Info");
        list.clear();
        list.gap = records ? 40 : 0;
        fillers[tab](list);
        list.toStart();
    }

    Tabs tabs{{&widget("CheckBox_PK"), &widget("CheckBox_Rank"), &widget("CheckBox_Reward"),
               &widget("CheckBox_Recorder")},
              [this](int tab) { fill(tab); }};
};

float GetActionScale(GeneralId general) {
    constexpr GeneralId tallest{6006};
    return general == server_mainDB->JobGeneralID ? 1.3f : general == tallest ? 1.2f : 1.5f;
}

class CompetitionImageSelectLayer : public Popup {
public:
    explicit CompetitionImageSelectLayer(Life& opener)
        : Popup(opener, "Image/CompeteLayer_ChooseImage.json", "Image_bg", "btn_close_choose") {
        setText("Label_rank", fmt::format("排名：{}", server_biwuDB->CurrentRank));
        setNumber("Label_lv", server_mainDB->level);
        setNumber("Label_num_zdl", server_mainDB->power);
        preview(profile::GetUserModelID(*server_mainDB));

        auto figures = profile::GetImageData(*g_MainZhuanJingTable, *server_generalDB);
        setShown("Label_none", figures.empty());
        CellList cells{widget<ListView>("ScrollView_choose"),
                       "CompeteImageRow",
                       {"cell_1", "cell_2", "cell_3", "cell_4"}};
        cells.fill(figures, [this](View cell, GeneralId general) {
            cell.node().tag = TAG_GRID_ADD + int(general.value);
            cell.setPicture("Image_head", generals::GetGeneralHeadIcon(general));
            cell.onTap([this, cell, general] {
                if (mark) mark->visible = false;
                mark = cell.widget("chosen");
                mark->visible = true;
                preview(general);
            });
        });
    }

private:
    void preview(GeneralId general) {
        constexpr int figureTag = 1;
        if (std::exchange(previewed, general) == general) return;
        widget("place_figure")
            .replaceChild(CreatAnimateByResID(war::GetGeneralResId(general)), figureTag)
            .scale = Vec{1, 1} * GetActionScale(general);
    }

    GeneralId previewed;
    Handle<Node> mark;
};

} // namespace

void createArenaMgrLayer() {
    if (!PushUILayer<ArenaManagerLayer>(layerCompetition_Tag)) log("Init Widgets Failed...");
}

void CreateCompetitionImageSelect(Life& opener) {
    showPopup<CompetitionImageSelectLayer>(opener, layerDialog_Tag);
}

} // namespace retired
