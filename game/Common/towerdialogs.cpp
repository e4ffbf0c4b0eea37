// What the tower pays, and who guards it.
#include <fmt/format.h>

#include "engine/label.h"
#include "engine/scroll.h"
#include "game/Base/kinds.h"
#include "game/Common/cells.h"
#include "game/Common/dialogs.h"
#include "game/Common/icons.h"
#include "game/Common/itemtip.h"
#include "game/Common/popup.h"
#include "game/Common/widgets.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace {

class PataBoxLayer : public Popup {
public:
    PataBoxLayer(Life& opener, std::function<std::vector<ItemId>(int)> rewards)
        : Popup(opener, "PataBoxLayer", "Image_Bg", "Button_Close") {
        CellList boxes{widget<ListView>("ListView_Box"), "PataRewardItemLayer"};
        boxes.fill(20, [rewards = std::move(rewards)](View row, int place) {
            int floor = (place + 1) * 5;
            row.setText("Label_Floor", fmt::format("第{}层奖励", floor));
            auto items = rewards(floor);
            for (std::size_t i = 0; i < 4; ++i) {
                auto& slot = row.widget<Sprite>(fmt::format("Image_Reward_{}", i + 1));
                slot.visible = i < items.size() && items[i];
                if (!slot.visible) continue;
                MakeHeadIcon(slot, items[i]);
                explain(slot, items[i]);
            }
        });
    }
};

class PataLevelInfoLayer : public Popup {
public:
    PataLevelInfoLayer(Life& opener, int floor, const std::vector<MonsterId>& enemies)
        : Popup(opener, "PataLevelInfoLayer", "Image_Bg", "Button_Close") {
        const DataTable& monsters = table("monst");
        widget<Label>("Label_Title").setText(fmt::format("第{}层", floor));
        for (std::size_t i = 0; i < 5; ++i) {
            auto& slot = widget<Sprite>(fmt::format("Image_mBg_{}", i + 1));
            slot.visible = i < enemies.size();
            if (!slot.visible) continue;
            MonsterId enemy = enemies[i];
            bool leads = MonsterType(monsters.getDataById(enemy).number("Type")) == MonsterType::Genereal;
            auto& head = View(slot).widget<Sprite>("Image_Monster");
            MakeHeadIcon(head, enemy);
            explain(head, enemy);
            auto& rank = View(slot).widget<Label>("Label_Job");
            rank.setText(monsters.getDataById(enemy).text("Military"));
            if (!leads) continue;
            View(slot).widget<Sprite>("Image_nameBg").setPicture("Image/imgres/dungeon/monster_name_bg.png");
            rank.setColour({254, 225, 78});
            widget<Label>("Label_Level")
                .setText(fmt::format("敌方LV:{}", monsters.getDataById(enemy).number("Level")));
        }
    }
};

} // namespace

void createPataBoxLayer(Life& opener, std::function<std::vector<ItemId>(int)> rewards) {
    showPopup<PataBoxLayer>(opener, layerDialog_Tag, std::move(rewards));
}

void createPataLevelInfoLayer(Life& opener, int floor, const std::vector<MonsterId>& enemies) {
    showPopup<PataLevelInfoLayer>(opener, layerDialog_Tag, floor, enemies);
}
