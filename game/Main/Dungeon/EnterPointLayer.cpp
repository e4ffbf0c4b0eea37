// If the rules do not allow something, the player is told at once and nothing is sent. The battle itself
// reports its result, and the maps redraw when the server sends the new progress.
#include "game/Main/Dungeon/EnterPointLayer.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Audio/AudioUtil.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Common/itemtip.h"
#include "game/Common/popup.h"
#include "game/Fight/doors.h"
#include "game/Main/ChargeVIP/counts.h"
#include "game/Main/Dungeon/DungeonBaseUILogic.h"
#include "game/Main/Dungeon/MopupLayer.h"
#include "game/Network/packet/dungeon.h"
#include "game/Rules/gate.h"

using namespace engine;

namespace campaign {

namespace {

constexpr int sweepDone = 1; ///< the server's result for a successful sweep
/// Shown if the server refuses a battle that the client's rules allow, for example around midnight, when the
/// two may disagree about the date.
constexpr TipId refusedByServer{1014};
constexpr TipId opensAtLevel{1643};
constexpr float generalScale = 1.1f, titleRoom = 230, bossHeight = 150;

void explainWithClick(Node& icon, Subject subject) {
    explain(icon, subject);
    icon.onTouch = [explained = std::move(icon.onTouch)](const Touch& touch) {
        if (touch.phase == TouchPhase::Began) AudioUtil::PlayBtnClick();
        explained(touch);
    };
}

class EnterPointLayer : public Popup {
public:
    EnterPointLayer(Life& opener, Point point, std::function<void()> back)
        : Popup(opener, "EnterPointLayer", "Image_Bg", "Button_Retrun"), point(point), back(std::move(back)) {
        onTap("Button_StartFight", [this] { BattleBegin(); });
        onTap("Button_Fight_1", [this] { sweep(1); });
        onTap("Button_Fight_10", [this] { sweep(mostSweeps); });
        onTap("Button_AddTimes", [this] { buyAttempts(); });
        widget<Button>("Button_CheckResult").onTap = [] { createTimeLayer("敬请期待！"); };

        setText("Label_Title", GetPointName(point), titleRoom);
        setText("Label_Desc", GetPointDesc(point));
        showMonsters();
        showRewards();
        showStars();
        showOtherActions();
        followProgress(life, [this] { UpdateLeftTimes(); });
    }

private:
    void showMonsters() {
        auto monsters = GetMonsterList(point);
        for (int place = 1; place <= MAX_MONSTER_COUNT; ++place) {
            View slot = subview(fmt::format("Image_HeadIcon_{}", place)); // {} = 1..5
            const MonsterPreview& monster = nthOrEmpty(monsters, place);
            slot.node().visible = bool(monster.MonsterId);
            if (!monster.MonsterId) continue;
            slot.setIcon("Image_Head", monster.MonsterId);
            explainWithClick(slot.node(), monster.MonsterId);
            bool general = monster.MonsterType == MonsterType::Genereal;
            slot.setText(general ? "Label_General" : "Label_Job", monster.Military);
            if (!general) continue;
            slot.node().scale = {generalScale, generalScale};
            slot.setPicture("Image_44", "Image/imgres/dungeon/monster_name_bg.png");
        }
        if (monsters.empty()) return;
        Figure& boss = widget("place_boss").add(CreatAnimateByResID(monsters.back().resID));
        boss.scale = boss.scale * Vec{-1, 1} * (bossHeight / std::max(bossHeight, boss.boundingBox().height));
    }

    void showRewards() {
        int place = 0;
        for (ItemId item : GetRewardList(point)) {
            std::string slot = fmt::format("Image_Reward_{}", ++place); // {} = 1..4
            setIcon(slot, item);
            explainWithClick(widget(slot), item);
        }
    }

    void showStars() {
        setShown("Panel_Stars", !once);
        for (Count star = 1; star <= rulesNow().stars(point) && !once; ++star)
            widget(fmt::format("place_star_{}", star)) // {} = 1..3
                .add<Figure>("Image/Fight/UI/Animation/Fight_Win_001_lq.ExportJson")
                .play("Animation3");
    }

    /// Shows what the lord can do here besides fighting: sweep, or buy attempts.
    void showOtherActions() {
        setShown("Panel_Sweep", normal);
        if (!normal) widget("Image_77").position.x = widget("Image_RewardTitle").position.x;
        setEnabled("Button_Fight_1", !once);
        setEnabled("Button_Fight_10", !once);
        auto tenSweeps = CheckVIPFunction(eVipFunction_1, *server_mainDB);
        setText("Label_VIP_Lv", fmt::format("VIP {}", tenSweeps ? tenSweeps->vipLevel : 0));
        setShown("Panel_Times", !once);
        setShown("Button_AddTimes", rulesNow().attempts(point).limited());
    }

    void UpdateLeftTimes() {
        DungeonLogic rules = rulesNow();
        Attempts attempts = rules.attempts(point);
        Count stamina = GetNeedTiLi(GetPointRuleId(point));
        showEnough(*this, "Label_TiLi", std::to_string(stamina), rules.IsEnoughTiLi(stamina));
        setText("Label_LeftTimes", attemptsText(attempts));
        setEnabled("Button_AddTimes", !attempts.IsEnoughTimes());
    }

    void BattleBegin() {
        auto code = rulesNow().IsCanFight(point);
        if (!code) return;
        // Elite points have levels of their own, but GetErrorCodeText() names the level of the next chapter.
        if (code == ErrorCode::NotEnoughLv)
            return ShowCommonTips(opensAtLevel, {GetPointName(point), ruleOf(GetPointRuleId(point)).User_lv});
        if (code != ErrorCode::Success) return createTimeLayer(rulesNow().GetErrorCodeText(*code));
        Packet_BattleBegin.ask(
            life, {GetSceneId(point.scene), point.index},
            [this](const ::BattleBegin& begin) {
                if (!fight::EnterBaseScene(
                        opener, begin, [back = back](const fight::BattleReport&) { callBack(back); }))
                    return;
                AudioUtil::PlayBtnClick();
                remove();
            },
            [](int code) {
                if (code != connectionLost) ShowCommonTips(refusedByServer);
            });
    }

    void buyAttempts() {
        // Normal points keep the button for buying attempts after a purchase, because sweeps can use up the
        // new attempts while this dialog is open.
        offerAttempts(life, point, "", [this] { setShown("Button_AddTimes", normal); });
    }

    void sweep(Count wanted) {
        MopupState state = rulesNow().CheckMopup(point, wanted);
        if (state != MopupState::OK) return createTimeLayer(GetMopupStateText(state));
        Attempts attempts = rulesNow().attempts(point);
        if (!attempts.IsEnoughTimes()) return buyAttempts();
        if (wanted > 1 && !vip::checkUnlocked(life, eVipFunction_1, vip::topUp(vip::From::Tip))) return;

        Count count = attempts.IsEnoughTimes(wanted) ? wanted : attempts.left();
        auto failed = [] { createTimeLayer("扫荡失败"); };
        auto answered = [this, failed](int result) {
            if (result != sweepDone) return failed();
            showPopup<MopupLayer>(life, layerDialog_Tag, *server_MopupDB);
        };
        Packet_BattleMopUp.ask(
            life, {GetSceneId(point.scene), point.index, count}, answered, [failed](int code) {
                if (code != connectionLost) failed();
            });
    }

    const Point point;
    const bool once = ruleOf(GetPointRuleId(point)).Only;
    const bool normal = GetSceneType(point.scene) == DungeonsType::Normal;
    std::function<void()> back;
};

} // namespace

void OpenEnterPointLayer(Life& opener, Point point, std::function<void()> back) {
    if (!openScreen(layerFightLevel_Tag))
        showPopup<EnterPointLayer>(opener, layerFightLevel_Tag, point, std::move(back));
}

} // namespace campaign
