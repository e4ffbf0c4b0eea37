// The same window shows the divine tree while it grows and when it is ripe. The tree in the town is drawn
// from the cache, so requesting the state after a harvest updates it too.
#include "game/Main/Corps/CorpsWelfare/CorpsTreeLayer.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Base/times.h"
#include "game/Common/amounts.h"
#include "game/Common/countdown.h"
#include "game/Common/figures.h"
#include "game/Common/popup.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsWelfare/welfare.h"
#include "game/Main/Mall/ShopLogic.h"
#include "game/Network/packet/welfare.h"
#include "game/Rules/gate.h"
#include "game/Rules/rewards.h"
#include "game/Rules/things.h"

using namespace engine;

namespace legion {

namespace {

constexpr TipId nothingGrown{1473};
constexpr int figureTag = 10;
constexpr float lineWidth = 550;

/// What the VIP level adds to a harvest; nullopt if it adds nothing.
std::optional<VIPFunctionInfo> vipBonus() {
    auto bonus = CheckVIPFunction(eVipFunction_18, *server_mainDB);
    return bonus && bonus->vipLimit ? bonus : std::nullopt;
}

void showFruit(Sprite& slot, RewardId reward) {
    Gains gains = GetRewardTable(reward);
    if (!gains.coins.empty())
        showReward(slot, gains.coins[0]);
    else if (!gains.items.empty())
        showReward(slot, gains.items[0]);
}

std::string sentence(std::string_view before, Count amount, std::string_view after, int size) {
    return fmt::format(
        "|color|51,25,13||size|{0}|{1}|color|1,116,36||size|{0}|{2}|color|51,25,13||size|{0}|{3}", size,
        before, amount, after);
}

class HarvestLayer : public Popup {
public:
    HarvestLayer(Life& opener, const TreeHarvestRecord& harvest, bool ripe)
        : Popup(opener, "CorpsRipeLayer", "Image_bg") {
        std::string_view currency = infoOf(harvest.nMoneyType).name;
        setMarkup("Label_num", sentence("恭喜您获得了", harvest.nMoneyNum + harvest.nVIPNum, currency, 24),
                  lineWidth);
        auto bonus = vipBonus();
        setShown("Label_rich", bonus.has_value());
        if (bonus)
            setMarkup("Label_rich",
                      sentence(fmt::format("其中VIP{}额外获得", bonus->cur_VIP), harvest.nVIPNum,
                               ripe ? currency : "武将经验", 18),
                      lineWidth);
        setShown("Image_icon", ripe);
        setShown("Image_early", !ripe);
        if (ripe) showFruit(widget<Sprite>("Image_icon"), harvest.nRewardID);
        onTap("Button_29", [this] {
            Packet_CorpsScienceUpDate.ask(this->opener, {E_SCIENCE_TYPE_CORPS_TREE});
            remove();
        });
    }
};

class CorpsTreeLayer : public Popup {
public:
    CorpsTreeLayer() : Popup(sceneLife(), "CorpsTreeLayer", "Image_bg", "Button_return") {
        GetAnimationByName(widget("Image_Animation"), shop::GetAnimationAction(ShopType::Legion),
                           "Animation1", {}, {}, figureTag);
        if (auto bonus = vipBonus())
            setText("Label_VIPWord", fmt::format("VIP{}增加{}倍经验", bonus->cur_VIP, bonus->cur_Num / 100.));
        onTap("Button_get", [this] { harvest(); });
        life.keep(GetScienceUpdate(E_SCIENCE_TYPE_CORPS_TREE).changed.listen([this](Change change) {
            if (!change.asked) show();
        }));
        life.keep(server_ScienceLevelUpDB.changed.listen([](Change) {
            // The tree's level may have risen, which changes its reward.
            Packet_CorpsScienceUpDate.send({E_SCIENCE_TYPE_CORPS_TREE});
        }));
        show();
    }

private:
    void show() {
        tree = *GetScienceUpdate(E_SCIENCE_TYPE_CORPS_TREE);
        isRipe(tree) ? showRipe() : showTreeGreenLayer();
    }

    void showTreeGreenLayer() {
        ripe = false;
        setShown("Panel_growing", true);
        setShown("Label_ripe", false);
        widget("Image_bar").removeChild(figureTag);
        showFruit(widget<Sprite>("Image_imgs"), tree.nRewardID);
        showGrowth(double(tree.nCurCount));
        auto seconds = secondsUntilRipe(tree);
        if (!seconds) return;
        auto tick = [this, all = *seconds](Count left) {
            Count shown = std::max<Count>(0, left - 1);
            Count steps = (all - shown) / std::max<Count>(1, GetTimeInterval() * 60);
            setText("Label_time", GetTimeString(shown));
            showGrowth(double(tree.nCurCount) + double(steps) * double(tree.nMoneyCount));
        };
        // One second more than the text shows, so that 00:00:00 is visible for a second.
        growing.start(*seconds + 1, tick, [this] {
            Packet_CorpsScienceUpDate.ask(life, {E_SCIENCE_TYPE_CORPS_TREE}, [this] {
                tree = *GetScienceUpdate(E_SCIENCE_TYPE_CORPS_TREE);
                showRipe();
            });
        });
    }

    void showRipe() {
        ripe = true;
        showFruit(widget<Sprite>("Image_imgs"), tree.nRewardID);
        showGrowth(double(tree.nMaxLimite));
        setShown("Panel_growing", false);
        setShown("Label_ripe", true);
        GetAnimationByName(widget("Image_bar"), "Image/imgres/corps/qianghua04/qianghua04.ExportJson",
                           "Animation2", {}, {}, figureTag);
    }

    void showGrowth(double grown) {
        double part = tree.nMaxLimite > 0 ? std::clamp(grown / double(tree.nMaxLimite), 0., 1.) : 0;
        int percent = int(part * 100);
        widget<LoadingBar>("ProgressBar_bar").percent = float(part * 100);
        if (int now = treeAge(percent, 100); std::exchange(age, now) != now)
            // {} = 1..5
            GetAnimationByName(
                widget("Image_tree"), fmt::format("building/tree{}", age + 1), 0, {}, {}, figureTag);
    }

    void harvest() {
        if (!ripe && tree.nCurCount == 0) return ShowCommonTips(nothingGrown);
        Packet_CorpsTreeGet.ask(life, {}, [this] {
            remove();
            showPopup<HarvestLayer>(opener, layerCopTree_tag, *server_CorpsTreeDB, ripe);
        });
    }

    WelfareRecord tree;
    bool ripe = false;
    int age = -1; ///< age of the tree as it is drawn; -1: not drawn yet
    Countdown growing;
};

} // namespace

std::unique_ptr<Screen> showTreeLayer() { return std::make_unique<CorpsTreeLayer>(); }

} // namespace legion
