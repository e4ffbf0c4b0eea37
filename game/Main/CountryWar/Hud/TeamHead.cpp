// A team's record has the prison time that was left when the server sent the record. So the countdown is only
// started when a new record arrives.
#include "game/Main/CountryWar/Hud/TeamHead.h"

#include <fmt/format.h>

#include "game/Base/times.h"
#include "game/Common/colors.h"
#include "game/Fight/doors.h"
#include "game/Main/CountryWar/AtkCity/dialogs.h"
#include "game/Main/CountryWar/CountryWarScene.h"
#include "game/Main/CountryWar/Hud/CountryWarRecoveryBloodLayer.h"
#include "game/Main/CountryWar/Hud/rules.h"
#include "game/Main/CountryWar/heads.h"
#include "game/Network/packet/siege.h"
#include "game/Network/packet/war.h"

using namespace engine;

namespace war {

namespace {

constexpr TipId releaseQuestion{1489};
constexpr float resting = 70, raised = 120; ///< y of the portrait, without and with the heal button below it
constexpr double riseSeconds = .1;

Colour colourOf(StateWord::Mood mood) {
    return mood == StateWord::Resting ? kit::green : mood == StateWord::UnderWay ? kit::blue : kit::red;
}

} // namespace

TeamHead::TeamHead(CountryWarScene& map, View head, TeamId team) : map(map), head(head), team(team) {
    head.setText("Image_TypeBg", markOf(team));
    head.onTap([this] { tapped(); });
    head.onTap("Button_RecoveryBtn", [this] { CreateCountryWarRecoveryBloodLayer(life, this->team); });
    life.keep(warTeamsArrived.listen([this] { UpdateTeamUIByOne(); }));
    life.keep(warTeamChanged.listen([this](TeamId one, bool) {
        if (one == this->team) UpdateTeamUIByOne();
    }));
    life.keep(map.state.teams.changed.listen([this](TeamId one) {
        if (one == this->team) showStatus();
    }));
    UpdateTeamUIByOne();
}

void TeamHead::UpdateTeamUIByOne() {
    showStatus();
    if (!map.state.teams.has(team)) return;
    const TeamRecord& record = map.state.teams.record(team);
    head.setIcon("Image_Head", teamIcon(record));
    head.setNumber("Label_Level", record.TeamLevel);
    SetRoleState("出错啦");
    showPrison(record.CellTime);
}

void TeamHead::showStatus() {
    const TeamRecord& record = map.state.teams.record(team);
    head.node().visible = map.state.teams.has(team);
    head.widget<LoadingBar>("ProgressBar_Blood").percent =
        GetBloodPercend(record.TeamBloodCur, record.TeamBloodMax);
    head.setShown("Image_LifeEnd", server_CountryWarTeamLifeDB->GetTeamLife(team));
    SetRoleState({});
    showRecovery(offersRecovery(record));
}

void TeamHead::SetRoleState(std::string_view unknown) {
    auto [text, mood] = wordOf(map.state.teams.GetState(team));
    if (text.empty() && unknown.empty()) return;
    head.setText("Image_StateBg", text.empty() ? unknown : text);
    head.setColour("Image_StateBg", colourOf(mood));
}

void TeamHead::showRecovery(bool offered) {
    if (std::exchange(head.widget("Button_RecoveryBtn").visible, offered) == offered) return;
    Node& node = head.node();
    node.stopActions();
    node.run(moveTo(riseSeconds, {node.position.x, offered ? raised : resting}));
}

void TeamHead::showPrison(Count seconds) {
    head.setGrey("Image_Head", seconds >= 0);
    head.setShown("Label_CellTime", seconds > 0);
    prisonCountdown.stop();
    if (seconds < 1) return;
    // The display stays at 1 second until the server releases the team.
    prisonCountdown.start(seconds, [this](Count left) {
        if (left > 0) head.setText("Label_CellTime", minutesAndSeconds(left, "分") + "秒");
    });
}

void TeamHead::tapped() {
    switch (meaningOfTap(map.state.teams.GetState(team))) {
        case HeadTap::Find: return map.MoveToPt(map.state.teams.GetCurPt(team));
        case HeadTap::WatchDuel: return ToSingleFight();
        case HeadTap::WatchFog: return map.WatchMistyWar(team);
        case HeadTap::OfferRelease:
            return confirm(life, releaseQuestion, {GetUnlockPrisonConsume()}, [this] { release(); });
        case HeadTap::Nothing: break;
    }
}

void TeamHead::ToSingleFight() {
    Packet_GetWarSingleFightData.askQuietly(life, {team}, [this](const ServerBattle& duel) {
        fight::EnterBaseScene(life, duel, [](std::function<void()> leave) -> std::unique_ptr<Node> {
            return CreateAtkWarResultLayer(TYPE_RESULT_SINGLE, std::move(leave));
        });
    });
}

void TeamHead::release() {
    // Its time in prison may have ended while the lord was asked.
    if (map.state.teams.GetState(team) != E_PlayerState_Cell) return;
    Packet_CountryWarUnlockCell.ask(life, {team}, [this](TeamId freed, bool done) {
        if (!done) return createTimeLayer("解除牢房失败");
        if (freed == team) showPrison(-1);
    });
}

} // namespace war
