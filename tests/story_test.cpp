// Dialogues, the opening film, and the story scenes of battles, played by taps.
#include <gmock/gmock.h>

#include "game/Rules/say.h"
#include "game/Scene/doors.h"
#include "game/Scene/scene_logic.h"
#include "game/serverDB/lord.h"
#include "tests/battles.h"

using namespace engine;

namespace fight {

using testing::HasSubstr;

namespace {

struct Stories : Game {
    static constexpr int prologuePoint = 1, tutorialPoint = 2, prologueWithoutFilm = 10001;

    /// Logs in with only the lord in his formation, like a new player.
    void enterAlone() {
        for (MatrixSlot& slot : server.lord("liubei1").matrix)
            if (slot.Grid != Position(1)) slot.generalgrid = {};
        enter();
    }
    /// Reduces a fighter's life to this share of its maximum. The maximum is set so high that other hits do
    /// not matter.
    static void wound(Battle& battle, FightPos who, double share) {
        FighterData& data = battle.record.GetTeamData(who);
        data.m_curblood = data.m_allblood = 1e9;
        battle.PlayDamage(who, who, (1 - share) * 1e9, false);
    }
    static void harden(Battle& battle, int side) {
        for (Combatant* one : battle.fighters(side)) one->data.m_curblood = one->data.m_allblood = 1e9;
    }
    bool hudShown() const { return find("Label_time") != nullptr; }

    /// Plays the prologue until the boss has joined the battle.
    Battle& playUntilBoss() {
        Battle& battle = startTutorialBattle(*this, prologuePoint, prologueWithoutFilm, recordResult());
        harden(battle, ownSide);
        for (int talk = 0; talk < 4; ++talk) tapThroughDialogue(*this);
        awaitWave(*this, 1);
        killSide(battle, 1);
        EXPECT_THAT(tapThroughDialogue(*this), HasSubstr("后会有期"));
        tapThroughDialogue(*this);
        awaitWave(*this, 2);
        killSide(battle, 2);
        EXPECT_THAT(tapThroughDialogue(*this), HasSubstr("关云长"));
        tapThroughDialogue(*this);
        awaitWave(*this, 3);
        return battle;
    }
    Back recordResult() {
        return [this](const BattleReport& end) { results.push_back(end.result); };
    }
    std::vector<FightResult> results;
};

} // namespace

TEST_F(Stories, DialoguesAdvanceByTapsAndCallBackOnce) {
    server.lord("liubei1").main.gender = 2;
    enter();
    stage.resize({1024, 768});
    int ends = 0;
    story::createHeroTalkUI(life, TalkId(14), [&] {
        ++ends;
        story::createHeroTalkUI(life, TalkId(8));
    });
    stage.tap({570, 100}); // too early: the dialogue is still opening
    waitFor("Panel_all");
    EXPECT_EQ(text("Label_name"), "关羽");
    stage.resize(stage.design);
    EXPECT_TRUE(stage.visibleArea().contains(TestStage::middle(*shown("Place_text"))));
    stage.tap({570, 100}), stage.tap({570, 100});
    pass(.2);
    EXPECT_EQ(text("Label_name"), server_mainDB->name);
    EXPECT_EQ(shown<Sprite>("Image_Hero_left")->picture(),
              stage.pictures.find("Image/imgres/hero/body_img/banshenxiang_nvzhu.png"));
    EXPECT_EQ(shown("Image_Hero_right")->scale, (Vec{-.7f, .7f}));
    tap("Image_dusk");
    for (int again = 0; again < 3; ++again) stage.tap({570, 100}), pass(.12);
    EXPECT_THAT(tapThroughDialogue(*this), HasSubstr("有我在此"));
    pass(1);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(find("Image_dusk"));
}

TEST_F(Stories, AQuestionInFrontOfADialogueCanBeAnswered) {
    enter();
    story::createHeroTalkUI(life, TalkId(14));
    waitFor("Panel_all");
    std::string line = text("Place_text");
    bool answered = false;
    ShowCommonTips(life, TipId(1414), {"500", "元宝"}, [&](bool) { answered = true; });
    tap("Button_2");
    EXPECT_TRUE(answered);
    EXPECT_EQ(text("Place_text"), line);
}

TEST_F(Stories, MissingAndReplacedDialoguesStillCallBack) {
    enter();
    int ends = 0;
    story::createHeroTalkUI(life, TalkId(999), [&] { ++ends; });
    EXPECT_EQ(ends, 1);
    story::createHeroTalkUI(life, TalkId(7), [&] { ++ends; });
    story::createHeroTalkUI(life, TalkId(8));
    EXPECT_EQ(ends, 2);
    tapThroughDialogue(*this);
    EXPECT_FALSE(find("Image_dusk"));
}

TEST_F(Stories, TheOpeningFilmPlaysToItsEndOrIsSkipped) {
    server.lord("liubei1").main.gender = 2;
    enter();
    std::string music(stage.sound.music()), told, lastClip;
    std::vector<std::string> captions;
    story::playCg(life, [&] { told += "done"; }, [&] { told += "skipped"; });
    pass(1);
    EXPECT_EQ(stage.sound.music(), "music/prologue");
    for (; told.empty() && captions.size() < 9; pass(.5)) {
        if (auto now = text("Label_caption"); !now.empty() && (captions.empty() || captions.back() != now))
            captions.push_back(now);
        if (auto* clip = shown("Panel_clip")->find<Figure>("")) lastClip = clip->movement();
    }
    EXPECT_EQ(captions.size(), 5u);
    EXPECT_EQ(lastClip, "Animation2") << "the last clip shows the lord, here a woman";
    EXPECT_EQ(stage.sound.music(), music);

    stage.resize({1600, 700});
    story::playCg(life, [&] { told += "done"; }, [&] { told += " skipped"; });
    stage.resize(stage.design);
    EXPECT_TRUE(stage.visibleArea().contains(TestStage::middle(*shown("Button_skip"))));
    tap("Button_skip");
    pass(70);
    EXPECT_EQ(told, "done skipped");
}

TEST_F(Stories, ThePrologueStartsWithTheOpeningFilmAndTheLordAlone) {
    Player& player = server.lord("liubei1");
    std::swap(player.matrix[0].generalgrid, player.matrix[2].generalgrid);
    enter();
    Battle& battle = startTutorialBattle(*this, prologuePoint);
    EXPECT_TRUE(find("Label_caption"));
    EXPECT_FALSE(find("Button_skip"));
    ASSERT_EQ(battle.fighters(ownSide).size(), 1u);
    Combatant& lord = *battle.fighters(ownSide)[0];
    EXPECT_EQ(lord.data.m_TempID, server_mainDB->JobGeneralID.value);
    EXPECT_FALSE(battle.fighter(guardianOf(ownSide)));
    EXPECT_FALSE(lord.visible);
    EXPECT_THAT(tapThroughDialogue(*this), HasSubstr("司马徽"));
    waitFor("Panel_all");
    EXPECT_TRUE(lord.visible);
    EXPECT_FALSE(hudShown());
}

TEST_F(Stories, ThePrologueIsWonWhenItsBossFleesAtHalfLife) {
    enter();
    Battle& battle = playUntilBoss();
    EXPECT_EQ(battle.fighters(ownSide).size(), 2u);
    EXPECT_TRUE(hudShown() && find("Image_hero_bk_02"));
    wound(battle, FightPos(20), .5);
    EXPECT_THAT(tapThroughDialogue(*this), HasSubstr("快撤"));
    waitUntil([&] { return !results.empty(); });
    EXPECT_EQ(results, std::vector{FightResult::Won});
}

TEST_F(Stories, ABossKilledInOneHitSkipsHisDialogue) {
    enter();
    killSide(playUntilBoss(), 3);
    pass(1);
    EXPECT_FALSE(find("Image_dusk"));
    waitUntil([&] { return !results.empty(); });
    EXPECT_EQ(results, std::vector{FightResult::Won});
}

TEST_F(Stories, TheTutorialsBattleRunsThroughAllItsDialogues) {
    session.data.OPEN_GUIDE = false; // otherwise the tutorial starts this battle itself
    openLordCreation();
    type("field_name", "云中君");
    tap("img_c3");
    tap("btn_enter");
    waitFor("Image_heroHead");
    Battle& battle = startTutorialBattle(*this, tutorialPoint, 0, recordResult());
    EXPECT_THAT(tapThroughDialogue(*this), HasSubstr("竟只有你一人"));
    for (auto words : {"还能站着", "赵子龙", "七进七出", "白马义从", "备来迟一步", "这么热闹", "仙家手段"})
        EXPECT_THAT(tapThroughDialogue(*this), HasSubstr(words));
    EXPECT_EQ(battle.living(ownSide).size(), 5u);
    EXPECT_EQ(text("Image_hero_bk_05/Label_level"), "X3");
    tapWithoutEffect("Image_Click_01");
    tap(TestStage::middle(*shown("Image_Click_05")));
    EXPECT_FALSE(find("Panel_pointer")) << "it blocks all other touches";
    EXPECT_TRUE(battle.fighter(FightPos(5))->playing(Ani_manual_skill));
    EXPECT_THAT(tapThroughDialogue(*this), HasSubstr("城池夺回来了"));
    pass(.5);
    EXPECT_EQ(results, std::vector{FightResult::None});
}

TEST_F(Stories, OneHitStartsOnlyOneStageOfTheStory) {
    enterAlone();
    Battle& battle = startTutorialBattle(*this, tutorialPoint);
    tapThroughDialogue(*this);
    awaitWave(*this, 1);
    wound(battle, FightPos(1), .5);
    battle.PlayDamage(FightPos(6), FightPos(1), 1, false); // by an arrow that was already flying
    EXPECT_THAT(tapThroughDialogue(*this), HasSubstr("还能站着"));
    EXPECT_THAT(tapThroughDialogue(*this), HasSubstr("赵子龙"));
}

TEST_F(Stories, BossesStayHiddenUntilTheirEntranceEvenIfSceneryIsMissing) {
    enter();
    for (auto [point, bare] : {std::pair{10803, false}, {11109, false}, {11109, true}}) {
        SCOPED_TRACE(point);
        Battle& battle = startTutorialBattle(*this, point);
        harden(battle, ownSide);
        if (bare) shown("14143")->parent()->remove();
        FighterData& wounded = battle.fighter(FightPos(1))->data;
        wounded.m_curblood /= 2;
        wounded.m_blood_back = 10;
        winUntilWave(*this, 2);
        EXPECT_GT(wounded.share(), .55) << "survivors heal between the waves of a story too";
        winUntilWave(*this, 3);
        Combatant& boss = *battle.fighter(FightPos(18));
        pass(SceneEnterTime - .1);
        EXPECT_FALSE(boss.visible);
        pass(.5);
        EXPECT_EQ(battle.GetFightEnd(), !bare);
        awaitWave(*this, 3);
        EXPECT_TRUE(boss.visible);
        EXPECT_FALSE(find("14143"));
        tap("CheckBox_Pause");
        tap("Button_Quit");
    }
}

TEST_F(Stories, TheLockOfATowerRoomOpensInView) {
    enter();
    BattleKind kind{};
    Battle& battle =
        startPoint(*this, SceneId(50100), PointIndex(8), [&](auto& end) { kind = end.origin.kind; });
    awaitWave(*this, 1);
    auto& lock = *shown<Figure>("14086");
    EXPECT_LT(lock.toStage({}).x, Stage::design.width);
    killSide(battle, 1);
    EXPECT_EQ(lock.movement(), "Animation2");
    waitFor("Button_next_level");
    tap("Button_next_level");
    EXPECT_EQ(kind, BattleKind::Tower);
}

TEST_F(Stories, ABattleCanBeRemovedAtAnyPointOfItsStory) {
    for (int frames = 1; frames < 1500; frames += 131) {
        enter();
        startTutorialBattle(*this, prologuePoint, prologueWithoutFilm, recordResult());
        for (int frame = 0; frame < frames; frame += 10) stage.tap({570, 400}), pass(10 * Stage::frameTime);
        session.network.returnToLogin();
        pass(3);
        EXPECT_FALSE(battleOf(*this) || find("Image_dusk"));
    }
    EXPECT_TRUE(results.empty());
}

} // namespace fight
