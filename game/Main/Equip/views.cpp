// Rows are reused for the next piece, so drawing has to set everything that another piece may change.
#include "game/Main/Equip/views.h"

#include <fmt/format.h>

#include "game/Common/colors.h"
#include "game/Common/icons.h"
#include "game/Common/widgets.h"
#include "game/Main/Equip/EquipPropertyData.h"
#include "game/Rules/gate.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace equipment {

constexpr float pieceRoom = 220, wearerRoom = 136;

void drawCard(View card, Grid grid, int level) {
    auto wearer = GetEquipedName(grid);
    card.setIcon("img_equip_icon", equipIcon(grid, level));
    card.setText("img_bg_equip_name", GetEquipNameByGrid(grid), pieceRoom);
    card.setNumber("img_color_bg", GetColorLvByGrid(grid));
    card.setShown("Panel_info", wearer.has_value());
    card.setText("label_word_name", wearer.value_or(""), wearerRoom);
}

void drawUnlocks(Node& panel, Grid grid, int level) {
    fillRows(panel, GetUnLockValueInfo(grid), [level](View row, const Unlock& unlock) {
        bool reached = level >= unlock.f_lv;
        row.setText("label_unlock", fmt::format("强化lv.{}:{}", unlock.f_lv, unlock.bonus.des));
        row.setColour("label_unlock", reached ? kit::pine : kit::umber);
        row.setShown("img_lock", !reached);
        row.node().opacity = reached ? 255 : dimmed;
    });
}

void CheckStarLv(Node& panel, int stars) {
    for (int star = 1; auto* image = panel.child<Sprite>(star); ++star)
        image->setPicture(
            star <= stars ? "Image/imgres/common/star.png" : "Image/imgres/common/star_black.png");
}

void markWhileLocked(Life& life, Node& button, enumVIPFunction function) {
    constexpr Vec inset{30, -4};
    Node& mark = button.add<Node>();
    mark.position = Vec{button.area().x, button.area().top()} + inset;
    auto show = [&mark, function](Change = {}) {
        auto gate = CheckVIPFunction(function, *server_mainDB);
        mark.visible = gate && !gate->vipLimit;
        if (mark.visible) AddVIPImage(mark, gate->vipLevel, {});
    };
    life.keep(server_mainDB.changed.listen(show));
    show();
}

} // namespace equipment
