// Plays the tutorial by tapping where its finger points, including with refusals, slow replies and lost
// connections.
#include "tests/tutorial.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "game/Common/finger.h"
#include "game/Common/tutorial.h"
#include "game/Main/CountryWar/doors.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/luckydraw.h"
#include "game/Network/packet/matrix.h"
#include "game/Network/packet/mission.h"
#include "server/world/progress.h"
#include "tests/battles.h"

using namespace engine;

namespace tutorial {

using testing::ElementsAre;
using testing::StartsWith;

namespace {

constexpr Count allStages = (1 << 15) - 1;
constexpr GeneralId guardian{7004};

struct Tutorial : Game {
    Newcomer newcomer{*this};

    /// Logs in as a new lord who has finished the opening film and the first battle.
    void enterAtTheTavern() {
        newcomer.enter();
        newcomer.lord().main.Guide = 1;
        enter();
    }
};

TEST(Tutorials, LeadEveryKindOfLordThroughAllStages) {
    for (auto [sex, country] : {std::pair{1, 1}, {2, 1}, {1, 2}, {2, 2}, {1, 3}, {2, 3}}) {
        SCOPED_TRACE(fmt::format("sex {}, country {}", sex, country));
        PlayedGame game(sex == 2 ? PlayedGame::widePhone : Stage::design);
        Newcomer newcomer{game, Newcomer::Battles::Fought};
        newcomer.enter(sex, country);
        Grid pills = server_itemDB->GetGird(ItemId(208));
        for (auto [stage, level] : {std::pair{9, 2}, {10, 3}, {11, 3}, {12, 4}}) {
            newcomer.followThrough(stage);
            EXPECT_EQ(server_mainDB->level, level) << "after stage " << stage;
        }
        EXPECT_TRUE(server_generalDB->GetIsHaveWJ(guardian));
        newcomer.followToTheEnd();

        EXPECT_EQ(server_mainDB->Guide, allStages);
        EXPECT_TRUE(game.find("EquipOperateLayer"));
        const Matrix& formation = *server_matrixDB;
        Grid purple = formation.GetGeneralGrid(Position(3)),
             armour = formation.GetEquipGrid(Position(1), Slot(3));
        EXPECT_TRUE(purple && formation.GetGeneralGrid(Position(2)));
        EXPECT_THAT(
            game.sent(Packet_SetNewGuide),
            ElementsAre("[0]", "[1,0,1]", "[2,1,1]", StartsWith("[3,[["), StartsWith("[4,[["),
                        fmt::format("[5,{},1,208]", pills.value), fmt::format("[6,{},1]", purple.value),
                        "[7,3]", "[8,4]", "[9,10100,1,3]", "[10,10100,2,3]", "[11,10100,3,3]", "[12,1]",
                        fmt::format("[13,{}]", codec::write(formation).serialized()),
                        fmt::format("[14,{},0]", armour.value)));

        // From now on he is an ordinary player.
        game.tap("EquipOperateLayer/btn_qh");
        EXPECT_EQ(game.sent(Packet_StrengthenEquip).size(), 1u);
        game.enter();
        EXPECT_FALSE(newcomer.inTutorial());
        startPoint(game, SceneId(10100), PointIndex(4));
        newcomer.followUntil([&] { return game.stage.scenes() == 1; });
        EXPECT_THAT(game.sent(Packet_BattleEnd), ElementsAre("[10100,4,3]"));
    }
}

TEST_F(Tutorial, APlayerWhoSkipsNothingIsAskedToJoinTheSiege) {
    openLordCreation();
    tap("img_c3");
    tap("btn_enter");
    waitFor("Button_skip");
    waitFor("Panel_all", 180);
    EXPECT_FALSE(find("Button_skip"));
    EXPECT_EQ(stage.sound.music(), "music/home");
    newcomer.followTo("btn_fight");
    waitForText("亲自上阵", 35);
    EXPECT_FALSE(newcomer.finger());
    newcomer.followTo("btn_fight");
    EXPECT_TRUE(sent(Packet_SetNewGuide).empty());
}

TEST_F(Tutorial, OnlyTapsAtTheFingerAreAccepted) {
    enterAtTheTavern();
    newcomer.followTo("#14008");
    Vec tavern = *newcomer.finger(), before = TestStage::middle(*shown("14008"));
    tapWithoutEffect("Button_Item");
    drag(tavern, tavern + Vec{-200, 200});
    EXPECT_FALSE(find("BuyCardLayer"));
    EXPECT_NEAR(TestStage::middle(*shown("14008")).x, before.x, 5);

    // Random touches advance the tutorial too, and open nothing else.
    Dice chance(3);
    for (int round = 0; round < 500 && GetCurServerProcess() < Enum_NewGuide_Type_10; ++round)
        touchRandomly(60, chance);
    EXPECT_TRUE(newcomer.inTutorial());
    EXPECT_EQ(sent(Packet_SetNewGuide).size(), 8u);
}

TEST_F(Tutorial, TheButtonAtTheFingerIsDrawnSmallerWhilePressed) {
    enterAtTheTavern();
    newcomer.followTo("Button_Sliver_One");
    auto& button = *shown("Button_Sliver_One");
    Vec edge = TestStage::middle(button) + Vec{button.size.width / 2 - 1, 0};
    stage.press(edge);
    pass(.1);
    EXPECT_FLOAT_EQ(button.boundingBox().width, .9f * button.size.width);
    stage.release(edge);
    settle();
    EXPECT_FLOAT_EQ(button.boundingBox().width, button.size.width);
    EXPECT_EQ(sent(Packet_SetNewGuide).size(), 1u) << "a tap at the button's edge counts";
}

TEST_F(Tutorial, AButtonWhoseTapTheTutorialReplacesIsDrawnSmallerToo) {
    enterAtTheTavern();
    newcomer.followTo("Button_Day"); // opens the tab of the step, not the one that the button opens
    auto& button = *shown("Button_Day");
    float usual = button.boundingBox().width;
    stage.press(TestStage::middle(button));
    pass(.1);
    EXPECT_FLOAT_EQ(button.boundingBox().width, .9f * usual);
    stage.release(TestStage::middle(button));
    settle();
    EXPECT_FLOAT_EQ(button.boundingBox().width, usual);
    EXPECT_TRUE(find("MissionNormalLayer"));
}

TEST_F(Tutorial, TheFingerReturnsEvenWhileTheButtonIsPressed) {
    enterAtTheTavern();
    newcomer.followTo("Button_Sliver_One");
    auto& button = *shown("Button_Sliver_One");
    stage.press(TestStage::middle(button));
    stage.resize({1600, 700}); // hides the finger until its target rests
    pass(1);
    EXPECT_TRUE(newcomer.finger());
    stage.release({1, 1});
    EXPECT_FLOAT_EQ(button.boundingBox().width, button.size.width);
}

TEST(Tutorials, TheFingerFollowsItsTargetWhenTheWindowIsResized) {
    constexpr Size tall{1024, 768}, wide{1600, 700};
    PlayedGame game(tall);
    Newcomer newcomer{game};
    newcomer.enter();
    for (auto target : {"Panel_town", "Panel_pointer", "#14008"}) {
        game.stage.resize(tall);
        newcomer.followTo(target);
        game.stage.resize(wide);
        game.pass(1);
        Vec finger = newcomer.finger().value();
        Vec middle = TestStage::middle(*findShown(*game.stage.scene(), target));
        EXPECT_LT((finger - middle).length(), 20) << target;
        EXPECT_TRUE(game.stage.visibleArea().contains(finger)) << target;
        if (Node* town = game.find("Panel_town")) {
            EXPECT_EQ(town->position, war::Fun_GetWorldPosByCityID(war::besiegedTown()));
        }
    }
}

TEST_F(Tutorial, EveryStageCanBeContinuedTheNextDayEvenAfterDefeats) {
    newcomer.battles = Newcomer::Battles::Lost;
    enterAtTheTavern();
    for (int next = 2; next <= 15; ++next) {
        SCOPED_TRACE(next);
        ASSERT_TRUE(newcomer.inTutorial());
        newcomer.followThrough(next);
        openLogin();
        stage.clock.set(stage.clock.now() + 86400);
        enter();
    }
    EXPECT_EQ(server_mainDB->Guide, allStages);
    EXPECT_EQ(sent(Packet_SetNewGuide).size(), 14u);
    EXPECT_FALSE(newcomer.inTutorial());
}

TEST_F(Tutorial, TheFingerReturnsAfterAnyRefusedRequest) {
    enterAtTheTavern();
    for (const AnyRequest* request : std::initializer_list<const AnyRequest*>{
             &Packet_LuckyDraw, &Packet_GetMatrix, &Packet_ChangeMatrix, &Packet_GetItemList, &Packet_UseItem,
             &Packet_GeneralUpLevel, &Packet_GetNormalMissionData, &Packet_GetReceiveMissionNormalData,
             &Packet_BattleBegin, &Packet_BattleEnd, &Packet_StrengthenEquip})
        refuse(*request, 1014);
    newcomer.followToTheEnd();
    EXPECT_EQ(server_mainDB->Guide, allStages);
    EXPECT_EQ(sent(Packet_SetNewGuide).size(), 14u + 7);
    EXPECT_EQ(sent(Packet_BattleBegin).size(), 3u + 1);
}

TEST_F(Tutorial, SlowRepliesAndDisconnectsDoNotStopTheTutorial) {
    enterAtTheTavern();
    newcomer.followTo("Button_Gold_One");
    server.hold();
    tap(*newcomer.finger());
    server.breakConnections();
    server.release();
    newcomer.followTo("PiLiangLayer/Button_OK");
    EXPECT_THAT(sent(Packet_SetNewGuide), testing::Contains("[2,1,1]").Times(1));

    server.hold();
    tap(*newcomer.finger());
    pass(12);
    EXPECT_TRUE(newcomer.inTutorial());
    EXPECT_FALSE(newcomer.finger());
    server.release();
    newcomer.followTo("OkTipLayer/Button_Ok");
    newcomer.followToTheEnd();
    EXPECT_EQ(server_mainDB->Guide, allStages);
}

TEST_F(Tutorial, ListsLeftOpenByALostReplyAreClosed) {
    enterAtTheTavern();
    for (int stage : {5, 14}) {
        newcomer.followThrough(stage - 1);
        server.breakConnectionsAfter(Packet_ChangeMatrix);
        newcomer.followThrough(stage);
    }
    newcomer.followToTheEnd();
    EXPECT_EQ(server_mainDB->Guide, allStages);
    tap("btn_back_ep_oper");
    tap("Button_retrun");
    EXPECT_TRUE(find("Image_left")) << "back in the city";
}

TEST_F(Tutorial, TheGuardianArrivesEvenIfTheFirstReportIsLost) {
    newcomer.enter();
    newcomer.followUntil([&] { return says("青龙护法"); });
    stage.tap(*shown("Image_dusk"));
    while (!find("NewGuideArrival")) stage.frame(); // unlike pass(), does not deliver the report
    server.breakConnections();
    newcomer.followThrough(2);
    EXPECT_THAT(sent(Packet_SetNewGuide), ElementsAre("[1,0,1]"));
    EXPECT_TRUE(server_generalDB->GetIsHaveWJ(guardian));
}

TEST_F(Tutorial, AnImpossibleStageIsPostponedToTheNextLogin) {
    enterAtTheTavern();
    Player& lord = newcomer.lord();
    struct Case {
        int stage;
        std::function<void()> spoil, mend;
    };
    Equips equips = lord.equips;
    const Case cases[] = {
        {7, [&] { lord.main.level = 1; }, [&] { lord.main.level = 2; }},
        {10, [&] { lord.main.tili = 0; },
         [&] {
             lord.main.tili = 50;
             Progress::of(lord).normal[0].Point[0].Stars = 3; // the lord has won the stage's battle meanwhile
         }},
        {14, [&] { lord.equips = {}; }, [&] { lord.equips = equips; }},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.stage);
        newcomer.followThrough(one.stage - 1);
        openLogin(), one.spoil(), enter();
        newcomer.followToTheEnd();
        EXPECT_EQ(GetCurServerProcess(), one.stage);
        EXPECT_FALSE(GetBGuide());
        EXPECT_NE(stage.touches.at({570, 320})->name, "NewGuideLayer");
        openLogin(), one.mend(), enter();
        EXPECT_TRUE(newcomer.inTutorial());
    }
    newcomer.followToTheEnd();
    EXPECT_EQ(server_mainDB->Guide, allStages - (1 << 9));
    EXPECT_EQ(sent(Packet_BattleBegin).size(), 2u);
}

TEST_F(Tutorial, FormationStagesAreSkippedWithoutGeneralsToPlace) {
    newcomer.enter();
    newcomer.lord().main.Guide = 0b111;
    enter();
    newcomer.followThrough(6);
    EXPECT_THAT(sent(Packet_SetNewGuide), ElementsAre(StartsWith("[5,")));
}

TEST_F(Tutorial, AStageIsSkippedIfItsMissionIsAlreadyClaimed) {
    enterAtTheTavern();
    newcomer.followThrough(7);
    Packet_GetReceiveMissionNormalData.ask(life, {Mission_Daily, 3});
    newcomer.followThrough(9);
    EXPECT_THAT(sent(Packet_SetNewGuide), testing::Not(testing::Contains("[7,3]")));
}

TEST_F(Tutorial, ALevelUpDuringAStageIsShownFirst) {
    enterAtTheTavern();
    newcomer.followTo("Button_Sliver_One");
    newcomer.lord().main.level = 3;
    newcomer.lord().pushChanges();
    pass(.1);
    newcomer.followTo("HeroUpGrade/Button_return");
    newcomer.followThrough(2);
    EXPECT_THAT(sent(Packet_SetNewGuide), ElementsAre("[1,0,1]"));
}

} // namespace

} // namespace tutorial
