// In the table `arena`, `RankMax` is the best rank of a bracket, and therefore its lowest number.
#include "game/Main/Arena/CompetitionLogic.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/utf8.h"
#include "game/serverDB/general.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/matrix.h"

namespace contest {

TableRow GetRankID(Count rank) {
    for (TableRow row : table("arena").rows()) {
        Count worst = row.number("RankMin");
        if (row.number("RankMax") <= rank && (worst < 0 || rank <= worst)) return row;
    }
    return {};
}

SceneId contestScene() { return SceneId(globalParameter("BiWu", 1)); }

ConsumeId GetBWConsumeID() {
    std::string_view rule = table("scence").getDataById(contestScene()).text("RuleID");
    return table("scenerule").getDataById(rule).id<ConsumeId>("ConsumeID");
}

Count GetTotalTimes() { return globalParameter("BiWu", 5); }
Count GetVSTimes(Count used) { return GetTotalTimes() - std::clamp<Count>(used, 0, GetTotalTimes()); }

Refusal checkChallenge(Count coolDown, Count challengesLeft, bool canPay) {
    if (coolDown > 0) return Refusal::CoolingDown;
    if (challengesLeft < 1) return Refusal::NoneLeft;
    return canPay ? Refusal::None : Refusal::CannotPay;
}

std::string_view textOf(Refusal refusal) {
    switch (refusal) {
        case Refusal::CoolingDown: return "挑战CD中";
        case Refusal::NoneLeft: return "挑战次数不足";
        case Refusal::CannotPay: return "耐力不足";
        case Refusal::None: break;
    }
    return "";
}

ContestOpponentRecord GetPlayerDataByIndex(int slot) {
    std::vector<ContestOpponentRecord> opponents = server_biwuDB->opponents;
    if (opponents.size() > opponentSlots) opponents.resize(opponentSlots);
    std::ranges::stable_sort(opponents, {}, &ContestOpponentRecord::pRank);
    return nthOrEmpty(opponents, slot);
}

ContestOpponentRecord GetSelfData() {
    const MainDataRecord& lord = *server_mainDB;
    ContestOpponentRecord self{
        {}, lord.name, lord.level, lord.nModeID, server_biwuDB->CurrentRank, lord.power, {}};
    for (Grid general : server_matrixDB->GetWJGridInMatrix())
        self.formation.push_back({server_generalDB->GetTempIdByGrid(general)});
    return self;
}

std::string DealScenedsToStr(Count seconds) {
    seconds = std::max<Count>(0, seconds);
    return fmt::format("{}:{:02}", seconds / 60, seconds % 60);
}

std::string GetStrChangeRow(std::string_view name) {
    std::string column;
    for (std::string_view character : engine::characters(name)) {
        if (!column.empty()) column += '\n';
        column += character == "." ? " ." : character;
    }
    return column;
}

} // namespace contest
