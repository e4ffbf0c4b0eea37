// When the lord stops a high order, the server may send both the reply and a push saying that the order has
// ended, in any sequence. So enter() sets everything that a state shows, whatever the previous state was.
#include "game/Main/CountryWar/Hud/CountryChildLayer.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/Main/CountryWar/Hud/rules.h"
#include "game/Main/CountryWar/heads.h"
#include "game/Network/packet/war.h"

using namespace engine;

namespace war {

namespace {

Count held(const ConsumeSlot& cost) {
    return cost.ItemId ? availableToPay(cost.ItemId) : GetCoinNum(cost.coin());
}

} // namespace

CountryChildLayer::CountryChildLayer(Teams& teams, CityId target,
                                     std::function<void(std::string_view)> showTag)
    : Screen("CountryWarEventLayer"),
      teams(teams),
      city(teams.highOrder() ? teams.highOrder()->city : target),
      word(orderWord(teams.highOrder() ? teams.highOrder()->kind : front().GetCurActType(city))),
      showTag(std::move(showTag)) {
    setText("Image_Title", word);
    setText("Label_City", GetCityNameByCityID(city));
    onTap("Button_1", [this] { pressed(); });
    onTap("Image_BtnClose", [this] {
        // Until the reply arrives, the order may still begin. The HUD's button then shows this dialog.
        bool mayRun = current != E_BeginBtn_BeginWar || Packet_CountryWarStopHighOrder.awaited();
        mayRun ? void(visible = false) : remove();
    });
    for (TeamId team; exists(team); ++team.value)
        onTap(fmt::format("Image_Team{}", team.value + 1), [this, team] { toggle(team); }); // {} = 1..4
    life.keep(teams.changed.listen([this](TeamId) { showTeams(); }));
    life.keep(teams.orderChanged.listen([this] { showTeams(); }));

    chosen = teams.all();
    enter(teams.highOrder() ? E_BeginBtn_StopWar : E_BeginBtn_BeginWar);
    if (teams.highOrder()) startCountdown(server_CountryWarPalyerInfoDB->BloodTime);
}

// Drawing.

void CountryChildLayer::enter(BeginBtnState state) {
    current = state;
    bool choosing = state == E_BeginBtn_BeginWar, running = state == E_BeginBtn_StopWar;
    setText("Label_Prompt", choosing  ? fmt::format("请选择队伍{}", word)
                            : running ? fmt::format("以下队伍正在{}", word)
                                      : fmt::format("{}已经结束", word));
    setText("Button_1", choosing ? "开战" : running ? fmt::format("停止{}", word) : "知道了");
    setShown("Label_Cost", choosing);
    setShown("Panel_Time", running);
    setShown("Image_BtnClose", choosing || running);
    setPicture("Image_BtnClose", choosing ? "kit/close" : "round/minus");
    if (running)
        showTag(fmt::format("{}中", word));
    else
        countdown.stop();
    showTeams();
}

void CountryChildLayer::showTeams() {
    if (current == E_BeginBtn_BeginWar) std::erase_if(chosen, [this](TeamId team) { return !canGo(team); });
    if (current == E_BeginBtn_StopWar && teams.highOrder()) chosen = teams.highOrder()->teams;
    for (TeamId team; exists(team); ++team.value) {
        View frame = subview(fmt::format("Image_Team{}", team.value + 1)); // {} = 1..4
        frame.node().visible = teams.has(team);
        frame.node().touchable = current == E_BeginBtn_BeginWar;
        if (teams.has(team)) showTeamHead(frame, teams.record(team));
        // {} = 1..4
        setShown(fmt::format("Image_SelectFrame_{}", team.value + 1), std::ranges::count(chosen, team));
    }
    showCost();
}

void CountryChildLayer::showCost() {
    auto price = orderPrice(*server_CountryWarTeamMesDB, chosen);
    Count total = 0;
    for (const ConsumeSlot& cost : price) total += cost.ItemNeedNum;
    setText("Label_Cost", fmt::format("消耗:     {}", total));
    setShown("Image_CostIcon", !price.empty());
    if (!price.empty()) setPicture("Image_CostIcon", infoOf(price.front()).picture);
}

void CountryChildLayer::startCountdown(Count seconds) {
    if (seconds < 0) return;
    countdown.start(seconds, [this](Count left) {
        setText("Label_Minutes", fmt::format("{:02}分", left / 60));
        setText("Label_Seconds", fmt::format("{:02}秒", left % 60));
    });
}

void CountryChildLayer::RefreshOverUI() {
    visible = true;
    enter(E_BeginBtn_Over);
}

// The lord's actions.

bool CountryChildLayer::canGo(TeamId team) const {
    return teams.has(team) && teams.record(team).CellTime < 0 &&
           !server_CountryWarTeamLifeDB->GetTeamLife(team);
}

void CountryChildLayer::toggle(TeamId team) {
    if (!canGo(team)) return showWhyUnfit(teams.record(team));
    if (!std::erase(chosen, team)) chosen.insert(std::ranges::lower_bound(chosen, team), team);
    showTeams();
}

void CountryChildLayer::pressed() {
    // A double tap sends a request only once.
    if (current != E_BeginBtn_Over && Packet_CountryWarStopHighOrder.awaited()) return;
    switch (current) {
        case E_BeginBtn_BeginWar: return begin();
        case E_BeginBtn_StopWar:
            return Packet_CountryWarStopHighOrder.askQuietly(life, {}, [this](bool stopped) {
                if (!stopped) return;
                enter(E_BeginBtn_Over);
                teams.StopActType();
            });
        case E_BeginBtn_Over: showTag({}); return remove();
    }
}

void CountryChildLayer::begin() {
    // The battle may end while the dialog is open, or while the request is on its way. If the city has
    // fallen, the other order is now possible there, but the player has not chosen that.
    auto ended = [this] {
        return !front().contested(city) || orderWord(front().GetCurActType(city)) != word;
    };
    auto showWhyNot = [=, this] {
        createTimeLayer(ended() ? "当前激战已结束" : fmt::format("沒有可{}的队伍", word));
    };
    if (ended()) return showWhyNot();
    for (const ConsumeSlot& cost : orderPrice(*server_CountryWarTeamMesDB, chosen))
        if (held(cost) < cost.ItemNeedNum) return createTimeLayer(fmt::format("{}不足", infoOf(cost).name));
    if (chosen.empty()) return showWhyNot();
    auto going = chosen;
    std::erase_if(going, [this](TeamId team) { return !teams.JudgeBloodWarByTeam(team, city); });
    if (going.empty()) return;
    auto removeIfClosed = [this] {
        if (!visible) remove(); // the player has closed the dialog before the reply
    };
    auto replied = [=, this](bool begun) {
        if (begun) {
            enter(E_BeginBtn_StopWar);
            return startCountdown(orderSeconds);
        }
        showWhyNot(); // for example if all teams are fighting in the fog or in a duel
        removeIfClosed();
    };
    Packet_CountryWarStopHighOrder.askQuietly(life, {city, going}, replied, [=](int) { removeIfClosed(); });
}

} // namespace war
