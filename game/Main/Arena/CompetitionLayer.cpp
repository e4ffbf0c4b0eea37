// The server pushes the new rank, rivals and cool-down before it replies to a challenge, so the screen is up
// to date when the lord returns from watching the fight.
#include "game/Main/Arena/CompetitionLayer.h"

#include <fmt/format.h>

#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Fight/doors.h"
#include "game/Main/Arena/CompetitionLogic.h"
#include "game/Main/Arena/overlays.h"
#include "game/Main/ChargeVIP/counts.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/Mall/doors.h"
#include "game/Main/RankList/doors.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Network/packet/arena.h"
#include "game/Rules/costs.h"
#include "game/Rules/gate.h"
#include "game/serverDB/general.h"

using namespace engine;

namespace contest {

namespace {

constexpr TipId buyQuestion{1508}, clearQuestion{1509}, rankRisen{1647};
constexpr int figureTag = 1;
constexpr float nameHeight = 170;

float GetPlayerScale(GeneralId general) {
    return server_generalDB->IsMainGeneralByTempID(general) ? 1.1f : 1.3f;
}

} // namespace

CompetitionLayer::CompetitionLayer() : Screen("CompeteLayer") {
    AddCoinBar(*this, EnumLayerType_Biwu);
    wireButtons();
    life.keep(server_mainDB.changed.listen([this](Change) { showLord(), showChallenges(); }));
    life.keep(server_biwuDB.changed.listen([this](Change) {
        showLord();
        showOpponents();
        coolDownFor(server_biwuDB->EndTime);
    }));

    showLord();
    showCost();
    showChallenges();
    showOpponents();
    coolDownFor(server_biwuDB->EndTime);
}

void CompetitionLayer::wireButtons() {
    onTap("btn_back", [this] { remove(); });
    onTap("img_general", [this] { ShowMatrixInfo(life, GetSelfData()); });
    onTap("btn_mid_image", [] { shop::ShowShopLayers(ShopType::Contest); });
    onTap("btn_mid_gernal", [] { ranking::ShowRankList(RANKING_LIST_ATHLETICS); });
    onTap("btn_mid_record",
          [this] { Packet_GetPvPRecord.ask(life, {}, [this] { ShowCompetitionRecord(life); }); });
    onTap("btn_mid_info", [this] { ShowCompetitionInfo(life); });
    onTap("btn_change", [this] { Packet_GetCompetitionData.ask(life, {}); });
    onTap("Panel_Times", [this] { offer(eVipFunction_15, buyQuestion, {}); });
    onTap("Panel_CD", [this] { offer(eVipFunction_19, clearQuestion, [this] { coolDownFor(0); }); });
}

// Drawing.

void CompetitionLayer::showLord() {
    constexpr float nameRoom = 124;
    const MainDataRecord& lord = *server_mainDB;
    setIcon("img_general", playerIcon());
    setText("Label_general_name", lord.name, nameRoom);
    setNumber("Label_num_rank_general", lord.level);
    setNumber("Label_num_zdl_general", lord.power);
    setNumber("Label_num_history", server_biwuDB->HistoryRank);
    showRank(subview("Panel_info"), server_biwuDB->CurrentRank);
}

void CompetitionLayer::showCost() {
    auto costs = GetExpendData(GetBWConsumeID());
    setShown("Panel_consume", !costs.empty());
    if (costs.empty()) return;
    setPicture("img_consume", smallIcon(costs.front().coin()));
    setText("Label_consume", fmt::format("X{}", costs.front().ItemNeedNum));
}

void CompetitionLayer::showOffer(View control, bool open) {
    control.node().touchable = open;
    control.setPicture("img_add", open ? "Image/imgres/common/add_2.png" : "Image/imgres/common/add_1.png");
}

void CompetitionLayer::showChallenges() {
    Count left = GetVSTimes(server_mainDB->BWTimes);
    setText("Label_times_num", fmt::format("{}/{}", left, GetTotalTimes()));
    showOffer(subview("Panel_Times"), left == 0);
}

void CompetitionLayer::coolDownFor(Count seconds) {
    coolDown.start(seconds, [this](Count left) {
        setText("Label_time_cd", DealScenedsToStr(left));
        showOffer(subview("Panel_CD"), left > 0);
    });
}

void CompetitionLayer::showOpponents() {
    for (int slot = 1; slot <= opponentSlots; ++slot)
        drawOpponent(subview(fmt::format("Panel_{}", slot)), GetPlayerDataByIndex(slot));
}

void CompetitionLayer::drawOpponent(View slot, const ContestOpponentRecord& opponent) {
    slot.node().visible = bool(opponent.pID);
    if (!opponent.pID) return;
    slot.setText("Label_rank", fmt::format("排名：{}", opponent.pRank));
    slot.setNumber("Label_rank_num", opponent.pLevel);
    slot.setNumber("Label_num_zdl", opponent.pFight);
    slot.setText("Label_name", GetStrChangeRow(opponent.pName));
    Node& name = slot.widget("Label_name");
    float shrunk = std::min(1.f, nameHeight / std::max(1.f, name.size.height));
    name.scale = {shrunk, shrunk};

    Node& stand = slot.widget("place_figure");
    stand.removeChild(figureTag);
    if (auto resource = generals::GegAnimationId(opponent.pModelID)) {
        float size = GetPlayerScale(opponent.pModelID);
        stand.replaceChild(CreatAnimateByResID(resource), figureTag).scale = {size, size};
    }
    slot.onTap("Panel_figure", [this, opponent] { ShowMatrixInfo(life, opponent); }, false);
    slot.onTap("btn_role_compete", [this, opponent] { challenge(opponent); });
}

// Challenges.

void CompetitionLayer::challenge(const ContestOpponentRecord& opponent) {
    Refusal refusal = checkChallenge(
        coolDown.left(), GetVSTimes(server_mainDB->BWTimes), CheckBConsumeByID(GetBWConsumeID()));
    if (refusal != Refusal::None) return createTimeLayer(textOf(refusal));

    auto watch = [this, rank = opponent.pRank](const ServerBattle& battle) {
        coolDownFor(server_biwuDB->EndTime);
        fight::EnterBaseScene(life, battle, fight::BattleKind::Contest,
                              [this, rank](const fight::BattleReport&) { ShowUpTips(rank); });
    };
    Packet_GetPvpInfo.ask(life, {contestScene(), contestPoint, opponent.pID, opponent.pRank}, watch);
}

void CompetitionLayer::ShowUpTips(Count challengedRank) {
    if (server_biwuDB->CurrentRank == challengedRank) ShowCommonTips(rankRisen, {challengedRank});
}

void CompetitionLayer::offer(enumVIPFunction function, TipId question, std::function<void()> bought) {
    auto gate = CheckVIPFunction(function, *server_mainDB);
    if (!gate || !vip::checkUnlocked(life, function)) return;
    confirm(life, question, {gate->NeedNum}, [this, function, bought] {
        if (function == eVipFunction_19 && !coolDown.left()) return; // it has ended meanwhile
        vip::BuyCountFunction(life, function, {}, {}, bought);
    });
}

} // namespace contest
