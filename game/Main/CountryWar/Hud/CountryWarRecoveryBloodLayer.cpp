// The team also recovers by itself while the dialog is open. So the useful amount of medicine is calculated
// anew whenever the player raises it, and again before the request.
#include "game/Main/CountryWar/Hud/CountryWarRecoveryBloodLayer.h"

#include <fmt/format.h>

#include "game/Common/popup.h"
#include "game/Main/CountryWar/Hud/rules.h"
#include "game/Main/CountryWar/heads.h"
#include "game/Network/packet/war.h"

using namespace engine;

namespace war {

namespace {

constexpr TipId itemsUsed{1640};
constexpr float nameRoom = 260;

class CountryWarRecoveryBloodLayer : public Popup {
public:
    CountryWarRecoveryBloodLayer(Life& opener, TeamId team)
        : Popup(opener, "CountryWarRecoveryBlood", "Image_Bg", "Button_Close"), team(team) {
        setIcon("Image_HeadItem", teamIcon(record()));
        setText("Label_Name", record().TeamName, nameRoom);
        setNumber("Label_Level", record().TeamLevel);
        setIcon("Image_Item", item);
        setIcon("Image_HeldItem", item);
        setText("Label_Held", fmt::format(" {}个", held));

        onTap("Button_Plus_1", [this] { choose(limited(count + 1)); });
        onTap("Button_Plus_10", [this] { choose(limited(count + 10)); });
        onTap("Button_Sub_1", [this] { choose(count - 1); });
        onTap("Button_Sub_10", [this] { choose(count - 10); });
        onTap("Button_Sure", [this] { use(limited(count)); });
        life.keep(warTeamBloodChanged.listen([this](TeamId) { UpdateBlood(); }));
        life.keep(server_CountryWarTeamMesDB.changed.listen([this](Change) { UpdateBlood(); }));
        UpdateBlood();
        choose(1);
    }

private:
    TeamRecord record() const {
        const TeamRecord* found = server_CountryWarTeamMesDB->find(team);
        return found ? *found : TeamRecord();
    }
    Count limited(Count wanted) const {
        return recoveryCount(wanted, held, record(), GetReconveryBloodNum());
    }

    void UpdateBlood() {
        TeamRecord now = record();
        widget<LoadingBar>("ProgressBar_Blood").percent = GetBloodPercend(now.TeamBloodCur, now.TeamBloodMax);
        setText("Label_Blood", fmt::format("{}/{}", now.TeamBloodCur, now.TeamBloodMax));
    }

    void choose(Count wanted) {
        count = std::max<Count>(1, wanted);
        setNumber("Label_CurNum", count);
        setText(
            "Label_Result", fmt::format(" {}个, 将恢复队伍{}生命值", count, count * GetReconveryBloodNum()));
    }

    void tellShort() const { createTimeLayer(fmt::format("{}不足", infoOf(item).name)); }

    void use(Count number) {
        if (number > held) return tellShort();
        auto answered = [this, number](Healing result) {
            switch (result) {
                case Healing::Done: ShowCommonTips(itemsUsed, {number, infoOf(item).name}); return remove();
                case Healing::NoTeam: return createTimeLayer("队伍不存在");
                case Healing::TooFewItems: return tellShort();
                case Healing::Busy: return createTimeLayer("队伍不在空闲或移动状态，无法调养");
            }
        };
        Packet_CountryWarEatBlood.ask(life, {team, item, number}, answered, closeIfConnectionLost());
    }

    const TeamId team;
    const ItemId item = GetRecoveryBloodCons();
    const Count held = server_itemDB->GetItemNumberByTempId(item);
    Count count = 1;
};

} // namespace

void CreateCountryWarRecoveryBloodLayer(Life& opener, TeamId team) {
    showPopup<CountryWarRecoveryBloodLayer>(opener, layerDialog_Tag, team);
}

} // namespace war
