// The popups of the tower: its prizes, and the enemies of a floor.
#include "game/Main/Pata/dialogs.h"

#include <fmt/format.h>

#include "game/Common/cells.h"
#include "game/Common/colors.h"
#include "game/Common/icons.h"
#include "game/Common/itemtip.h"
#include "game/Common/popup.h"
#include "game/Main/Pata/PataLogic.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace tower {

namespace {

constexpr int floorsToABox = 5;

class PataBoxLayer : public Popup {
public:
    explicit PataBoxLayer(Life& opener) : Popup(opener, "PataBoxLayer", "Image_Bg", "Button_Close") {
        CellList boxes{widget<ListView>("ListView_Box"), "PataRewardItemLayer"};
        boxes.fill(topFloor / floorsToABox, [](View row, int place) {
            int floor = (place + 1) * floorsToABox;
            row.setText("Label_Floor", fmt::format("第{}层奖励", floor));
            int number = 0;
            for (ItemId item : GetCurItemData(floor)) {
                auto& slot = row.widget<Sprite>(fmt::format("Image_Reward_{}", ++number));
                MakeHeadIcon(slot, item);
                explain(slot, item);
            }
        });
    }
};

class PataLevelInfoLayer : public Popup {
public:
    PataLevelInfoLayer(Life& opener, Count floor)
        : Popup(opener, "PataLevelInfoLayer", "Image_Bg", "Button_Close") {
        setText("Label_Title", fmt::format("第{}层", floor));
        TableRow guardian = table("monst").getDataById(GetMonsterID(floor));
        setText("Label_Level", fmt::format("敌方LV:{}", guardian.number("Level")));
        auto enemies = GetMonsterList(floor);
        for (int place = 1; place <= campaign::MAX_MONSTER_COUNT; ++place)
            drawEnemy(subview(fmt::format("Image_mBg_{}", place)), nthOrEmpty(enemies, place));
    }

private:
    static void drawEnemy(View slot, const campaign::MonsterPreview& enemy) {
        slot.node().visible = bool(enemy.MonsterId);
        if (!enemy.MonsterId) return;
        slot.setIcon("Image_Monster", enemy.MonsterId);
        explain(slot.widget("Image_Monster"), enemy.MonsterId);
        slot.setText("Label_Job", enemy.Military);
        if (enemy.MonsterType != MonsterType::Genereal) return;
        slot.setPicture("Image_nameBg", "Image/imgres/dungeon/monster_name_bg.png");
        slot.setColour("Label_Job", kit::gold);
    }
};

} // namespace

void createPataBoxLayer(Life& opener) { showPopup<PataBoxLayer>(opener, layerDialog_Tag); }

void createPataLevelInfoLayer(Life& opener, Count floor) {
    showPopup<PataLevelInfoLayer>(opener, layerDialog_Tag, floor);
}

} // namespace tower
