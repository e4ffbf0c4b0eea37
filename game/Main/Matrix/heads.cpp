// Each portrait is registered under its position, so that the tutorial's finger can point at it.
#include "game/Main/Matrix/heads.h"

#include <fmt/format.h>

#include "game/Common/finger.h"
#include "game/Common/icons.h"
#include "game/Main/Matrix/MatrixLayerLogic.h"
#include "game/Main/Wujiang/GeneralBaseData.h"

namespace formation {

static View headOf(View heads, Position position) {
    return heads.subview(fmt::format("Image_Head_0{}", position.value));
}

static void AddHead(View head, Position position) {
    Grid general = server_matrixDB->GetGeneralGrid(position);
    head.setIcon("Image_Pinzhi", general ? Icon(generals::templateOf(general)) : Icon());
    head.setShown(fmt::format("Button_Head_0{}", position.value), slotState(general) == SlotState::Empty);
    if (slotState(general) == SlotState::Locked)
        head.setPicture("Image_Pinzhi", "Image/imgres/matrix/big_lock.png");
    setSubject(head.node(), position);
}

void showHeads(View heads, std::function<void(Position)> tapped) {
    for (Position position(1); position.value <= positionCount; ++position.value) {
        AddHead(headOf(heads, position), position);
        headOf(heads, position).onTap([position, tapped] {
            bool barred = slotState(server_matrixDB->GetGeneralGrid(position)) == SlotState::Locked;
            barred ? Open_Tip_WuJiang(position) : tapped(position);
        });
    }
}

void markHead(View heads, Position chosen) {
    heads.widget("Image_Head_Select").position = headOf(heads, chosen).node().position;
}

} // namespace formation
