// The profile screen follows the lord's record, so its dialogs do not have to notify it.
#include "game/Main/UserSetting/UserSettingLayer.h"

#include "game/Base/kinds.h"
#include "game/Common/icons.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/UserSetting/UserSettingLogic.h"
#include "game/Main/UserSetting/dialogs.h"
#include "game/serverDB/DataTable.h"

namespace profile {

static constexpr float nameRoom = 200, legionRoom = 200;

UserSettingLayer::UserSettingLayer() : Screen("UserSettingLayer") {
    onTap("btn_close", [this] { remove(); });
    onTap("btn_change_img", [this] { ShowChangeImageLayer(life); });
    onTap("btn_change_head", [this] { ShowChangeHeadImageLayer(life); });
    onTap("btn_change_name", [this] { ShowChangeNameLayer(life); });
    onTap("btn_setting", [this] { ShowSystemLayer(life); });
    onTap("btn_1", [this] { legion::LeaveCorps(life, [this] { UpdateImage(); }); });
    life.keep(server_mainDB.changed.listen([this](Change) { UpdateImage(); }));
    UpdateImage();
}

void UserSettingLayer::UpdateImage() {
    const MainDataRecord& lord = *server_mainDB;
    if (std::exchange(shownFigure, GetUserModelID(lord)) != GetUserModelID(lord))
        showFigure(widget("Panel_Role"), shownFigure);
    setText("Label_name", lord.name, nameRoom);
    setIcon("img_touxiang", playerIcon());
    setNumber("Label_11", lord.level);
    setNumber("Label_12", lord.level);
    setShown("img_vip", lord.vip > 0);
    setShown("Label_16", lord.vip <= 0);
    setNumber("Label_vip", lord.vip);
    setText("Label_14", lord.corpsName, legionRoom);
    setText("Label_15", GetCountry(lord.nCountry));
    setShown("btn_1", bool(lord.nCorps));
    showExperience();
}

void UserSettingLayer::showExperience() {
    const MainDataRecord& lord = *server_mainDB;
    setProgress("ProgressBar_22", lord.exp, table("expand").getDataById(lord.level).number("Exp"));
    if (lord.level >= MAX_PLAYER_LEVEL) setText("ProgressBar_22", "满级");
}

} // namespace profile
