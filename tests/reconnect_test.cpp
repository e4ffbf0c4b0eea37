// The connection breaks after the server has carried out a request and before it replies. A few seconds later
// the client's caches and the open screen match the server, whatever the request was.
#include <fmt/ranges.h>

#include <regex>

#include "game/Common/StackScene.h"
#include "game/Main/Equip/doors.h"
#include "game/Main/MissionNormal/doors.h"
#include "game/Main/Wujiang/doors.h"
#include "game/Network/packet/account.h"
#include "game/Network/packet/arena.h"
#include "game/Network/packet/chat.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/dobk.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/luckydraw.h"
#include "game/Network/packet/mail.h"
#include "game/Network/packet/matrix.h"
#include "game/Network/packet/mercenary.h"
#include "game/Network/packet/mission.h"
#include "game/Network/packet/prison.h"
#include "game/Network/packet/science.h"
#include "game/Network/packet/shop.h"
#include "game/Network/packet/signin.h"
#include "game/Network/packet/spirit.h"
#include "game/Network/packet/vip.h"
#include "game/Network/packet/war.h"
#include "game/Network/packet/welfare.h"
#include "server/world/progress.h"
#include "server/world/war.h"
#include "tests/battles.h"

namespace {

/// What to tap: paths of widgets, or "=" and the text of a button or row.
using Taps = std::vector<std::string_view>;

struct RequestCase {
    const char* name;
    Taps in;  ///< taps that open the screen from the city
    Taps act; ///< taps on the screen; the last one sends the request
    const AnyRequest& request;
    Taps out;                       ///< taps that lead back to the city
    Taps close = {};                ///< closes what is still open after the reconnect
    std::string_view compared = {}; ///< the part of the screen to compare; empty: all of it
    void (*prepare)(Player&) = nullptr;
};

void PrintTo(const RequestCase& request, std::ostream* out) { *out << request.name; }

constexpr std::string_view agree = "=确定";

void wearArmour(Player& lord) {
    Grid grid = lord.matrix[0].equipgrid[2] = lord.addEquip(EquipId(2052));
    lord.equips.find(grid)->Updatlevel = 45;
}

const RequestCase requestCases[] = {
    {"buyingGoods",
     {"14009"},
     {"ListView_Items/0/Image_ShopItem_1", "Button_OK"},
     Packet_BuyItem,
     {"Button_Return"}},
    {"refreshingAShop", {"14009"}, {"Button_Refresh", agree}, Packet_RefreshShop, {"Button_Return"}},
    {"drawingInTheTavern", {"14008"}, {"Button_Gold_Ten"}, Packet_LuckyDraw, {"Button_Back"}, {"Button_Ok"}},
    {"signingIn", {"14010"}, {"Button_daliy"}, Packet_SignInDaily, {"Button_return"}},
    {"claimingAMail",
     {"14011"},
     {"ListView_Mail/0/mail_Item", "MailContent_Btn"},
     Packet_GetMailReward,
     {"mailChild_Back"}},
    {"claimingAMission",
     {"Button_Day", "Image_MainLineBtn"},
     {"ListView_MissionList_MainLine/0"},
     Packet_GetReceiveMissionNormalData,
     {"Button_Return"}},
    {"claimingAVipGift",
     {"Button_Email", "Button_charge"},
     {"Image_37"},
     Packet_VIPReward,
     {"Button_return"},
     {},
     {},
     [](Player& lord) { lord.main.vip = 1; }},
    {"sellingAnItem", {"Button_Item"}, {"btn_sell", "Button_OK"}, Packet_SellItem, {"btn_back_bi"}},
    {"usingAnItem", {"Button_Item"}, {"btn_use", "Button_OK"}, Packet_UseItem, {"btn_back_bi"}},
    {"levellingUpAGeneral",
     {"Button_Wujiang", "=诸葛亮"},
     {"Button_Lv5"},
     Packet_GeneralUpLevel,
     {"btn_back", "btn_wujianglist_back"}},
    {"activatingAJob",
     {"Button_Wujiang", "=sdk:0:1", "ListView_Job/1"},
     {"Button_Activite"},
     Packet_MainStay_JiHuo,
     {"btn_back", "btn_wujianglist_back"}},
    {"advancingInAJob",
     {"Button_Wujiang", "=sdk:0:1"},
     {"Button_Upgrade"},
     Packet_UpraidJob,
     {"btn_back", "btn_wujianglist_back"}},
    {"takingAPill",
     {"Button_Wujiang", "=诸葛亮", "box_danyao"},
     {"Image_DanYao_1", "Button_LianDan"},
     Packet_DanYao,
     {"btn_back", "btn_wujianglist_back"}},
    {"strengtheningAllEquipment",
     {"Button_Fomation", "Image_143_0/Button_139"},
     {"Image_QH/Button_139", agree},
     Packet_OneKeyStrengthen,
     {"Button_retrun"}},
    {"levellingUpTheCountry",
     {"14013", "14019"},
     {"Button_LevelUp"},
     Packet_CountryLevelUpOrder,
     {"Button_Return", "14569"},
     {},
     {},
     [](Player& lord) { War::of(lord).countries[1].Exp = 9000; }},
    {"strengtheningOnePiece",
     {"Button_Fomation", "Image_Equip_03", "btn_qh"},
     {"EquipOperateLayer/btn_qh"},
     Packet_StrengthenEquip,
     {"btn_back_ep_oper", "Button_retrun"},
     {},
     {},
     wearArmour},
    {"reforgingEquipment",
     {"Button_Fomation", "Image_Equip_03", "btn_xl"},
     {"EquipOperateLayer/btn_xl"},
     Packet_EquipXiLian,
     {"btn_back_ep_oper", "Button_retrun"},
     {},
     {},
     wearArmour},
    {"equippingAGeneral",
     {"Button_Fomation"},
     {"Image_143_0/Button_139"},
     Packet_ChangeMatrix,
     {"Button_retrun"}},
    {"sweepingACampaignPoint",
     {"14016", "Button_Left", "point_3/pointImg"},
     {"Button_Fight_1"},
     Packet_BattleMopUp,
     {"Button_Retrun", "Button_Close"}},
    {"resettingTheTower", {"14017"}, {"Button_Reset", agree}, Packet_ClimbingTowerSet, {"Button_Return"}},
    {"challengingARival",
     {"14012"},
     {"Panel_1/btn_role_compete"},
     Packet_GetPvpInfo,
     {"btn_back"},
     {},
     "Panel_info"},
    {"plundering",
     {"14014"},
     {"btn_ld", "ListView_dobk/0/img_dobk_bg"},
     Packet_GetDobkResult,
     {"btn_back"},
     {"DobkListLayer/btn_back"}},
    {"donatingToTheLegion",
     {"14013", "14020"},
     {"Image_bulebg/Button_take"},
     Packet_CorpsScienceDonate,
     {"Button_return", "14569"}},
    {"eatingInTheMessHall",
     {"14013", "14027"},
     {"Image_bulebg/Button_take"},
     Packet_CorpsMessHall,
     {"Button_return", "14569"}},
    {"harvestingTheTree",
     {"14013", "14017"},
     {"Button_get"},
     Packet_CorpsTreeGet,
     {"Button_return", "14569"}},
    {"unlockingAPrisonCell",
     {"14013", "14018"},
     {"ListView_prison/0/Image_item1_0/Image_lock", agree},
     Packet_OpenPrisonGrid,
     {"Button_return", "14569"}},
    {"hiringAMercenary",
     {"14013", "14021"},
     {"Image_hero_2/Image_heroIcon", "=雇佣"},
     Packet_HireMercenary,
     {"Button_return", "14569"}},
    {"fundingATechnology",
     {"14013", "14022", "ListView_TechType/3/Image_pcontrol"},
     {"Button_btn"},
     Packet_CorpsASSET_INJECTION,
     {"Button_return", "14569"}},
    {"payingTributeToTheLegionBeast",
     {"14013", "14023", "Button_64"},
     {"Button_zhuzhan", agree},
     Packet_AniTribute,
     {"Button_BHreturn", "Button_return", "14569"}},
    {"refreshingMercenaries",
     {"14013", "14021"},
     {"Button_refresh"},
     Packet_MercenaryRefresh,
     {"Button_return", "14569"}},
    {"usingAPrisonItem", {"14013", "14018"}, {"Image_eye"}, Packet_UsePrisonItem, {"Button_return", "14569"}},
    {"payingTributeToASpiritBeast",
     {"14013", "14023"},
     {"Panel_spirit_2/Button_spirit", agree},
     Packet_AniTribute,
     {"Button_return", "14569"}},
};

/// The player logs in through the channel, as most players do.
struct ChannelPlayer : PlayedGame {
    ChannelPlayer() : PlayedGame(engine::Stage::design, {}, 1) {}

    void enter() {
        session.login.SdkLogin();
        pass(.1);
    }
    void taps(const Taps& paths) {
        for (std::string_view path : paths) path.starts_with('=') ? tapText(path.substr(1)) : tap(path);
    }

    Player& lord = server.lord("sdk:0:1");
};

} // namespace

struct Reconnect : testing::TestWithParam<RequestCase>, ChannelPlayer {
    Reconnect() {
        if (GetParam().prepare) GetParam().prepare(lord);
        enter();
    }

    void open() {
        taps(GetParam().in);
        pass(4);
    }
    /// Sends the request. The server carries it out, but breaks the connection instead of replying.
    void sendRequest() {
        server.breakConnectionsAfter(GetParam().request);
        taps(GetParam().act);
        ASSERT_TRUE(session.network.reconnecting());
    }
    void waitForReconnect() {
        waitUntil([this] { return !session.packets.waiting(); }, 5);
        pass(4); // until all animations have ended
    }
    /// The texts on the screen. Times such as 1:30 are left out, because countdowns change them.
    std::string visibleTexts() {
        return std::regex_replace(fmt::format("{}", fmt::join(texts(GetParam().compared), "\n")),
                                  std::regex("[0-9]+:[0-9:]+"), "…");
    }
    void expectCachesMatchServer() {
        auto same = [](const auto& client, const auto& server) {
            EXPECT_EQ(codec::write(client).serialized(), codec::write(server).serialized());
        };
        Progress& progress = Progress::of(lord);
        same(*server_mainDB, lord.main);
        same(*server_itemDB, lord.items);
        same(*server_equipDB, lord.equips);
        same(*server_generalDB, lord.generals);
        same(*server_matrixDB, lord.matrix);
        same(server_fubenDB->GetCopyTableByType(DungeonsType::Normal), progress.normal);
        same(server_fubenDB->GetCopyTableByType(DungeonsType::Elite), progress.elite);
    }
    void compareWithNewScreen() {
        expectCachesMatchServer();
        taps(GetParam().close);
        auto shown = visibleTexts();
        taps(GetParam().out);
        open();
        EXPECT_EQ(shown, visibleTexts());
    }
};

TEST_P(Reconnect, TheOpenScreenIsUpToDate) {
    open();
    sendRequest();
    waitForReconnect();
    compareWithNewScreen();
}

TEST_P(Reconnect, ACoveredScreenIsUpToDate) {
    open();
    sendRequest();
    stage.push(std::make_unique<engine::Scene>()); // another scene, such as a battle
    waitForReconnect();
    stage.pop();
    pass(4);
    compareWithNewScreen();
}

TEST_P(Reconnect, CachesAreUpToDateWhenTheScreenHasClosed) {
    open();
    sendRequest();
    dynamic_cast<StackScene&>(*stage.scene()).closeScreens();
    waitForReconnect();
    expectCachesMatchServer();
}

INSTANTIATE_TEST_SUITE_P(Requests, Reconnect, testing::ValuesIn(requestCases), [](auto& one) {
    return one.param.name;
});

struct LostConnection : testing::Test, ChannelPlayer {};

TEST_F(LostConnection, BattlesContinueAndTheirVictoryIsReportedAgain) {
    enter();
    taps({"14016", "point_1/pointImg", "Button_StartFight"});
    awaitField(*this);
    awaitWave(*this, 1);
    server.breakConnections();
    pass(3);
    ASSERT_TRUE(battleOf(*this));

    Count stamina = lord.main.tili;
    server.breakConnectionsAfter(Packet_BattleEnd);
    expectFault("refused with code 1014"); // the repeated report of the victory
    waitFor("Panel_FightResultWin", 300);
    EXPECT_FALSE(says("战报未能送达"));
    EXPECT_EQ(sent(Packet_BattleEnd).size(), 2u);
    EXPECT_LT(lord.main.tili, stamina) << "the battle cost stamina";
    pass(5);
    tap("Button_next_level");
    pass(1);
    tap("point_2/pointImg");
    EXPECT_TRUE(find("Button_StartFight")) << "the next point is open";
}

TEST_F(LostConnection, APaymentMadeMeanwhileIsShownAfterwards) {
    lord.main.vip = 0;
    enter();
    tap("Button_Email");
    server.breakConnections();
    server.paid({.productId = "4", .player = lord.id.value});
    pass(40);
    EXPECT_GT(lord.main.vip, 0);
    EXPECT_EQ(text("Label_cueVip"), std::to_string(lord.main.vip));
    tap("Button_return");
    EXPECT_EQ(text("Label_vip"), std::to_string(lord.main.vip));
}

TEST_F(LostConnection, ThePlayerCanWaitOrReturnToTheLogin) {
    enter();
    allowFault("cannot reach");
    server.listen(false);
    server.breakConnections();
    waitForText("正在重新连接", 20);
    look("no-server");
    tapText("继续等待");
    waitForText("正在重新连接", 200);
    tapText("返回登录");
    server.listen(true);
    pass(1);
    look("no-server-login");
    tap("btn_login");
    EXPECT_TRUE(find("Button_Item"));
}

TEST_F(LostConnection, TheLoginFailsSoonIfTheServerIsUnreachable) {
    allowFault("cannot reach");
    server.listen(false);
    openLogin();
    waitForText("连接不上服务器", 20);
    EXPECT_TRUE(find("btn_login"));
    look("given-up");
    server.listen(true);
    tap("btn_login");
    EXPECT_TRUE(find("Button_Item"));
}
