// The lord's panel is updated only while it is visible, and when it is shown again.
#include "game/Main/MainRootLayer.h"

#include <fmt/format.h>

#include "game/Base/kinds.h"
#include "game/Main/ChargeVIP/doors.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/UserSetting/doors.h"
#include "game/Network/packet/vip.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/vip.h"

using namespace engine;

MainRootLayer::MainRootLayer()
    : Screen("Image/MainRootLayer.json"),
      view(widget<ScrollView>("ScrollView_22")),
      panel(widget("Image_left")) {
    onTap("Button_Email", [] { vip::GoToVIPLayer(vip::From::Main); });
    onTap("Image_heroHead", [] { profile::ShowUserSetting(); });
    AddCoinBar(*this, EnumLayerType_Main);

    life.keep(server_mainDB.changed.listen([this, vip = server_mainDB->vip](Change) mutable {
        // A new VIP level brings a gift. The reply updates the red dot and an open top-up screen.
        if (std::exchange(vip, server_mainDB->vip) < server_mainDB->vip) Packet_VIPRewardStatus.send({});
        if (panel.visible) showLord();
    }));
    Node& gift = widget("Image_gift");
    auto mark = [&gift] { gift.visible = server_VIPRewardStatusDB->GetGetVIPStatus(); };
    life.keep(server_VIPRewardStatusDB.changed.listen([mark](Change) { mark(); }));
    mark();
    showLord();
}

void MainRootLayer::place(Vec beyond) {
    widget("Panel_left").position = {0, beyond.y};
    widget("Panel_46").position = beyond;
    // The currency bar has the same position as on full screens, so that it does not seem to move when such a
    // screen opens.
    if (Node* bar = child(layerCoinBar_Tag)) bar->position = barPlace + beyond * .5f;
}

void MainRootLayer::ShowLeftInfo(bool shown) {
    panel.visible = shown;
    if (shown) showLord();
}

void MainRootLayer::showLord() {
    const MainDataRecord& lord = *server_mainDB;
    setText("Label_name", lord.name, 140);
    setNumber("Label_level", lord.level);
    showVip(lord.vip);
    if (lord.nHeadID) {
        auto& head = widget<Sprite>("Image_heroHead");
        head.setPicture(Stage::current().pictures.find(picture(lord.nHeadID)).masked());
    }

    Count need = table("expand").getDataById(std::min(lord.level, MAX_PLAYER_LEVEL - 1)).number("Exp");
    auto& bar = widget<LoadingBar>("ProgressBar_jingyan");
    bar.percent = percentFull(lord.exp, need);
    setText("Label_exp", fmt::format("{}%", int(bar.percent)));
}

void MainRootLayer::showVip(int level) {
    if (shownVip == level) return;
    setNumber("Label_vip", level);
    if (shownVip >= 0 && level > shownVip)
        widget("Image_25").run(sequence(scaleTo(.1, 1.2f), wait(.1), scaleTo(.1, 1)));
    shownVip = level;
}
