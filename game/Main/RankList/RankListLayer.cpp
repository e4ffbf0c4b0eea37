// A tab of the ranking lists is selected only when its list has arrived, so a refusal changes nothing.
#include "game/Main/RankList/RankListLayer.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

#include "game/Common/icons.h"
#include "game/Main/RankList/RankListLogic.h"
#include "game/Main/RankList/RankListTipLayer.h"
#include "game/Network/PacketManage.h"
#include "game/Network/packet/rank.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace ranking {

namespace {

/// The ranking list of each tab. The layout has four more tabs, which the servers do not support.
constexpr std::array lists{RANKING_LIST_FIGHT, RANKING_LIST_LEVEL, RANKING_LIST_ATHLETICS};
constexpr std::array podium{Colour{255, 170, 171}, Colour{255, 195, 196}, Colour{255, 221, 222}};
constexpr float nameRoom = 200, placeRoom = 96;

int tabOf(RANKING_LIST_TYPE type) { return int(std::ranges::find(lists, type) - lists.begin()); }

} // namespace

RankListLayer::RankListLayer(RANKING_LIST_TYPE first)
    : Screen("RankingListLayer"),
      type(first),
      tabs({&widget("Button_1"), &widget("Button_2"), &widget("Button_3")}, [this](int) { showList(); }) {
    onTap("Button_Close", [this] { remove(); });
    showLord();
    tabs.choose(tabOf(type));
    // If the lord has no rank, the screen opens with 0. Lists opened by their tabs show a picture instead.
    setShown("Label_Rank", true);
    setShown("Image_NoRank", false);
    tabs.mayOpen = [this](int tab) { return openOrRequest(tab); };
}

bool RankListLayer::openOrRequest(int tab) {
    RANKING_LIST_TYPE wanted = lists[std::size_t(tab)];
    if (wanted == type) return true;
    Packet_GetRankData.ask(life, {wanted}, [this, wanted, tab] {
        type = wanted;
        tabs.choose(tab);
    });
    return false;
}

void RankListLayer::showLord() {
    setIcon("Image_HeroHeadBg", playerIcon());
    setText("Label_HeroName", server_mainDB->name, nameRoom);
    setNumber("Image_HeroLevelBg", server_mainDB->level);
    setText("Image_HeroMR", GetRankNameByData(server_rankDB->Ranking));
}

void RankListLayer::showList() {
    Count own = ownRank(type, *server_rankDB, PacketManage::current().player);
    setShown("Label_Rank", own > 0);
    setShown("Image_NoRank", own <= 0);
    setText("Label_Rank", std::to_string(own), placeRoom);
    rows.fill(int(server_rankDB->list.size()), [this, list = server_rankDB->list](View row, int index) {
        drawRow(row, list[std::size_t(index)], index + 1);
    });
    rows.scrollTo(0);
}

void RankListLayer::drawRow(View row, const RankRecord& lord, int place) {
    bool honoured = place <= std::ssize(podium), contest = type == RANKING_LIST_ATHLETICS;
    row.setIcon("Image_HeadBg", lord.FaceID);
    row.setText("Label_Name", lord.Name, nameRoom);
    row.setNumber("Image_LevelBg", lord.Level);
    row.setShown("Image_Ranking", honoured);
    row.setShown("Label_Place", !honoured);
    row.setNumber("Label_Place", place);
    if (honoured) {
        row.setPicture("Image_Ranking", fmt::format("Image/imgres/rankingList/{}nc.png", place)); // {} = 1..3
        row.widget("Image_Bg").tint = podium[std::size_t(place - 1)];
    }
    row.setShown("Label_Fight", !contest);
    row.setNumber("Label_Power", lord.Power);
    row.setShown("Image_MR", contest);
    row.setText("Image_MR", GetRankNameByData(place));
    row.onTap("Image_Click", [this, lord, place] {
        Packet_RankMatrix.ask(life, {place}, [this, lord, place] {
            CreateRankListTip(life, type, lord, place, *server_rankMatrixDB);
        });
    });
}

} // namespace ranking
