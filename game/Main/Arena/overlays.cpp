// The popups of the contest: a lord's card, the rules, the past fights. The buttons for sharing a fight only
// open and close windows, since the servers have no message for it.
#include "game/Main/Arena/overlays.h"

#include <fmt/format.h>

#include "game/Base/times.h"
#include "game/Common/amounts.h"
#include "game/Common/cells.h"
#include "game/Common/colors.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Fight/doors.h"
#include "game/Main/Arena/CompetitionLogic.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Network/packet/arena.h"
#include "game/Rules/rewards.h"

using namespace engine;

namespace contest {

namespace {

constexpr int formationPlaces = 6;
constexpr float nameRoom = 220, seatRoom = 108;

class CompetitionMatrixInfo : public Popup {
public:
    CompetitionMatrixInfo(Life& opener, const ContestOpponentRecord& lord)
        : Popup(opener, "CompeteLayer_Character", "img_character_info_bg", "btn_close") {
        setText("Label_name", lord.pName, nameRoom);
        setNumber("Label_rank", lord.pLevel);
        setNumber("Label_num_zdl", lord.pFight);
        showRank(subview("Panel_rank"), lord.pRank);

        int place = 0;
        for (auto [general] : lord.formation) {
            if (!generals::rowOf(general) || place == formationPlaces) continue;
            Icon icon(general);
            GeneralType type = generals::GetGeneralType(general);
            if (type == GeneralType::HuFa) icon.mark = "Image/imgres/matrix/hufaside.png";
            View seat = subview(fmt::format("img_general_{}", ++place));
            seat.node().visible = true;
            seat.setIcon("img_head", icon);
            seat.setText(
                "Label_general", type == GeneralType::Main ? lord.pName : infoOf(general).name, seatRoom);
        }
    }
};

class CompetitionInfoLayer : public Popup {
public:
    explicit CompetitionInfoLayer(Life& opener) : Popup(opener, "CompeteLayer_Info", "img_bg", "btm_close") {
        Count rank = server_biwuDB->CurrentRank;
        setNumber("Label_rank", rank);
        TableRow bracket = GetRankID(rank);
        setText("Label_title", GetRankNameByID(bracket));
        if (!bracket) return;
        Gains daily = GetRewardTable(GetRewardID(bracket));
        showRewards(widget("Panel_coins"), {daily.coins, {}}, RowAlignment::Middle);
        showRewards(widget("Panel_items"), {{}, daily.items}, RowAlignment::Middle);
    }
};

class SharedWorldAndGhuiLayer : public Popup {
public:
    explicit SharedWorldAndGhuiLayer(Life& opener)
        : Popup(opener, "CompeteLayer_SharedWorld", "img_bg", "btn_c") {
        onTap("btn_s", [this] { remove(); });
    }
};

class CompetitionSharedLayer : public Popup {
public:
    explicit CompetitionSharedLayer(Life& opener)
        : Popup(opener, "CompeteLayer_SharedButton", "img_bg", "btn_close") {
        onTap("btn_2", [this] { showPopup<SharedWorldAndGhuiLayer>(life, layerDialog_Tag); });
    }
};

class CompetitionRecordLayer : public Popup {
public:
    explicit CompetitionRecordLayer(Life& opener)
        : Popup(opener, "CompeteLayer_Record", "img_bg", "btn_close_record") {
        setShown("Label_none", server_pvpRecordDB->empty());
        CellList rows{widget<ListView>("ListView_11"), "CompeteRecordItem"};
        rows.fill(
            *server_pvpRecordDB, [this](View row, const ContestBattleRecord& one) { drawRecord(row, one); });
    }

private:
    void drawRecord(View row, const ContestBattleRecord& record) {
        if (record.nResult) row.setPicture("img_win", "Image/imgres/compete_bw/compete_win.png");
        row.setNumber("Label_level", record.nLevel);
        row.setText("Label_Name", record.sName, nameRoom);
        row.setText("Label_time", GetHoursByScends(record.nTime));

        bool rose = record.nRanking > 0;
        row.setShown("img_up", record.nRanking != 0);
        if (!rose) row.setPicture("img_up", "Image/imgres/common/arrow_down.png");
        row.setText("Label_change", fmt::format("{}{}", rose ? "+" : "", record.nRanking));
        row.setColour("Label_change", rose ? kit::pine : record.nRanking < 0 ? kit::wine : kit::umber);

        row.onTap("btn_shared", [this] { showPopup<CompetitionSharedLayer>(life, layerDialog_Tag); });
        row.onTap("btn_record", [this, id = record.nID] { ToSeeRecord(id); });
    }

    void ToSeeRecord(const std::string& id) {
        Packet_GetPerRecordData.ask(life, {id}, [this](const ServerBattle& battle) {
            fight::EnterBaseScene(life, battle, fight::BattleKind::Replay);
        });
    }
};

} // namespace

void ShowMatrixInfo(Life& opener, const ContestOpponentRecord& lord) {
    showPopup<CompetitionMatrixInfo>(opener, layerDialog_Tag, lord);
}

void ShowCompetitionInfo(Life& opener) { showPopup<CompetitionInfoLayer>(opener, layerDialog_Tag); }
void ShowCompetitionRecord(Life& opener) { showPopup<CompetitionRecordLayer>(opener, layerDialog_Tag); }

void showRank(View place, Count rank) {
    place.setNumber("Label_ranked", rank);
    place.setShown("Label_ranked", rank <= lastRanked);
    place.setShown("img_unranked", rank > lastRanked);
}

} // namespace contest
