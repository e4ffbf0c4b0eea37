// The results of raids. The prize of a single raid is already decided: whichever card the player turns shows
// it, and the other cards show what he missed.
#include <fmt/format.h>

#include "engine/scroll.h"
#include "game/Common/amounts.h"
#include "game/Common/colors.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Main/Dobk/DobkLogic.h"
#include "game/Main/Dobk/raid.h"

using namespace engine;

namespace plunder {

namespace {

constexpr auto outcomes = "Image/Fight/UI/Animation/Fight_Win_001_lq.ExportJson";
constexpr auto lights = "Image/imgres/effectfile/shoucitongguan_jiangli.ExportJson";
constexpr int lightTag = 100;
constexpr float cardNameRoom = 126;

bool CheckBEnoughByItemID(Target target) { return !CheckBDobk(target.fragment, target.kind); }

void showBaseReward(Node& place, Target target, RowAlignment alignment) {
    showRewards(place, {GetRewardTabData(target.kind, target.fragment), {}}, alignment);
}

class DobkWinLayer : public Popup {
public:
    DobkWinLayer(Life& opener, Target target, const Leave& leave) : Popup(opener, "DobkWinLayer", "img_mid") {
        showOutcome(target);
        showBaseReward(widget("img_bg_win"), target, RowAlignment::Middle);
        for (int number = 1; number <= cardCount; ++number)
            card(number).onTap([this, number] { turn(number); });

        bool canCombine = CheckBEnoughByItemID(target);
        setText("btn_hc", canCombine ? "去合成" : "确定");
        onTap("btn_hc", [leave, canCombine] { leave(canCombine); });
        onTap("btn_close", [leave, target] { leave(CheckBEnoughByItemID(target)); });
    }

private:
    View card(int number) const { return subview(fmt::format("img_{}", number)); }

    void showOutcome(Target target) {
        auto& banner = widget("img_wen").add<Figure>(outcomes);
        if (!raid.fightResult) {
            banner.play("Animation5");
            setText("Label_info", "战斗失败还想拿碎片？随便抽个奖就得了。");
        } else if (!raid.dobkWin) {
            banner.play("Animation8");
            setText("Label_info", "很遗憾没有抢到碎片");
        } else {
            playThenLoop(banner, "Animation6", "Animation7");
            if (CheckBEnoughByItemID(target)) return;
            setText("Label_info", fmt::format("成功掠到碎片，再抢{}个就可以合成啦！",
                                              GetNeedSpNum(target.fragment, target.kind)));
        }
    }

    void turn(int drawn) {
        for (int number = 1; number <= cardCount; ++number) card(number).node().touchable = false;
        setShown("Label_draw", false);
        setShown("btn_hc", true);
        setShown("btn_close", true);
        reveal(card(drawn), nthOrEmpty(raid.items, 1), [this, drawn] {
            card(drawn).setShown("img_stamp", true);
            for (int number = 1, prize = 1; number <= cardCount; ++number)
                if (number != drawn) reveal(card(number), nthOrEmpty(raid.items, ++prize));
        });
    }

    static void reveal(View card, ItemAmount prize, std::function<void()> done = {}) {
        card.setShown("img_back", false);
        card.setShown("img_face", true);
        if (prize.id) {
            showReward(card.widget<Sprite>("img_prize"), prize);
            card.setText("Label_prize", infoOf(prize.id).name, cardNameRoom);
        }
        GetAnimationByName(card.node(), lights, "shoucitongguan_jiangli", {}, std::move(done), lightTag);
    }

    DobkTryRecord raid = nthOrEmpty(*server_dobkResultData, 1);
};

class DobkTenLayer : public Popup {
public:
    DobkTenLayer(Life& opener, Target target, const Leave& leave)
        : Popup(opener, "DobkTenLayer"), target(target) {
        if (raids.size() > tenRaids) raids.resize(tenRaids);
        setIcon("img_sp", target.fragment);
        setText("img_name_bg", infoOf(target.fragment).name);
        view.setInnerSize({view.size.width, blockHeight * float(raids.size() + 1)});
        for (const DobkTryRecord& raid : raids) addBlock(raid);

        auto close = [leave, target] { leave(CheckBEnoughByItemID(target)); };
        onTap("btn_back", close);
        if (auto summary = Layout::load("DobkTenSummary")) {
            View below(view.add(std::move(summary)));
            summarise(below);
            below.onTap("btn_ok", close);
        }
        view.scrollTo({0, 0});
        if (!blocks.empty()) view.run(every(stepSeconds, [this] { step(); }), revealTag);
    }

private:
    static constexpr float blockHeight = 241;
    static constexpr double stepSeconds = .3, scrollSeconds = .2;
    static constexpr int revealTag = 1;

    void addBlock(const DobkTryRecord& raid) {
        auto made = Layout::load("DobkTenBlock");
        if (!made) return;
        made->position.y = blockHeight * float(raids.size() - blocks.size());
        View block = blocks.emplace_back(view.add(std::move(made)));
        block.setText(
            "Label_title", fmt::format("第{}战，{}！", blocks.size(), raid.fightResult ? "胜利" : "失败"));
        block.setColour("Label_title", raid.fightResult ? kit::gold : kit::greyText);
        showBaseReward(block.widget("Panel_base"), target, RowAlignment::Left);
    }

    void summarise(View summary) {
        auto won = std::ranges::count(raids, true, &DobkTryRecord::dobkWin);
        summary.setShown("Label_nothing", won == 0);
        summary.setShown("Panel_won", won > 0);
        summary.setText("Label_won", fmt::format("恭喜你获得{}个 ", won));
        summary.setIcon("img_won", target.fragment);
        summary.setShown("Label_complete", CheckBEnoughByItemID(target));
    }

    /// Shows the next prize in the block of the current raid, or moves on to the next raid's block.
    void step() {
        View block = blocks[current];
        auto prizes = GetTenRewardData(raids[current], target.fragment);
        if (icons == std::ssize(prizes)) return nextBlock();

        ItemAmount prize = nthOrEmpty(prizes, ++icons);
        auto& slot = block.widget<Sprite>(fmt::format("img_prize_{}", icons));
        if (icons > 1) return pop(slot, prize, false);
        Node& title = block.widget("Label_title");
        title.visible = true;
        title.run(sequence(scaleTo(.1, 1.2f), scaleTo(.1, 1),
                           call([&slot, prize, lit = raids[current].dobkWin] { pop(slot, prize, lit); })));
    }

    static void pop(Sprite& slot, ItemAmount prize, bool lit) {
        showReward(slot, prize);
        slot.visible = true;
        slot.run(sequence(scaleTo(.1, .8f), scaleTo(.1, .68f)));
        if (lit)
            playThenLoop(slot.replaceChild(std::make_unique<Figure>(lights), lightTag), "duobao_shinianchou",
                         "duobao_suipian");
    }

    void nextBlock() {
        icons = 0;
        if (++current == blocks.size()) return view.stop(revealTag);
        if (current + 1 == blocks.size())
            return view.scrollTo({0, 100}, blocks.size() == tenRaids ? 0 : scrollSeconds);
        // The previous block stays visible above the new one.
        float range = view.inner().size.height - view.size.height;
        view.scrollTo({0, 100 * blockHeight * float(current - 1) / range}, scrollSeconds);
    }

    Target target;
    std::vector<DobkTryRecord> raids = *server_dobkResultData;
    ScrollView& view = widget<ScrollView>("ScrollView_ten");
    std::vector<View> blocks;
    std::size_t current = 0; ///< the block that is being revealed
    int icons = 0;           ///< how many icons of the current block are shown
};

} // namespace

void CreateDobkWinLayer(Life& opener, Target target, Leave leave) {
    showPopup<DobkWinLayer>(opener, layerDialog_Tag, target, leave);
}

void CreateDobkTenLayer(Life& opener, Target target, Leave leave) {
    showPopup<DobkTenLayer>(opener, layerDialog_Tag, target, leave);
}

} // namespace plunder
