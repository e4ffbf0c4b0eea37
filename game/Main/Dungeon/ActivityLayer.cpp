// Each difficulty of an activity dungeon is a point of the dungeon's scene. It opens the same dialog as other
// points of the campaign. After the battle, the player returns to the choice of difficulties.
#include "game/Main/Dungeon/ActivityLayer.h"

#include <fmt/format.h>

#include "game/Common/finger.h"
#include "game/Main/Dungeon/DungeonBaseUILogic.h"
#include "game/Main/Dungeon/EnterPointLayer.h"

namespace campaign {

namespace {

constexpr int difficulties = 8;

/// Shows the attempts left at an activity dungeon, and the stamina that each costs.
void showAttemptsAndCost(View view, std::string_view staminaLabel, SceneIndex dungeon) {
    DungeonLogic rules = rulesNow();
    Point first{dungeon, rules.progress.GetActivityIdxBySceneId(GetSceneId(dungeon))};
    Attempts attempts = rules.attempts(first);
    Count stamina = GetNeedTiLi(GetPointRuleId(first));
    showEnough(view, "Label_Times", attemptsText(attempts), attempts.IsEnoughTimes());
    showEnough(view, staminaLabel, std::to_string(stamina), rules.IsEnoughTiLi(stamina));
}

} // namespace

ActivityLayer::ActivityLayer() : Screen("ActivityLayer") {
    for (int number = 1; number <= activityDungeons; ++number) {
        SceneIndex dungeon = activityDungeon(number);
        RuleId rule = GetSceneRuleId(dungeon);
        bool closed = rulesNow().CheckIsOpen(rule);
        View one = card(number);
        one.setText("Label_Name", GetMapName(dungeon));
        one.setText("Label_Info_1", GetOpenRuleStr(ruleOf(rule).Week));
        one.setShown("Image_OpenRule", closed);
        one.setGrey(closed);
        setSubject(one.node(), dungeon);
        one.onTap([this, dungeon] { showPopup<ActivitySelectLayer>(life, layerActivitySelTag, dungeon); });
        one.node().touchable = !closed;
    }
    followProgress(life, [this] {
        for (int number = 1; number <= activityDungeons; ++number)
            showAttemptsAndCost(card(number), "Label_CostTiLi", activityDungeon(number));
    });
}

View ActivityLayer::card(int number) const {
    return subview(fmt::format("Image_Act_{}", number)); // {} = 1..4
}

ActivitySelectLayer::ActivitySelectLayer(Life& opener, SceneIndex dungeon)
    : Popup(opener, "ActivitySelectLayer", "Image_Bg", "Button_Close"), dungeon(dungeon) {
    setText("Label_CopyName", GetMapName(dungeon));
    for (int difficulty = 1; difficulty <= difficulties; ++difficulty) {
        Point point{dungeon, PointIndex(difficulty)};
        setSubject(card(difficulty).onTap([this, point] { OpenEnterPointLayer(life, point); }), point.index);
    }
    followProgress(life, [this] { UpdateLayerInfo(); });
}

View ActivitySelectLayer::card(int difficulty) const {
    return subview(fmt::format("Image_Level_{}", difficulty)); // {} = 1..8
}

void ActivitySelectLayer::UpdateLayerInfo() {
    DungeonLogic rules = rulesNow();
    for (int difficulty = 1; difficulty <= difficulties; ++difficulty) {
        Point point{dungeon, PointIndex(difficulty)};
        Count level = ruleOf(GetPointRuleId(point)).User_lv;
        bool grown = rules.IsEnoughLv(level),
             open = grown && rules.IsCanFight(point) != ErrorCode::PremiseError;
        View one = card(difficulty);
        // {} = unlock locked, {} = 1..8
        one.setPicture("Image_Card", fmt::format("Image/imgres/activity/{}_level_{}.png",
                                                 open ? "unlock" : "locked", difficulty));
        one.node().touchable = open;
        one.setShown("Image_Need", !open);
        one.setShown("Image_Premise", grown && !open);
        one.setNumber("Label_NeedLv", level);
    }
    showAttemptsAndCost(*this, "Label_CostTili", dungeon);
}

} // namespace campaign
