// The tower: its rules without UI, and its screen with real battles and climbs.
#include <gmock/gmock.h>

#include "game/Fight/UiFightManage.h"
#include "game/Main/Pata/PataLogic.h"
#include "game/Main/Pata/doors.h"
#include "game/Network/packet/dungeon.h"
#include "game/serverDB/DataTable.h"
#include "server/world/progress.h"
#include "tests/battles.h"
#include "tests/holdings.h"

using namespace engine;

namespace tower {

using testing::ElementsAre;

TEST(TowerRules, EveryFloorHasItsPointAndAGuardian) {
    EXPECT_EQ(GetPointId(pointOf(15)), PointId(50115));
    EXPECT_EQ(GetPointId(pointOf(16)), PointId(50201));
    EXPECT_EQ(GetPointId(pointOf(100)), PointId(50710));
    auto general = [](MonsterId id) { return table("monst").getDataById(id).number("Type") == 2; };
    for (Count floor = 1; floor <= topFloor; ++floor) {
        auto monsters = GetMonsterList(floor);
        ASSERT_EQ(monsters.size(), 5u) << floor;
        bool led = std::ranges::any_of(monsters, general, &campaign::MonsterPreview::MonsterId);
        EXPECT_TRUE(led ? general(GetMonsterID(floor)) : GetMonsterID(floor) == monsters.back().MonsterId)
            << floor;
    }
    EXPECT_FALSE(GetMonsterID(101));
}

TEST(TowerRules, AClimbCanBeFinishedAtOnceByPayingForAllFloorsButOne) {
    EXPECT_EQ(GetConsumeMoneyMax(7, 10), 3);
    EXPECT_EQ(GetConsumeMoneyMax(11, 10), 0);
    EXPECT_TRUE(MopEndJudge(7, 10, 2));
    EXPECT_FALSE(MopEndJudge(7, 10, 1));
    EXPECT_TRUE(MopEndJudge(9, 10, 0));
}

TEST(TowerRules, AnAbsenceAdvancesAClimbAsFarAsWatching) {
    const Count length = 100;
    std::vector<Count> watched{7};
    for (Climb climb{7, 1000, 1000 + length, 1000}; !climb.over();) {
        ++climb.CurTime;
        watched.push_back(watched.back() + climb.JudgePlayNextLevel());
    }
    for (Count left = 0; left < length - 1; ++left)
        for (Count away = -2; away < 2 * length; ++away) {
            Climb climb{7, 1000, 1000 + length, 1000 + left};
            bool shown = climb.catchUp(away);
            Count back = left + std::max<Count>(0, away);
            ASSERT_EQ(climb.over(), back >= length - 1) << left << " + " << away;
            if (climb.over()) continue;
            ASSERT_EQ(climb.floor(), watched[back]) << left << " + " << away;
            ASSERT_TRUE(!shown || watched[back] > watched[left]);
        }
    EXPECT_FALSE((Climb{7, 0, 200, 10}.catchUp(15)));
    EXPECT_TRUE((Climb{7, 0, 200, 15}.catchUp(45)));
}

struct Tower : Game {
    Player& lord = server.lord("liubei1");
    TowerRecord& record = Progress::of(lord).tower;

    void visit(Count floor, Count highest) {
        record.CurrentLayer = floor;
        record.MaxLayer = highest;
        enter();
        reopen();
    }
    void reopen() {
        if (find("PataLayer")) tap("PataLayer/Button_Return");
        ShowPata();
        pass(3);
    }
    void goAway(Count seconds) {
        stage.setInBackground(true);
        stage.clock.set(stage.clock.now() + seconds);
        stage.setInBackground(false);
    }
    /// Waits until the lord is ready on this floor, and checks that the server has the same floor.
    void expectOn(Count floor) {
        waitFor("Image_Arrow");
        pass(1.5);
        EXPECT_EQ(text("Label_Floor"), std::to_string(floor));
        EXPECT_EQ(shown("Label_Floor")->opacity, 255);
        EXPECT_EQ(text("Label_Current"), std::to_string(floor));
        EXPECT_EQ(floorOf(record), floor);
        EXPECT_FALSE(find("Image_HourBg") || find("Image_Consume"));
    }
    /// Fights the floor's battle and kills this many of the lord's fighters. If all five fall, the battle is
    /// lost, otherwise won.
    void battle(int fallen) {
        tap("Image_Guardian");
        fightToTheEnd(*this, [fallen](fight::Battle& battle) {
            if (fallen == 5) return killSide(battle, fight::ownSide);
            for (int i = 0; i < fallen; ++i) {
                fight::Combatant* one = battle.living(fight::ownSide).back();
                battle.PlayDamage(battle.living(1).front()->m_FightPos, one->m_FightPos,
                                  one->data.m_curblood + one->data.m_xishoudun, false);
            }
            killSide(battle, 1);
        });
    }
};

TEST_F(Tower, OnlyAThreeStarVictoryOpensTheNextFloor) {
    visit(8, 8);
    EXPECT_FALSE(find("Button_SaoDang"));
    for (int fallen : {5, 1}) {
        battle(fallen);
        pass(5);
        EXPECT_EQ(text("Label_Floor"), "8");
        EXPECT_FALSE(find("Image_Arrow"));
    }
    reopen();
    EXPECT_EQ(text("Label_Floor"), "8");
    battle(0);
    tapWithoutEffect("Image_Guardian");
    expectOn(9);
    EXPECT_THAT(sent(Packet_BattleEnd), ElementsAre("[50100,8,-1]", "[50100,8,2]", "[50100,8,3]"));
}

TEST_F(Tower, AFloorPassedBeforeNeedsOnlyAVictory) {
    visit(6, 8);
    refuse(Packet_BattleBegin, 1014);
    tap("Image_Guardian");
    EXPECT_TRUE(says("这一层已经通过"));
    battle(0);
    expectOn(7);
    EXPECT_EQ(record.MaxLayer, 8);
    battle(1);
    expectOn(8);
}

TEST_F(Tower, AWatchedClimbCountsFloorsAndGivesRewards) {
    visit(5, 8);
    Holdings holdings;
    holdings.changes();
    tap("Button_SaoDang");
    EXPECT_TRUE(says("正在扫荡第5层"));
    EXPECT_EQ(text("Label_Time"), "01:00");
    EXPECT_EQ(text("Label_Consume"), "3");
    tapWithoutEffect("Image_Guardian");
    tap("Button_Reset");
    EXPECT_TRUE(says("正在扫荡通天塔"));
    waitForText("正在扫荡第6层");
    waitForText("正在扫荡第7层");
    EXPECT_EQ(text("Label_Consume"), "1");
    tap("Button_SaoDang");
    EXPECT_TRUE(says("已是最后一层"));
    waitForText("扫荡完成");
    expectOn(8);
    EXPECT_EQ(holdings.changes(), "星魂+7 武将经验+330 车前草+6 银币+3660");
    tap("Button_SaoDang");
    EXPECT_TRUE(says("前面没有可以扫荡的楼层"));
    EXPECT_THAT(sent(Packet_ClimbingTowerSet), ElementsAre("[1]"));
}

TEST_F(Tower, RoomAndFightersMoveSmoothlyDuringAClimb) {
    visit(6, 8);
    tap("Button_SaoDang");
    auto& room = static_cast<Figure&>(*shown("place_room")->children().front());
    auto fighter = [&] {
        Node* node = shown("Panel_PaTa");
        while (node && !dynamic_cast<fight::UIAminationObj*>(node))
            node = node->children().empty() ? nullptr : node->children().front().get();
        return node;
    };
    const auto& actors = shown("Panel_PaTa")->children().front()->children();
    const float floorHeight = 640, shake = 15;
    float ground = fighter()->toStage()({}).y, last = room.bone("root")->y, fastest = 0;
    for (int frame = 0; frame < 45 * 60; ++frame) {
        pass(Stage::frameTime);
        // While the room moves, the fighters must be hidden, or they would stand in the air.
        for (auto& one : actors)
            if (dynamic_cast<fight::UIAminationObj*>(one.get()) && one->visible && one->opacity > 0) {
                ASSERT_NEAR(std::remainder(room.bone("root")->y, floorHeight), 0, 12) << frame;
            }
        float now = room.bone("root")->y;
        fastest = std::max(fastest, std::abs(std::remainder(now - last, floorHeight)));
        last = now;
        if (Node* one = fighter()) {
            ASSERT_NEAR(one->toStage()({}).y, ground, shake + .1f) << frame;
        }
    }
    EXPECT_GT(fastest, 5);
    EXPECT_LT(fastest, 22);
}

TEST_F(Tower, AClimbContinuesWhileThePlayerIsAway) {
    visit(1, 8);
    tap("Button_SaoDang");
    pass(25);
    reopen();
    EXPECT_EQ(text("Label_Floor"), "2");
    EXPECT_EQ(text("Button_SaoDang"), "立即结束");
    goAway(55);
    waitForText("正在扫荡第5层", 6);
    goAway(1000);
    EXPECT_TRUE(says("扫荡完成"));
    expectOn(8);
}

TEST_F(Tower, FinishingAtOnceCostsGoldForEachFloorLeft) {
    visit(1, 8);
    tap("Button_SaoDang");
    waitForText("正在扫荡第2层");
    Count gold = lord.main.gold;

    refuse(Packet_ClimbingTowerSet, 1005);
    tap("Button_SaoDang");
    EXPECT_TRUE(says("是否花费6元宝"));
    tapText("确定");
    pass(2);
    EXPECT_EQ(text("Label_Floor"), "2");
    EXPECT_TRUE(find("Image_HourBg"));

    tap("Button_SaoDang");
    tapText("确定");
    waitForText("扫荡完成", 2);
    expectOn(8);
    EXPECT_EQ(lord.main.gold, gold - 6);
}

TEST_F(Tower, FinishingAtOnceNeedsGoldForAllFloorsButOne) {
    lord.main.gold = 4;
    visit(2, 8);
    tap("Button_SaoDang");
    tap("Button_SaoDang");
    EXPECT_TRUE(says("元宝不足"));
    tapText("取消");

    lord.main.gold = 5;
    lord.pushChanges();
    settle();
    tap("Button_SaoDang");
    tapText("确定");
    waitForText("扫荡完成", 2);
    expectOn(8);
    EXPECT_EQ(lord.main.gold, 0);
}

TEST_F(Tower, ResetsAreFreeThenBoughtThenUsedUp) {
    lord.main.vip = 13;
    lord.main.VipPata = 1;
    visit(8, 8);
    refuse(Packet_ClimbingTowerSet, 1073);
    tap("Button_Reset");
    tapText("确定");
    expectOn(8);

    tap("Button_Reset");
    tapText("确定");
    expectOn(1);
    EXPECT_EQ(text("Label_ResetNum"), "0/1");
    tap("Button_Reset");
    EXPECT_TRUE(says("无需重置"));

    tap("Button_SaoDang");
    goAway(1000);
    expectOn(8);
    tap("Button_Reset");
    tapText("确定");
    EXPECT_THAT(sent(Packet_BuyVIPNum), ElementsAre("[14,50100,8]"));
    EXPECT_EQ(text("Label_ResetNum"), "1/1");
    tap("Button_Reset");
    tapText("确定");
    expectOn(1);

    tap("Button_SaoDang");
    goAway(1000);
    expectOn(8);
    tap("Button_Reset");
    EXPECT_TRUE(says("今日次数已全部用完"));
}

TEST_F(Tower, TheLastGuardianCannotBeFoughtAgain) {
    visit(100, 100);
    battle(0);
    pass(3);
    EXPECT_EQ(record.MaxLayer, 101);
    reopen();
    tapWithoutEffect("Image_Guardian");
}

TEST_F(Tower, TheTopFloorHasNoGuardianAfterAClimb) {
    visit(99, 101);
    tap("Button_SaoDang");
    goAway(1000);
    pass(5);
    EXPECT_EQ(text("Label_Floor"), "100");
    tapWithoutEffect("Image_Guardian");
    tapWithoutEffect("Button_SaoDang");
    EXPECT_TRUE(sent(Packet_BattleBegin).empty());
}

TEST_F(Tower, ALateProgressUpdateMovesTheLord) {
    visit(99, 101);
    record.CurrentLayer = 12;
    pushProgress(lord, DungeonsType::ClimbingTower);
    settle();
    expectOn(12);
    tap("Image_FenXiClick");
    EXPECT_EQ(text("Label_Title"), "第12层");
    tap("Button_Close");
    tap("Button_Box");
    scrollTo("ListView_Box/19");
    EXPECT_TRUE(says("第100层奖励"));
}

} // namespace tower
