// The course of a battle with its real figures, but without drawing: turns, walking, casts, waves, results.
#include <gmock/gmock.h>

#include "game/Base/life.h"
#include "game/Fight/Battle.h"
#include "game/Fight/FightServer.h"
#include "tests/log.h"
#include "tests/stage.h"

using namespace engine;

namespace fight {

using testing::ElementsAre;

namespace {

constexpr double aFrameOrTwo = 2.5 * Stage::frameTime;
constexpr double fullLife = 100'000;
constexpr GeneralId guanyu(6003), guardian(7002);
constexpr FightPos first(1), second(2), foe(6);

/// Counts the calls to a battle's script, and can hold up the end of a wave.
struct TestScript : SceneScript {
    bool EndFight(int wave) override { return ++ends, SceneScript::EndFight(wave) || holdsEnd; }
    void Damage(FightPos) override { ++hits; }
    bool holdsEnd = false;
    int ends = 0, hits = 0;
};

struct Battles : testing::Test {
    /// Adds a fighter whose attacks do 100 damage and who never casts on his own.
    FighterData& put(FightPos pos, GeneralId general = guanyu) {
        BattleData maker;
        CreatPlayData(maker, first, general);
        FighterData& one = record.GetTeamData(pos) = maker.GetTeamData(first);
        one.m_allblood = one.m_curblood = fullLife;
        one.m_gongji = 100;
        one.m_wufang = one.m_fafang = one.m_Talent.m_crit = 0;
        one.m_anger = one.m_engine = one.m_engine_back = 0;
        for (Skill& skill : one.m_SkillData) skill.m_anger_back = skill.m_engine_back = 0;
        record.m_AllTimes = std::max(record.m_AllTimes, sideOf(pos));
        return one;
    }
    void put(std::initializer_list<int> positions) {
        for (int pos : positions) put(FightPos(pos));
    }

    /// Starts the battle and waits for the first wave.
    void begin() {
        auto made = std::make_unique<TestScript>();
        script = made.get();
        battle = &stage.show().add<Battle>(record, 1, record.IsPKScene() ? nullptr : std::move(made));
        life.restart();
        starts = results = 0;
        life.keep(battle->waveStarted.listen([this] { ++starts; }));
        life.keep(battle->finished.listen([this] { ++results; }));
        life.keep(battle->countdown.listen([this](int left) { seconds = left; }));
        battle->InitPlayAndNpc();
        battle->begin();
        until([&] { return starts > 0; });
    }
    /// Runs frames until `so` returns true, and returns how many seconds that took. Throws after `atMost`
    /// seconds.
    double until(const std::function<bool()>& so, double atMost = 120) {
        double passed = 0;
        for (; !so(); passed += Stage::frameTime) {
            if (passed > atMost) throw std::runtime_error("the condition did not become true in time");
            stage.frame();
        }
        return passed;
    }
    double untilResult() {
        return until([&] { return results > 0; });
    }
    double untilBright() {
        return until([&] { return !battle->IsShowBlackLayer(); }, 5);
    }

    Combatant& at(FightPos pos) { return *battle->fighter(pos); }
    double lost(FightPos pos) { return fullLife - at(pos).data.m_curblood; }
    void kill(FightPos pos, FightPos killer = first) { battle->PlayDamage(killer, pos, 2 * fullLife, false); }
    /// The positions of the fighters in wave 1 who are not paused. Guardians are left out.
    std::vector<int> moving() {
        std::vector<int> found;
        for (int side : {ownSide, 1})
            for (Combatant* one : battle->fighters(side))
                if (!one->paused) found.push_back(int(one->m_FightPos.value));
        return found;
    }

    Faults faults;
    TestStage stage;
    BattleData record;
    Battle* battle = nullptr;
    TestScript* script = nullptr;
    int starts = 0, results = 0, seconds = 0;
    Life life;
};

TEST_F(Battles, AFighterWalksIntoRangeAndAttacksAtIntervals) {
    put({5});
    put(FightPos(10)).m_Dis = 1000;
    begin();
    Combatant &walker = at(FightPos(5)), &archer = at(FightPos(10));
    EXPECT_NEAR(walker.position.x, 200, .01);
    double way = std::floor(940 - 200 - (walker.m_Mode_Width + archer.m_Mode_Width) / 2) - walker.data.m_Dis;
    EXPECT_NEAR(until([&] { return walker.playing(Ani_attack); }), way / 180, aFrameOrTwo);
    EXPECT_NEAR(walker.position.x, 200 + way, 1.01);
    EXPECT_NEAR(archer.position.x, 940, .01);

    EXPECT_EQ(lost(archer.m_FightPos), 0);
    EXPECT_GT(until([&] { return lost(archer.m_FightPos) > 0; }), .1);
    EXPECT_TRUE(walker.playing(Ani_attack));
    EXPECT_EQ(lost(archer.m_FightPos), 100);
    EXPECT_NEAR(until([&] { return lost(archer.m_FightPos) > 100; }), walker.data.m_SkillData[0].m_timecd,
                aFrameOrTwo);
}

TEST_F(Battles, FullTeamsMeetWithoutOverlappingOrLeavingTheField) {
    put({1, 2, 3, 4, 5, 6, 7, 8, 9, 10});
    begin();
    stage.pass(60);
    float lowest = defpointy_1;
    for (int side : {ownSide, 1})
        for (Combatant* one : battle->fighters(side)) lowest = std::min(lowest, one->position.y);
    EXPECT_NEAR(lowest, fieldBottom, .1);
    for (Combatant* one : battle->fighters(ownSide))
        for (Combatant* other : battle->fighters(1))
            EXPECT_LT(one->position.x + MaxOverlap, other->position.x);
}

TEST_F(Battles, StunFreezeAndKnockBackStopFightersUntilTheyEnd) {
    put({5});
    put(foe).m_Dis = 1000;
    for (DamageState state : {E_DamageState_xuanyun, E_DamageState_bingdong, E_DamageState_jifei}) {
        begin();
        stage.pass(.3);
        Combatant& walker = at(FightPos(5));
        walker.setControlState(state);
        Vec stopped = walker.position;
        stage.pass(4);
        EXPECT_EQ(walker.position, stopped);
        EXPECT_EQ(lost(foe), 0);
        walker.endControlState();
        until([&] { return lost(foe) > 0; }, 3);
    }
}

TEST_F(Battles, AShieldAbsorbsDamageFirst) {
    put({1, 6});
    begin();
    std::vector<double> shown;
    life.keep(battle->hurt.listen([&](Combatant&, double value, bool) { shown.push_back(value); }));
    at(foe).data.m_xishoudun = 80;
    for (double value : {30, -10, 80, -500}) battle->PlayDamage(first, foe, value, false);
    EXPECT_EQ(lost(foe), 0);
    EXPECT_THAT(shown, ElementsAre(0, -10, 30, -500));
}

TEST_F(Battles, FallenFightersCannotBeHealed) {
    put({1, 6, 7});
    begin();
    std::vector<double> shown;
    life.keep(battle->hurt.listen([&](Combatant&, double value, bool) { shown.push_back(value); }));
    kill(foe);
    battle->PlayDamage(first, foe, -10, false);
    EXPECT_THAT(shown, ElementsAre(2 * fullLife));
    EXPECT_EQ(lost(foe), fullLife);
}

TEST_F(Battles, AKillRewardsTheKillerDropsItemsAndMovesTheTarget) {
    put({1, 6, 11, 12, 13});
    put(guardianOf(ownSide), guardian);
    record.m_dropList.resize(7);
    record.m_dropList[6] = {{ItemId(208), 3}};
    record.GetTeamData(first).m_blood_back = 20;
    record.GetTeamData(first).m_engine_back = 7;
    record.GetTeamData(first).m_curblood = 1000;
    begin();
    kill(foe);
    EXPECT_EQ(at(first).data.m_engine, 20 + 7);
    EXPECT_EQ(at(first).data.m_curblood, 1000 + fullLife / 5);
    until([&] { return starts == 2; });

    std::vector<float> boxes;
    life.keep(battle->dropped.listen([&](Vec place, ItemId) { boxes.push_back(std::round(place.x)); }));
    EXPECT_EQ(battle->record.m_Team_EngineSkill_Tar, FightPos(11));
    for (int aim : {12, 6, 1, 14}) battle->SetEngineSkillTar(FightPos(aim));
    EXPECT_EQ(battle->record.m_Team_EngineSkill_Tar, FightPos(12));
    kill(FightPos(12), guardianOf(ownSide));
    EXPECT_EQ(battle->record.m_Team_EngineSkill_Tar, FightPos(11));
    EXPECT_EQ(at(guardianOf(ownSide)).data.m_engine, 0);
    EXPECT_THAT(boxes, ElementsAre(735));
    EXPECT_THAT(battle->GetDropData(), ElementsAre(ItemAmount{ItemId(208), 3}));
}

// Casts.

TEST_F(Battles, PlayerCastsNeedEnginePointsAndHitTheChosenTarget) {
    put({1, 6, 7});
    Skill& skill = record.GetTeamData(first).m_SkillData[2];
    skill.m_ratio = 10;
    skill.m_site = Site_Type::Site_Enemy_Single;
    begin();
    at(first).data.m_engine = 99;
    EXPECT_FALSE(battle->CanUseEngineSkill(first));
    at(first).data.m_engine = 250;
    at(first).setControlState(E_DamageState_xuanyun);
    EXPECT_FALSE(battle->CanUseEngineSkill(first));
    battle->UseEngineSkill(first);
    at(first).endControlState();
    stage.pass(5);
    EXPECT_EQ(at(first).data.m_engine, 250) << "he casts neither while stunned nor on his own";

    ASSERT_TRUE(battle->CanUseEngineSkill(first));
    battle->SetEngineSkillTar(FightPos(7));
    battle->UseEngineSkill(first);
    until([&] { return lost(FightPos(7)) > 0; }, 5);
    EXPECT_EQ(lost(FightPos(7)), 2 * 1000);
    EXPECT_EQ(at(first).data.m_engine, 50);

    // The automatic mode does not cast for monsters: they use their engine skill like any other attack.
    untilBright();
    battle->SetFightAuto(true);
    at(foe).data.m_engine = 100;
    until([&] { return at(foe).data.m_engine == 0; }, 5);
    EXPECT_FALSE(battle->IsShowBlackLayer());
}

TEST_F(Battles, TheBattleResumesAfterNestedCasts) {
    put({1, 2, 3, 6, 7});
    begin();
    stage.pass(3);
    at(FightPos(3)).setControlState(E_DamageState_bingdong);
    battle->UseEngineSkill(first);
    EXPECT_THAT(moving(), ElementsAre(1));
    EXPECT_EQ(at(foe).tint, BlackLayerColour3);
    int before = seconds;
    stage.pass(.1);
    battle->UseEngineSkill(second);
    EXPECT_THAT(moving(), ElementsAre(2));
    until([&] { return at(second).paused; }, 5);
    EXPECT_THAT(moving(), ElementsAre(1));
    untilBright();
    EXPECT_THAT(moving(), ElementsAre(1, 2, 6, 7)) << "frozen fighters stay frozen";
    EXPECT_EQ(at(foe).tint, white);
    EXPECT_EQ(seconds, before);

    auto turns = [&](int pos) { return battle->log().waves().at(1).at(FightPos(pos)).actions.size(); };
    for (int pos : {1, 2, 6, 7}) until([&, had = turns(pos)] { return turns(pos) > had; }, 5);
    EXPECT_LT(seconds, before);
}

TEST_F(Battles, ACastEndsEvenIfItsCasterIsKilledOrStopped) {
    put({1, 2, 6});
    std::pair<const char*, std::function<void()>> fates[]{
        {"dies", [&] { kill(first, foe); }},
        {"is stunned", [&] { at(first).setControlState(E_DamageState_xuanyun); }},
        {"is frozen", [&] { at(first).setControlState(E_DamageState_bingdong); }},
        {"dies under a later cast", [&] { battle->UseEngineSkill(second), kill(first, foe); }},
        {"attacks again before the hit",
         [&] { at(first).data.m_SkillData[2].m_timecd = .1, battle->UseEngineSkill(first); }},
        {"lacks the animation",
         [&] { at(first).data.m_SkillData[2].m_skillresid = 5, battle->UseEngineSkill(first); }},
    };
    for (auto& [name, fate] : fates) {
        SCOPED_TRACE(name);
        begin();
        battle->UseEngineSkill(first);
        stage.pass(.05);
        fate();
        EXPECT_NO_THROW(untilBright());
        EXPECT_FALSE(at(foe).paused);
    }
}

TEST_F(Battles, GuardiansGatherEnginePointsAndAppearOnlyToCast) {
    put({1, 6});
    for (int side : {ownSide, 1}) put(guardianOf(side), guardian).m_engine_back = 30;
    begin();
    Combatant &own = at(guardianOf(ownSide)), &theirs = at(guardianOf(1));
    EXPECT_FALSE(battle->CanUseHufaSkill());
    EXPECT_NEAR(until([&] { return theirs.visible; }), 5, .15);
    EXPECT_THAT(moving(), ElementsAre());
    EXPECT_EQ(own.data.m_engine, 120);
    EXPECT_FALSE(battle->CanUseHufaSkill()) << "while another guardian casts";
    until([&] { return !theirs.visible; }, 5);
    EXPECT_GT(battle->log().waves().at(1).at(guardianOf(1)).m_engine_Damage, 0);

    EXPECT_FALSE(own.visible) << "the player's guardian waits for a tap";
    battle->UseHufaSkill();
    EXPECT_TRUE(own.visible);
    EXPECT_LT(own.position.x + 150, theirs.position.x) << "both may be visible at once";
    EXPECT_EQ(own.data.m_engine, 0);
    until([&] { return !own.visible; }, 5);
    battle->SetFightAuto(true);
    until([&] { return own.visible; }, 10);
}

// Waves and results.

TEST_F(Battles, WavesAndTheResultFollowOnSchedule) {
    put({1, 5, 6, 12});
    begin();
    stage.pass(4);
    kill(foe);
    EXPECT_NEAR(until([&] { return battle->GetCurTimes() == 2; }), 1.5, aFrameOrTwo);
    EXPECT_NEAR(until([&] { return starts == 2; }), 960 / 180., aFrameOrTwo);
    EXPECT_EQ(seconds, 90);
    EXPECT_NEAR(at(FightPos(5)).position.x, 200 + 960, .1);
    EXPECT_NEAR(at(FightPos(12)).position.x, 735 + 960, .1);

    kill(FightPos(12));
    EXPECT_NEAR(until([&] { return at(first).playing(Ani_cheers); }), 1, aFrameOrTwo);
    EXPECT_NEAR(untilResult(), 2, aFrameOrTwo);
    EXPECT_EQ(battle->record.m_FightResult, FightResult::Won);
    stage.pass(10);
    EXPECT_EQ(results, 1);
}

TEST_F(Battles, TheCountdownWaitsDuringPausesAndLosesTheBattleAtZero) {
    put({1, 6});
    begin();
    battle->setTreePaused(true);
    stage.pass(10);
    battle->setTreePaused(false);
    stage.pass(.1);
    battle->PauseFight();
    stage.pass(10);
    EXPECT_LE(lost(foe), 100) << "only a hit that was already under way";
    EXPECT_EQ(seconds, 90);
    battle->ContinueFight();
    EXPECT_NEAR(until([&] { return seconds == 0; }), 90, aFrameOrTwo);
    stage.pass(.9);
    battle->UseEngineSkill(first);
    untilBright();
    EXPECT_FALSE(battle->GetFightEnd()) << "time cannot run out during a cast";
    EXPECT_LT(until([&] { return battle->GetFightEnd(); }), 1);
    EXPECT_NEAR(untilResult(), 3, aFrameOrTwo);
    EXPECT_EQ(battle->record.m_FightResult, FightResult::Lost);
    EXPECT_EQ(script->ends, 0);
}

TEST_F(Battles, AWaveWithAnEmptySideIsDecidedAtOnce) {
    put({1, 16});
    begin(); // waves 1 and 2 have no enemies
    until([&] { return starts == 2; }, 8);
    kill(first, foe); // as if by a projectile that was still in flight
    EXPECT_LT(untilResult(), 11);
    EXPECT_EQ(battle->record.m_FightResult, FightResult::Lost);
}

TEST_F(Battles, AScriptCanDelayTheEndOfAWave) {
    put({1, 6});
    begin();
    script->holdsEnd = true;
    kill(foe);
    kill(first, foe);
    stage.pass(100);
    EXPECT_EQ(script->ends, 1);
    EXPECT_EQ(script->hits, 0);
    EXPECT_EQ(results, 0);
    battle->EndFight();
    stage.pass(2);
    battle->EndFight();
    EXPECT_NEAR(untilResult(), 1, aFrameOrTwo);
    EXPECT_EQ(battle->record.m_FightResult, FightResult::Won);
}

TEST_F(Battles, AGeneralJoinsInAnEmptySlotAndFights) {
    put({1, 6});
    begin();
    for (FightPos taken : {first, FightPos(7), guardianOf(ownSide)})
        EXPECT_FALSE(battle->CreatPlayer(taken, guanyu));
    EXPECT_FALSE(battle->CreatPlayer(second, GeneralId()));
    ASSERT_TRUE(battle->CreatPlayer(second, guanyu));
    battle->ContinueFight();
    until([&] { return at(second).playing(Ani_attack); }, 3);
}

TEST_F(Battles, ContestsTakeNoCommandsAndKeepTheServersResult) {
    put({1, 6, 7, 8});
    record.GetTeamData(FightPos(8)).m_curblood = 0;
    record.origin.kind = BattleKind::Contest;
    record.m_PKData.result = FightResult::Lost;
    begin();
    EXPECT_FALSE(at(FightPos(8)).visible);
    battle->SetFightAuto(false);
    battle->UseEngineSkill(first);
    battle->SetEngineSkillTar(FightPos(7));
    EXPECT_FALSE(battle->IsShowBlackLayer());
    EXPECT_EQ(battle->record.m_Team_EngineSkill_Tar, foe);
    at(foe).data.m_engine = 100;
    until([&] { return battle->IsShowBlackLayer(); }, 3);

    faults.expect("不匹配");
    kill(foe);
    kill(FightPos(7));
    untilResult();
    EXPECT_EQ(battle->record.m_FightResult, FightResult::Lost);
}

TEST_F(Battles, ABattleMayBeLeftAtAnyMoment) {
    record = *InitTestPKData(SceneId(1000), PointIndex(1));
    for (FighterData& one : record.m_TeamData) one.m_engine = 90;
    for (double moment = 0; moment < 8; moment += .45) {
        begin();
        stage.pass(moment);
        Handle<Node> fighter = at(first);
        battle->remove();
        stage.pass(.5);
        EXPECT_FALSE(fighter);
        EXPECT_EQ(results, 0);
    }
}

} // namespace

} // namespace fight
