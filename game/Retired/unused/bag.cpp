#include "game/Retired/unused/bag.h"

#include <fmt/format.h>

#include "engine/label.h"
#include "game/Common/StackScene.h"
#include "game/Main/ChargeVIP/ChargeVIPLayer.h"

namespace vip {

void GetLabelText(engine::Node& widget, Count count) {
    widget.add<engine::Label>(fmt::format("X{}", count), engine::TextStyle{.size = 22}).anchor = {.5f, .5f};
}

void UpdatePanelTe() {
    if (auto* open = openScreen<ChargeVIPLayer>(layerVIPCharge_tag)) open->labelPage(server_mainDB->vip);
}

} // namespace vip
