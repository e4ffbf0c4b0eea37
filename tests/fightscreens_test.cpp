// Battles from opening to closing, tested by taps: HUD, result screen and the way back.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "engine/widget.h"
#include "game/Fight/FightResultLayer.h"
#include "game/Fight/FightServer.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/login.h"
#include "game/Rules/say.h"
#include "game/serverDB/DataTable.h"
#include "server/world/progress.h"
#include "tests/battles.h"

using namespace engine;

namespace fight {

using testing::ElementsAre;

namespace {

using Change = std::function<void(BattleData&)>;

struct FightScreens : Game {
    static constexpr SceneId chapter{10500};

    /// Starts the veteran's next campaign point. Nobody there dies or gains engine points unless the test
    /// causes it.
    Battle& startCalmBattle(const Change& change = {}) {
        enter();
        Battle& battle = startPoint(*this, chapter, PointIndex(1), recordReturn(), [&](BattleData& record) {
            for (FighterData& one : record.m_TeamData) {
                if (one) one.m_curblood = one.m_allblood = 1e9;
                one.m_engine = one.m_engine_back = 0;
                for (Skill& skill : one.m_SkillData) skill.m_engine_back = skill.m_buffchace = 0;
            }
            record.m_HufaData[0].m_engine = record.m_HufaData[0].m_engine_back = 0;
            if (change) change(record);
        });
        awaitWave(*this, 1);
        return battle;
    }
    static void oneWave(BattleData& record) { record.m_AllTimes = 1; }

    Back recordReturn() {
        return [this](const BattleReport& end) {
            EXPECT_FALSE(battleOf(*this));
            reports.push_back(end);
        };
    }
    int count(std::string_view name, std::string_view under) {
        return int(std::ranges::count(shown(under)->children(), name, &Node::name));
    }
    bool grey(std::string_view head) { return shown<Sprite>(head)->look() == Look::Grey; }
    float percent(std::string_view bar) { return shown<LoadingBar>(bar)->percent; }

    std::vector<BattleReport> reports;
};

} // namespace

TEST_F(FightScreens, AVictoryIsReportedOnceAndReturnsToItsOpener) {
    enter();
    std::string cityMusic(stage.sound.music());
    Count silver = server_mainDB->silver;
    startPoint(*this, chapter, PointIndex(1), recordReturn());
    EXPECT_EQ(text("Label_time"), "01:30");
    EXPECT_EQ(text("AtlasLabel_70") + "/" + text("AtlasLabel_71"), "1/3");
    EXPECT_NE(stage.sound.music(), cityMusic);
    tap("CheckBox_10");
    EXPECT_TRUE(session.login.GetFightSet());

    waitFor("Button_next_level", 300);
    pass(5);
    EXPECT_THAT(sent(Packet_BattleEnd), ElementsAre("[10500,1,3]"));
    EXPECT_EQ(count("star", "Panel_stars"), 3);
    EXPECT_THAT(
        texts("Panel_FightResultWin"), testing::Contains(std::to_string(server_mainDB->silver - silver)));
    EXPECT_EQ(stage.sound.music(), cityMusic) << "the battle music ends with the result";
    tap("Button_see_data");
    EXPECT_EQ(text("ListView_Damage/0/Image_Own/Label_name"), server_mainDB->name);
    EXPECT_TRUE(find("ListView_Damage/4/Image_Own"));
    EXPECT_TRUE(find("ListView_Damage/0/Image_Enemy"));
    pass(1);
    int longestBars = 0;
    for (int row = 0; row < 5; ++row)
        for (auto side : {"Image_Own", "Image_Enemy"})
            if (auto bar = fmt::format("ListView_Damage/{}/{}/Image_ProgressBar", row, side); find(bar))
                longestBars += percent(bar) >= 100;
    EXPECT_EQ(longestBars, 1);
    tap("Button_Close");
    EXPECT_TRUE(reports.empty());

    tap("Button_next_level");
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0].origin.scene, chapter);
    EXPECT_EQ(reports[0].result, FightResult::Won);
    EXPECT_EQ(reports[0].stars, 3);
    EXPECT_EQ(stage.scenes(), 1);
    EXPECT_EQ(stage.sound.music(), cityMusic);

    // The next battle keeps the automatic mode, but its counter of treasure boxes starts at 0 again.
    EXPECT_TRUE(startPoint(*this, chapter, PointIndex(2)).GetFightAuto());
    EXPECT_EQ(text("Image_9"), "0");

    openLogin();
    EXPECT_EQ(stage.sound.music(), cityMusic) << "the battle music also ends when the player is logged out";
}

TEST_F(FightScreens, TheExperienceBarDoesNotAddTheRewardOfADefeatAgain) {
    enter();
    server_mainDB.edit().exp = table("expand").getDataById(server_mainDB->level).number("Exp") / 2;
    BattleData record = InitTestPKData(SceneId(1000), PointIndex(1)).value();
    record.m_FightResult = FightResult::Lost;
    record.m_pk_rewardID = RewardId(61);
    Battle battle(record, 1);
    stage.scene()->add(createFightResultLayer(battle, {}, {}));
    pass(2);
    EXPECT_EQ(text("Image_35"), "+ 75");
    EXPECT_NEAR(percent("ProgressBar_exp"), 50, .1);
}

TEST_F(FightScreens, HudCardsMatchTheirGeneralsWhenSlotsAreEmpty) {
    Battle& battle =
        startCalmBattle([](BattleData& record) { record.m_TeamData[0] = record.m_TeamData[3] = {}; });
    EXPECT_FALSE(find("Image_hero_bk_04"));
    battle.playEngine(FightPos(2), 50);
    battle.playEngine(FightPos(3), 250);
    battle.playEngine(FightPos(5), 100);
    pass(.5);
    EXPECT_FALSE(find("Image_Click_01/glow"));
    EXPECT_EQ(text("Image_hero_bk_02/Label_level"), "X2");
    EXPECT_EQ(percent("ProgressBar_hero_power_02"), 50);

    tap("Image_Click_01");
    EXPECT_FALSE(battle.IsShowBlackLayer());
    ASSERT_TRUE(find("Image_Click_02/glow"));
    stage.tap(TestStage::middle(*shown("Image_Click_02")));
    pass(0);
    EXPECT_TRUE(battle.fighter(FightPos(3))->playing(Ani_manual_skill));
    EXPECT_TRUE(find("Image_Click_02/burst"));
    EXPECT_FALSE(find("Image_Click_02/glow"));
    EXPECT_FALSE(find("Image_hero_bk_02/Label_level"));
    waitUntil([&] { return !battle.IsShowBlackLayer(); });

    battle.PlayDamage(FightPos(6), FightPos(5), 5e8, false);
    EXPECT_NEAR(percent("ProgressBar_hero_hp_03"), 50, 1);
    EXPECT_GE(percent("ProgressBar_hero_power_01"), 50);
    battle.PlayDamage(FightPos(6), FightPos(2), 2e9, false);
    EXPECT_EQ(percent("ProgressBar_hero_power_01"), 0);
    EXPECT_TRUE(grey("Image_hero_bk_01/Image_HeroHead"));
    EXPECT_FALSE(grey("Image_hero_bk_03/Image_HeroHead"));
    killSide(battle, 1);
    EXPECT_FALSE(find("Image_Click_03/glow"));
    awaitWave(*this, 2);
    EXPECT_TRUE(find("Image_Click_03/glow"));
}

TEST_F(FightScreens, TheGuardianCastsAtATapWhenHisBarIsFull) {
    Battle& battle = startCalmBattle();
    battle.playEngine(guardianOf(ownSide), 99);
    tap("Image_hufa_click");
    EXPECT_FALSE(battle.IsShowBlackLayer());
    battle.playEngine(guardianOf(ownSide), 1);
    EXPECT_TRUE(find("Image_hufa_click/glow"));
    tap("Image_hufa_click");
    EXPECT_TRUE(battle.fighter(guardianOf(ownSide))->visible);
    EXPECT_EQ(percent("ProgressBar_hufa_power"), 0);
    EXPECT_FALSE(find("Image_hufa_click/glow"));
}

TEST_F(FightScreens, TheTargetIsChosenFromTheListAndChangesWhenItFalls) {
    Battle& battle = startCalmBattle();
    auto enemies = battle.fighters(1);
    auto ringed = [](Combatant* one) { return one->child(30000) != nullptr; };
    tap("Image_enemy_click");
    tap("Image_enemy_02");
    EXPECT_TRUE(ringed(enemies[1]) && !ringed(enemies[0]));
    EXPECT_TRUE(find("Image_enemy_02/Image_sight"));

    battle.PlayDamage(FightPos(1), enemies[1]->m_FightPos, 2e9, false);
    EXPECT_TRUE(says("-2000000000"));
    battle.PlayDamage(FightPos(1), FightPos(1), -55, false);
    EXPECT_TRUE(says("+55"));
    EXPECT_TRUE(grey("Image_enemy_head_02"));
    EXPECT_TRUE(ringed(enemies[0]) && find("Image_enemy_01/Image_sight"));
    tapWithoutEffect("Image_enemy_02");

    winUntilWave(*this, 2);
    EXPECT_EQ(text("AtlasLabel_70"), "2");
    EXPECT_FALSE(grey("Image_enemy_head_02"));
    awaitWave(*this, 2);
    Combatant& first = *battle.fighters(2).front();
    EXPECT_NEAR(first.toStage({}).x, GetiPosPosition(first.m_FightPos).x, 10)
        << "the ground scrolls with the march";
}

TEST_F(FightScreens, CastsAndDeathsPlayTheirEffects) {
    Battle& battle = startCalmBattle();
    battle.PauseFight();
    pass(3);
    battle.playEngine(FightPos(1), UseMaxEngine);
    battle.UseEngineSkill(FightPos(1));
    EXPECT_EQ(stage.sound.effect(), "sound/great-skill");
    EXPECT_EQ(shown("light")->parent(), battle.fighter(FightPos(1)));
    waitUntil([&] { return !battle.IsShowBlackLayer(); });
    EXPECT_EQ(stage.sound.effect(), "sound/spear");
    pass(1);
    EXPECT_FALSE(find("light"));
    battle.PlayDamage(FightPos(1), FightPos(7), 1e10, false);
    EXPECT_EQ(stage.sound.effect(), "sound/death");
}

TEST_F(FightScreens, SimultaneousDamageNumbersDoNotOverlap) {
    Battle& battle = startCalmBattle();
    battle.PauseFight();
    pass(3);
    for (int blow = 1; blow <= 5; ++blow) battle.PlayDamage(FightPos(blow), FightPos(6), 7000 + blow, false);
    EXPECT_TRUE(find("HP_LoadingBarBack"));
    pass(.1);
    std::vector<Vec> places;
    for (auto& layer : battle.parent()->children())
        for (auto& child : layer->children())
            if (dynamic_cast<Label*>(child.get())) places.push_back(child->position);
    ASSERT_EQ(places.size(), 5u);
    for (std::size_t i = 0; i < places.size(); ++i)
        for (std::size_t j = 0; j < i; ++j) EXPECT_GT((places[i] - places[j]).length(), 30);
}

TEST_F(FightScreens, DroppedBoxesAreCountedOnceAndAddedToTheRewards) {
    std::vector<ItemAmount> many;
    for (ItemId item(230); item.value < 240; ++item.value) many.push_back({item, 1});
    Battle& battle = startCalmBattle([&](BattleData& record) {
        oneWave(record);
        record.m_dropList = {{{ItemId(230), 3}}, many};
    });
    battle.PlayDamage(FightPos(1), FightPos(6), 2e9, false);
    pass(1);
    tap("box");
    killSide(battle, 1); // while the box flies to its counter
    pass(2);
    EXPECT_EQ(text("Image_9"), "11");

    waitFor("Button_next_level");
    EXPECT_THAT(texts("ScrollView_Award"), testing::Contains("x4"));
    auto& slider = *shown<Slider>("Slider_29");
    Node& last = *shown<ScrollView>("ScrollView_Award")->inner().children().back();
    drag({800, 200}, {250, 200});
    pass(1);
    EXPECT_FLOAT_EQ(slider.percent(), 100);
    EXPECT_LT(last.toStage({}).x, 900);

    // At an end of the slider, half of its thumb is outside the bar.
    Rect bar = slider.area();
    Vec outerHalf = slider.toStage()({bar.x + bar.width + 8, bar.middle().y});
    drag(outerHalf, outerHalf - Vec{500, 0});
    EXPECT_FLOAT_EQ(slider.percent(), 0);
}

TEST_F(FightScreens, APauseStopsOnlyTheBattle) {
    Battle& battle = startCalmBattle();
    pass(3);
    tap("CheckBox_Pause");
    auto state = [&] {
        std::vector<double> all;
        for (int side : {ownSide, 1})
            for (Combatant* one : battle.fighters(side))
                all.insert(all.end(), {one->data.m_curblood, one->position.x, one->area().width});
        return std::pair(all, text("Label_time"));
    };
    auto before = state();
    Count time = session.time.GetCurTime();
    createTimeLayer("军情");
    pass(120);
    EXPECT_EQ(state(), before);
    EXPECT_TRUE(toasts().empty());
    EXPECT_NEAR(double(session.time.GetCurTime() - time), 120, 2);
    tapWithoutEffect("CheckBox_10");
    tap("CheckBox_Sound");
    EXPECT_FALSE(client.audio.soundEffectOpen() || client.audio.bgmOpen());

    tap("Button_Resume");
    pass(2);
    EXPECT_NE(state().second, before.second);
    tap("CheckBox_Pause");
    tap("Button_Quit");
    EXPECT_TRUE(sent(Packet_BattleEnd).empty());
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0].result, FightResult::None);
    EXPECT_EQ(stage.sound.music(), "music/home") << "audible when the player turns the music on again";
}

TEST_F(FightScreens, TheBattleIsLostWhenTimeRunsOut) {
    startCalmBattle();
    waitFor("Button_next_level", 100);
    EXPECT_THAT(sent(Packet_BattleEnd), ElementsAre("[10500,1,-1]"));
    tap("Button_next_level");
    EXPECT_EQ(reports.at(0).result, FightResult::Lost);
    EXPECT_EQ(reports.at(0).stars, -1);
}

TEST_F(FightScreens, ARefusedBattleReportCanBeRetried) {
    Battle& battle = startCalmBattle(oneWave);
    battle.PlayDamage(FightPos(6), FightPos(4), 2e9, false);
    refuse(Packet_BattleEnd, 1014);
    killSide(battle, 1);
    waitForText("战报未能送达");
    EXPECT_FALSE(find("Button_next_level"));
    tapText("重试");
    pass(5);
    EXPECT_EQ(count("star", "Panel_stars"), 2);
    tap("Button_next_level");
    EXPECT_EQ(reports.at(0).stars, 2);
}

TEST_F(FightScreens, LeavingAfterARefusedReportEarnsNoStars) {
    Battle& battle = startCalmBattle(oneWave);
    refuse(Packet_BattleEnd, 1014);
    killSide(battle, 1);
    waitForText("战报未能送达");
    tapText("离开");
    EXPECT_EQ(reports.at(0).result, FightResult::None);
    EXPECT_EQ(reports.at(0).stars, -1);
}

TEST_F(FightScreens, TutorialBattlesReportTheirStageAndCannotBePaused) {
    Player& lord = server.lord("liubei1");
    lord.main.Guide = (1 << 10) - 1;
    Progress::of(lord).normal[0].Point[1].Stars = -1;
    enter();
    Battle& battle = startPoint(*this, SceneId(10100), PointIndex(2));
    tapWithoutEffect("CheckBox_Pause");
    winUntilWave(*this, 3);
    awaitWave(*this, 3);
    killSide(battle, 3);
    waitFor("Button_next_level");
    EXPECT_TRUE(sent(Packet_BattleEnd).empty());
    EXPECT_THAT(sent(Packet_SetNewGuide), ElementsAre("[10,10100,2,3]"));
}

TEST_F(FightScreens, AContestTakesNoCommandsAndEndsWithoutReportOrStars) {
    enter();
    Battle& battle = challenge(*this, recordReturn());
    FightResult decided = battle.record.m_PKData.result;
    tapWithoutEffect("CheckBox_10");
    tap("Image_enemy_click");
    EXPECT_EQ(shown("Image_enemy_01")->scale.x, 0);
    waitFor("Button_next_level", 200);
    pass(4);
    EXPECT_FALSE(find("star"));
    EXPECT_TRUE(find("Image_head_icon"));
    EXPECT_TRUE(find("Image_Coin_1")) << "the rewards of a contest";
    EXPECT_EQ(find("Label_nothing") != nullptr, decided == FightResult::Won) << "contests have no drops";
    tap("Button_see_data");
    EXPECT_TRUE(find("ListView_Damage/0/Image_Enemy"));
    tap("Button_Close");
    tap("Button_next_level");
    EXPECT_TRUE(sent(Packet_BattleEnd).empty());
    EXPECT_EQ(reports.at(0).result, decided);
}

TEST_F(FightScreens, OnlyDuelsEndWithTheirOwnResultScreen) {
    enter();
    ServerBattle decided{.scene = SceneId(3001), .point = PointIndex(1), .result = 1};
    decided.team[0] = generalAt(GeneralId(6003), 50); // the other side stays empty
    std::function<void()> leave;
    DuelResult result = [&](std::function<void()> given) {
        leave = std::move(given);
        return std::make_unique<Label>("单挑结束");
    };
    ASSERT_TRUE(EnterBaseScene(life, decided, result, recordReturn()));
    awaitField(*this);
    waitForText("单挑结束");
    leave();
    leave();
    pass(.1);
    EXPECT_EQ(stage.scenes(), 1);

    ASSERT_TRUE(EnterBaseScene(life, decided, BattleKind::CityWar, recordReturn()));
    awaitField(*this);
    waitUntil([&] { return reports.size() == 2; });
    EXPECT_EQ(reports[1].result, FightResult::Won);
}

TEST_F(FightScreens, FaultyDataAndASecondBattleAreRefused) {
    enter();
    EXPECT_FALSE(EnterBaseScene(life, BattleBegin{.scene = chapter, .point = PointIndex(99)}));
    EXPECT_THAT(toasts(), ElementsAre("服务器数据错误"));
    auto record = InitCGFightData(PointId(10501), getMatrixForFight());
    for (int round = 1; round <= 8; ++round) {
        Life opener;
        ASSERT_TRUE(EnterBaseScene(opener, record, recordReturn()));
        EXPECT_FALSE(EnterBaseScene(opener, record));
        awaitField(*this);
        EXPECT_FALSE(EnterBaseScene(opener, record));
        EXPECT_EQ(stage.scenes(), 2);
        pass(round * 1.3); // leaves each battle at a different moment
        if (round % 2) opener.restart();
        tap("CheckBox_Pause");
        tap("Button_Quit");
    }
    EXPECT_EQ(reports.size(), 4u) << "closed openers are not called back";
}

TEST_F(WideGame, TheBattleHudStaysAtTheScreenEdges) {
    enter();
    startTutorialBattle(*this, 10501);
    EXPECT_LT(shown("CheckBox_Pause")->toStage({}).x, 0);
    EXPECT_GT(shown("Image_enemy_click")->toStage({}).x, Stage::design.width);
}

} // namespace fight
