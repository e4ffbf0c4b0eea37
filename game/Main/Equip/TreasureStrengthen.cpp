// The tab for feeding other treasures to a treasure. The player chooses the food in the equipment list, which
// reports every change to this tab.
#include <algorithm>
#include <array>

#include <fmt/format.h>

#include "game/Common/StackScene.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Main/Equip/EquipListLayer.h"
#include "game/Main/Equip/StepTab.h"
#include "game/Network/packet/equip.h"

using namespace engine;

namespace equipment {

namespace {

constexpr const char *swallowing = "Image/imgres/effectfile/baowuqianghua/baowuqianghua.ExportJson",
                     *barFlash = "Image/imgres/effectfile/qianghua04.ExportJson";
constexpr double flightSeconds = .5;
constexpr int flyingZ = 20;
constexpr Food noFood{-1};

class TreasureStrengthen : public StepTab {
public:
    explicit TreasureStrengthen(EquipOperateLayer& screen) : StepTab("Treasure_Strength", screen, byLevels) {
        for (int place = 0; place < mostFood; ++place) slot(place).onTap([this] { pick(); });
        onTap("btn_autoAdd", [this] { UpdateSelectBW(GetAutoAddTreasureTable(grid)); });
        show(reached());
    }

private:
    View slot(int place) const { return subview(fmt::format("btn_add_{}", place + 1)); } // {} = 1..5

    void pick() {
        Purpose purpose{.mode = ENUM_EQUIP_LAYER_OPRATER_TYPE_TREASURE_SLECTED, .target = grid};
        PushUILayer<EquipListLayer>(
            layerTreasureListTag, purpose, food,
            life.guard([this](const std::vector<Grid>& picked) { UpdateSelectBW(picked); }));
    }

    void UpdateSelectBW(std::vector<Grid> chosen) {
        food = std::move(chosen);
        redraw();
    }

    void drawMiddle() override {
        std::erase_if(food, [](Grid one) { return !CheckBHaveEquipByGrid(one); });
        for (int place = 0; place < mostFood; ++place) {
            bool taken = place < std::ssize(food);
            slot(place).setShown("img_food", taken);
            if (taken) slot(place).setIcon("img_food", equipIcon(food[place]));
        }
        Count worth = GetSelecExp(food);
        setShown("Panel_exp", worth > 0);
        setNumber("label_num_exp", worth);
        SetSliverNum(feedingSilver(worth));
        setProgress("pro_bar", server_equipDB->GetExpByGrid(grid) + worth, GetNeedExpByGirdLv(grid));

        // The gains of the next level are shown once the chosen food is enough to reach it.
        bool rises = GetExpPercentByExp(grid, worth) >= 100;
        setGrey("img_arrow", !rises);
        for (auto& row : subview("Panel_page").widget("Panel_attributes").children())
            View(*row).setShown("img_r", rises);
    }

    void advance() override {
        if (!CheckBCanFeed(grid, food)) return;
        std::array<Food, mostFood> sent;
        sent.fill(noFood);
        std::ranges::copy(food, sent.begin());
        // The icons are made now: when the reply arrives, the food is no longer in the bag.
        std::vector<Icon> icons;
        for (Grid one : food) icons.push_back(equipIcon(one));

        auto eaten = [this, icons, before = reached()] {
            createTimeLayer("强化成功");
            food.clear();
            // The second tap of a double tap would only ask for more food.
            Stage::current().touches.requirePause(widget("btn_qh"));
            rise(before, reached());
            RunActionTableData(icons, reached() > before);
        };
        Packet_StrengthenTreasure.ask(
            life, {grid, sent[0], sent[1], sent[2], sent[3], sent[4]}, eaten, [this](int code) {
                if (code != connectionLost) createTimeLayer("你吃了已装备的装备");
                food.clear();
                show(reached());
            });
    }

    void RunActionTableData(const std::vector<Icon>& icons, bool rose) {
        for (int place = 0; place < std::ssize(icons); ++place) {
            auto& flying = add(std::make_unique<Sprite>(), flyingZ, -1);
            flying.size = slot(place).node().size;
            flying.fixed = true;
            flying.position = fromStage(slot(place).node().toStage({}));
            MakeHeadIcon(flying, icons[place]);
            flying.run(sequence(moveTo(flightSeconds, iconOverlay().position, easeIn), removeSelf()));
        }
        GetAnimationByName(iconOverlay(), swallowing, mostFood - int(icons.size()));
        run(sequence(wait(flightSeconds), call([this, rose] {
                         playOnIcon("qianghua02", [this, rose] {
                             if (rose) GetAnimationByName(widget("img_pro_bg"), barFlash, 0);
                         });
                     })));
    }

    std::vector<Grid> food; ///< in the order of the slots
};

} // namespace

std::unique_ptr<Screen> createTreasureStrengthen(EquipOperateLayer& screen) {
    return std::make_unique<TreasureStrengthen>(screen);
}

} // namespace equipment
