// The tabs on which the lord pays to raise a piece step by step. Equipment and spirit treasures gain levels,
// treasures gain stars. One request can strengthen equipment by several steps, which are animated one after
// the other.
#include <algorithm>
#include <deque>

#include "game/Common/figures.h"
#include "game/Main/ChargeVIP/counts.h"
#include "game/Main/Equip/StepTab.h"
#include "game/Main/Equip/views.h"
#include "game/Network/packet/equip.h"

using namespace engine;

namespace equipment {

namespace {

class EquipStrengthen : public StepTab {
public:
    explicit EquipStrengthen(EquipOperateLayer& screen) : StepTab("Equip_Strength", screen, byLevels) {
        Node& button = onTap("btn_auto_qh", [this] {
            if (vip::checkUnlocked(life, eVipFunction_7)) Post_Packet_Strengthen(E_STRENGTHEN_TYPE_AUTO);
        });
        markWhileLocked(life, button, eVipFunction_7);
        show(reached());
    }

private:
    static constexpr int unlockTag = 1002;
    static constexpr Vec luckyPlace{750, 334};

    void advance() override { Post_Packet_Strengthen(E_STRENGTHEN_TYPE_NORMAL); }

    void drawMiddle() override {
        StepTab::drawMiddle();
        drawUnlocks(widget("Panel_unlock"), grid, shown);
    }

    void Post_Packet_Strengthen(E_STRENGTHEN_TYPE kind) {
        if (!CheckBCanStrengthen(grid)) return;
        auto done = [this, kind, before = reached()](const std::vector<int>& gains) {
            steps.clear();
            if (kind == E_STRENGTHEN_TYPE_NORMAL) return RunActionEquipStrengthen(before, reached());
            // The second tap of a double tap would only be refused.
            Stage::current().touches.requirePause(widget("btn_auto_qh"));
            steps.assign(gains.begin(), gains.end());
            steps.empty() ? show(reached()) : RunAutoStrengthenAction(before);
        };
        Packet_StrengthenEquip.ask(life, {grid, kind}, done, [this](int) {
            steps.clear();
            show(reached());
        });
    }

    /// Animates the next step, starting at `level`. The last step ends at the piece's real level, whatever
    /// the gains add up to.
    void RunAutoStrengthenAction(int level) {
        int gain = std::clamp(steps.front(), 0, std::max(0, reached() - level));
        steps.pop_front();
        RunActionEquipStrengthen(level, steps.empty() ? reached() : level + gain);
        if (steps.empty()) CheckBCanStrengthen(grid); // tells the lord why strengthening stopped here
    }

    void RunActionEquipStrengthen(int before, int after) {
        rise(before, after);
        playOnIcon("qianghua01", [this] {
            // This animation has no tag, so that the animation of the next step does not replace it.
            GetAnimationByName(iconOverlay(), smithy, "qianghua02");
            if (!steps.empty()) RunAutoStrengthenAction(shown);
        });
        if (after - before > 1) showLuck();
        if (std::ranges::any_of(GetUnLockValueInfo(grid), [=](const Unlock& unlock) {
                return before < unlock.f_lv && unlock.f_lv <= after;
            }))
            showUnlock(after);
    }

    void showLuck() {
        std::vector<std::unique_ptr<Node>> words;
        for (auto picture : {"Image/imgres/effect/word_luck.png", "Image/imgres/effect/dot.png",
                             "Image/imgres/effect/word_bj.png"})
            words.push_back(std::make_unique<Sprite>(picture));
        Node& row = banner(std::move(words), luckyTag, luckyPlace);
        row.scale = {.5f, .5f};
        row.run(sequence(scaleTo(.1, 1.2f), scaleTo(.1, 1), wait(1), fadeOut(1), removeSelf()));
    }

    void showUnlock(int level) {
        auto layout = Layout::load("EquipUnlock");
        if (!layout) return;
        // On the screen, not on this tab, so that it also covers the coin bar and the button ring. It has its
        // own window, so that a double tap that closes it does not hit what is behind it.
        Node& window = screen.replaceChild(std::make_unique<Window>(), unlockTag);
        View cover(window.add(std::move(layout)));
        cover.onTap("Panel_cover", [&window] { window.remove(); }, false);
        cover.setText("label_unlocked", GetUnlockDesByGridLv(grid, level));
        GetAnimationByName(cover.widget("place_lock"), smithy, "qianghuajiesuo01", {}, [cover] {
            GetAnimationByName(cover.widget("place_lock"), smithy, "qianghuajiesuo02");
            cover.setShown("label_unlocked", true);
        });
    }

    std::deque<int> steps; ///< levels gained by each step that is still to be animated
};

class LingBaoStrengthen : public StepTab {
public:
    explicit LingBaoStrengthen(EquipOperateLayer& screen) : StepTab("LingBao_Strength", screen, byLevels) {
        show(reached());
    }

private:
    void advance() override {
        if (!CheckBCanStrengthen(grid)) return;
        Packet_LingBaoStrengthen.ask(
            life, {grid}, [this, before = reached()] { rise(before, reached()); }, catchUp());
    }
};

class TreasureRefine : public StepTab {
public:
    explicit TreasureRefine(EquipOperateLayer& screen) : StepTab("Treasure_Refine", screen, byStars) {
        show(reached());
    }

private:
    void advance() override {
        if (!CheckBCanRefine(grid)) return;
        auto done = [this, before = reached()] {
            rise(before, reached());
            playOnIcon("qianghua02");
        };
        Packet_JingLianTreasure.ask(life, {grid}, done, catchUp());
    }

    void drawMiddle() override {
        StepTab::drawMiddle();
        CheckStarLv(widget("Panel_stars"), shown);
    }
};

} // namespace

std::unique_ptr<Screen> createStrengthenEquip(EquipOperateLayer& screen) {
    return std::make_unique<EquipStrengthen>(screen);
}

std::unique_ptr<Screen> CreateLingBaoStrengthen(EquipOperateLayer& screen) {
    return std::make_unique<LingBaoStrengthen>(screen);
}

std::unique_ptr<Screen> CreateTreasureRefine(EquipOperateLayer& screen) {
    return std::make_unique<TreasureRefine>(screen);
}

} // namespace equipment
