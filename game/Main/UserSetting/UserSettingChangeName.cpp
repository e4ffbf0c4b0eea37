// The rename dialog. If the server rejects the name, the dialog stays open and keeps the typed text.
#include "engine/textfield.h"
#include "game/Common/amounts.h"
#include "game/Common/popup.h"
#include "game/Main/UserSetting/UserSettingLogic.h"
#include "game/Main/UserSetting/dialogs.h"
#include "game/Network/packet/account.h"
#include "game/Rules/names.h"

namespace profile {

namespace {

constexpr int renameTag = 100;

std::vector<ConsumeItemData> GetChangeNameExpend() {
    ConsumeId cost = renameCost(*server_mainDB);
    return cost ? GetExpendData(cost, server_mainDB->NameTimes) : std::vector<ConsumeItemData>();
}

class UserSettingChangeName : public Popup {
public:
    explicit UserSettingChangeName(Life& opener)
        : Popup(opener, "UserChangeName", "img_window", "btn_cancel") {
        onTap("btn_ok", [this] { ToChangeName(widget<engine::TextField>("img_changeName").text()); });
        life.keep(server_mainDB.changed.listen([this](Change) { showPrice(); }));
        showPrice();
    }

private:
    void showPrice() {
        auto costs = GetChangeNameExpend();
        setShown("Label_free", costs.empty());
        setShown("Panel_xh", !costs.empty());
        showCosts(widget("place_costs"), costs, RowAlignment::Left);
    }

    void ToChangeName(const std::string& name) {
        if (!checkName(name)) return;
        if (auto costs = GetChangeNameExpend(); !costs.empty() && !costs.front().Enough())
            return createTimeLayer("消耗品不足");
        Packet_ChangeName.ask(life, {name}, [this] { remove(); }, closeIfConnectionLost());
    }
};

} // namespace

void ShowChangeNameLayer(Life& opener) { showPopup<UserSettingChangeName>(opener, renameTag); }

} // namespace profile
