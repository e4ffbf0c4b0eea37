// If the last row of legion icons is not full, it is left out.
#include "game/Main/Corps/CorpsChangeIconLayer.h"

#include "game/Common/cells.h"
#include "game/Common/icons.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/emblems.h"

namespace legion {

CorpsChangeIconLayer::CorpsChangeIconLayer(Life& opener, Picked picked)
    : Popup(opener, "Image/CorpsItemInfoLayer.json", "Image_BG", "Button_Return") {
    constexpr int perRow = 5;
    CellList grid{widget<engine::ListView>("ScrollView_iconItem"),
                  "CorpsIconRow",
                  {"icon_1", "icon_2", "icon_3", "icon_4", "icon_5"}};
    grid.fill(pickableIcons(perRow), [picked](View cell, ImageId icon) {
        cell.setIcon("Image_Item", bannerOf(icon));
        cell.onTap([picked, icon] { picked(icon); });
    });
}

void CorpsChangeIconLayer::close() {
    if (auto* open = openPopup<CorpsChangeIconLayer>()) open->remove();
}

} // namespace legion
