// Whole battles without graphics, with the real tables: lords of the right level can win them, and a client
// shows a battle exactly as the server has decided it.
#include <gmock/gmock.h>

#include "game/Fight/FightServer.h"
#include "game/Fight/offstage.h"
#include "game/serverDB/DataTable.h"
#include "server/world/army.h"
#include "server/world/fights.h"
#include "server/world/goods.h"
#include "server/world/lords.h"
#include "server/world/others.h"
#include "tests/log.h"
#include "tests/lords.h"
#include "tests/stage.h"

namespace fight {

namespace {

constexpr SceneId contest(1000), firstChapter(10100);

struct Balance : testing::Test {
    BattleOutcome fight(SceneId scene, int point, const LineUp& team, bool casts = true) {
        return offstage.fight(InitServerFightData({scene, PointIndex(point), 1, {}, team}).value(),
                              std::uint32_t(point), [&](Battle& battle) { battle.SetFightAuto(casts); });
    }
    /// The highest level of the monsters at a point.
    static int levelOf(SceneId scene, int point) {
        auto record = InitServerFightData({scene, PointIndex(point)}).value();
        return std::ranges::max(record.m_TeamData, {}, &FighterData::m_level).m_level;
    }

    Faults faults;
    Offstage offstage;
};

TEST_F(Balance, LordsWinEveryPointOfTheirOwnLevel) {
    constexpr int betweenLords = 4;
    int guardiansSeen = 0;
    for (TableRow row : table("scence").rows())
        for (int point = 1; point <= row.number("Count") && row.number("SceneType") != betweenLords;
             ++point) {
            auto scene = row.id<SceneId>("ID");
            BattleOutcome outcome = fight(scene, point, ordinaryLineUp(levelOf(scene, point), point));
            int wave = outcome.record.m_curTimes;
            EXPECT_TRUE(outcome.won())
                << "point " << outcome.record.m_checkpointID.value << ", wave " << wave;
            guardiansSeen += outcome.log.waves().at(wave).contains(guardianOf(wave));
        }
    EXPECT_GT(guardiansSeen, 30);
}

TEST_F(Balance, ChapterBossesBeatLordsOfHalfTheirLevel) {
    for (SceneId chapter : {SceneId(10700), SceneId(11200), SceneId(11700)})
        EXPECT_FALSE(fight(chapter, 15, ordinaryLineUp(levelOf(chapter, 15) / 2, 1)).won()) << chapter.value;
}

TEST_F(Balance, ANewLordWinsTheFirstChapterWithHisFirstTwoGenerals) {
    constexpr int tutorialPoints = 3; // these are won even without casting skills
    for (std::uint32_t luck = 0; luck < 6; ++luck) {
        engine::Clock clock(0, 0);
        engine::Dice dice(luck);
        Player player(PlayerId(1), clock, dice);
        makeNewLord(player, "", 1 + int(luck % 2), ImageId(), 1);
        for (const char* tavern : {"SilverPub", "GoldPub"}) {
            give(player, Gains{{}, drop(dice, globalParameter(tavern, 3))});
            player.matrix.at(player.generals.size() - 1).generalgrid = player.generals.back().Grid;
        }
        ASSERT_EQ(player.generals.size(), 3u);
        updateGenerals(player);
        for (int point = 1; point <= 5; ++point) {
            BattleOutcome outcome = fight(firstChapter, point, lineUp(player), point > tutorialPoints);
            EXPECT_TRUE(outcome.won()) << "point " << point;
            if (point <= tutorialPoints) {
                EXPECT_EQ(outcome.record.GetBattleFight_Star(), 3) << "point " << point;
            }
        }
    }
}

/// Two lords of the same level.
ServerBattle evenContest(int number) {
    OtherLord one = otherLord(1 + number * number), other = otherLord(2 + number * number);
    other.level = one.level;
    return {contest, PointIndex(1), number, one.lineUp(), other.lineUp()};
}

TEST_F(Balance, ContestsOfEqualLordsAreFairAndSeldomTimeOut) {
    constexpr int contests = 60;
    int won = 0, timedOut = 0;
    for (int number = 0; number < contests; ++number) {
        BattleOutcome outcome =
            offstage.fight(InitServerPKData(evenContest(number)).value(), std::uint32_t(number));
        won += outcome.won();
        timedOut += outcome.timedOut;
    }
    EXPECT_NEAR(won, contests / 2, contests / 5);
    EXPECT_LE(timedOut, contests / 20);
}

TEST_F(Balance, FightersSeldomCoverEachOther) {
    int blows = 0, covered = 0;
    engine::Subscription watching;
    auto watch = [&](Battle& battle) {
        watching = battle.hurt.listen([&](Combatant& hit, double, bool) {
            for (Combatant* one : battle.living(sideOf(hit.m_FightPos))) {
                ++blows;
                covered += std::ranges::any_of(battle.living(sideOf(hit.m_FightPos)), [&](Combatant* other) {
                    engine::Vec apart = other->position - one->position;
                    return other->z > one->z && std::abs(apart.x) < 30 && std::abs(apart.y) < 90;
                });
            }
        });
    };
    for (int number = 1; number <= 15; ++number) {
        offstage.fight(InitServerPKData(evenContest(number)).value(), 1, watch);
        SceneId chapter(10800);
        LineUp team = ordinaryLineUp(levelOf(chapter, number), number);
        offstage.fight(InitServerFightData({chapter, PointIndex(number), 1, {}, team}).value(), 1, watch);
    }
    EXPECT_LT(covered, blows / 8);
}

/// Every hit of a battle: frame, position of the target, damage.
struct Hits {
    void listenTo(Battle& battle) {
        listening = battle.hurt.listen([this, &battle](Combatant& one, double value, bool) {
            all.emplace_back(std::lround(battle.scheduler.now() * 60), one.m_FightPos.value, value);
        });
    }
    std::vector<std::tuple<long, std::int64_t, double>> all;
    engine::Subscription listening;
};

TEST(Replay, HitsMatchTheServersBattleOnAWidePhoneWithPauses) {
    Faults faults; // fails if the client logs a result that differs from the server's
    TestStage stage({1386, 640});
    Offstage offstage;
    engine::Dice dice(3);
    for (int number = 0; number < 12; ++number) {
        SCOPED_TRACE(number);
        ServerBattle sent = evenContest(number);
        // This skill has a random target. The server does not send the choice, so both battles must make the
        // same one.
        sent.team[4].skills[0].Skill_site = int(Site_Type::Site_Enemy_Single_Param);
        sent.team[4].skills[0].Skill_paramete = int(Site_Single_Param::Type_Random);
        Losses losses = fightBattle(sent, dice);
        if (sent.won()) {
            EXPECT_EQ(losses.enemies, 100);
        }
        BattleData record = InitServerPKData(sent).value();

        Hits inMemory, shown;
        EXPECT_EQ(
            offstage.fight(record, 1, [&](Battle& battle) { inMemory.listenTo(battle); }).rolls, sent.rolls);

        auto& ground = stage.show().add<engine::Node>();
        ground.position = {-123, 7};
        auto& battle = ground.add<Battle>(record, 2);
        shown.listenTo(battle);
        bool over = false;
        auto end = battle.finished.listen([&] { over = true; });
        battle.InitPlayAndNpc();
        battle.begin();
        for (int frames = 0; !over && frames < 60 * 600; ++frames) {
            battle.setTreePaused(dice.roll(0, 9) == 0);
            stage.frame();
        }
        EXPECT_TRUE(over);
        EXPECT_EQ(shown.all, inMemory.all);
        EXPECT_EQ(battle.dice().used(), sent.rolls);
    }
}

} // namespace

} // namespace fight
