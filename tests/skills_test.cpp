// The effects of skills from the attack frame on: single skills on a field where nobody attacks, then every
// skill in whole battles.
#include "game/Fight/skills.h"

#include <gmock/gmock.h>

#include <set>

#include "game/Base/kinds.h"
#include "game/Fight/FightServer.h"
#include "game/Fight/offstage.h"
#include "game/serverDB/DataTable.h"
#include "tests/stage.h"

using namespace engine;

namespace fight {

using testing::ElementsAre;

namespace {

/// Rows of `SkillData`.
enum TestedSkill {
    arrows = 2004,
    stun = 2010,
    freeze = 2012,
    dragon = 2015,
    knockBack = 2016,
    burningBall = 2022,
    engineForSelf = 2025,
    engineTheft = 2026,
    stunningBall = 2027,
    engineGift = 2029,
    guard = 2036,
    shield = 2044,
    poison = 2053,
    hopping = 2061,
    engineForSide = 2066,
    boulderSkill = 2097,
};

GeneralId generalNamed(std::string_view name) { return table("general").first("Name", name).id<GeneralId>(); }

FighterData fighterOf(GeneralId general) {
    BattleData record;
    CreatPlayData(record, FightPos(1), general);
    return record.m_TeamData[0];
}

struct Skills : testing::Test {
    static constexpr double fullLife = 10000;
    static BattleData lineUp() {
        BattleData record;
        FighterData one = fighterOf(generalNamed("关羽"));
        one.m_allblood = one.m_curblood = fullLife;
        one.m_engine = 0;
        std::fill_n(record.m_TeamData.begin(), 2 * MaxTeamPlayCount, one);
        record.m_HufaData[0] = one;
        return record;
    }
    Skills() {
        battle.InitPlayAndNpc();
        battle.record.m_bFightEnd = false;
    }

    /// An attack by the first general, with the damage for each target position.
    static Attack attack(TestedSkill skill, std::vector<std::pair<int, double>> hits, DamageState state = {},
                         int times = 0, double period = 1) {
        Attack made{.m_FightPos = FightPos(1), .m_iTarpos = FightPos(hits[0].first), .m_iSkill = skill};
        for (auto [pos, amount] : hits) {
            made.m_HurtPos.emplace_back(pos);
            made.m_Damage.push_back(amount);
        }
        made.m_State = state;
        made.bBuffTYpe = true;
        made.bufftimes = times;
        made.bufftimecd = period;
        return made;
    }
    static Attack gaining(Attack attack, BuffGainType kind, double amount) {
        attack.bBuffGainType = kind;
        attack.bBuffGainVel = amount;
        return attack;
    }
    void cast(const Attack& attack) { skills.PlayEffectMage(attack, {40, 80}); }

    Combatant& at(int pos) { return *battle.fighter(FightPos(pos)); }
    double lost(int pos) { return fullLife - at(pos).data.m_curblood; }
    std::vector<double> enemiesLost() { return {lost(6), lost(7), lost(8), lost(9), lost(10)}; }
    /// Lets time pass until the condition holds, but at most twenty seconds. Returns the seconds that have
    /// passed.
    double until(const std::function<bool()>& so) {
        int frames = 0;
        for (; !so() && frames < 1200; ++frames) stage.frame();
        return frames / 60.;
    }
    double untilFree(int pos) {
        return until([&] { return at(pos).m_buff_state() == E_DamageState_None; });
    }

    TestStage stage;
    Battle& battle = stage.show().add<Battle>(lineUp(), 1u);
    fight::Skills skills{battle};
};

TEST_F(Skills, ProjectilesDealDamageOnArrival) {
    struct Case {
        TestedSkill skill;
        std::vector<double> lost;
    } cases[]{
        {arrows, {0, 10, 20, 30, 0}},
        {hopping, {0, 10, 20, 30, 0}},
        {dragon, {0, 10, 10, 10, 0}}, // one projectile for all targets: each takes the damage of the first
        {boulderSkill, {0, 10, 10, 10, 0}},
        {stunningBall, {0, 10, 10, 10, 0}}, // without a state it works like the two above
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.skill);
        for (auto* enemy : battle.fighters(1)) enemy->data.m_curblood = fullLife;
        cast(attack(one.skill, {{7, 10}, {8, 20}, {9, 30}}));
        stage.pass(.1);
        EXPECT_THAT(enemiesLost(), testing::Each(0));
        stage.pass(2);
        EXPECT_EQ(enemiesLost(), one.lost);
    }
}

TEST_F(Skills, ProjectilesApplyTheirStateToEachTarget) {
    cast(attack(stunningBall, {{6, 10}, {7, 20}}, E_DamageState_xuanyun, 2));
    cast(attack(burningBall, {{8, 10}, {9, 20}}, E_DamageState_Dot, 3));
    cast(attack(stunningBall, {{10, 10}}, E_DamageState_bingdong, 2));
    stage.pass(.9);
    EXPECT_THAT(enemiesLost(), ElementsAre(10, 20, 0, 0, 0));
    EXPECT_TRUE(at(7).playing(Ani_vertigo));
    EXPECT_EQ(at(9).look(), Look::Red);
    stage.pass(4);
    EXPECT_THAT(enemiesLost(), ElementsAre(10, 20, 30, 60, 0));
}

TEST_F(Skills, DamageOverTimeIsDealtInHalfSecondSteps) {
    struct Case {
        int times;
        double period;
        std::vector<double> hits;
        double end;
    } cases[]{{3, 1, {1, 2, 3}, 3.5}, {3, .3, {.5, 1, 1.5}, 2}, {2, .75, {1, 2}, 2.5}, {0, 1, {}, .5}};
    for (auto& one : cases) {
        SCOPED_TRACE(one.period);
        std::vector<double> hits;
        double start = battle.scheduler.now();
        auto listening =
            battle.hurt.listen([&](auto&&...) { hits.push_back(battle.scheduler.now() - start); });
        cast(attack(poison, {{6, 10}}, E_DamageState_Dot, one.times, one.period));
        EXPECT_NEAR(until([&] { return at(6).look() != Look::Poison; }), one.end, .01);
        EXPECT_THAT(hits, testing::Pointwise(testing::DoubleNear(.01), one.hits));
    }
}

TEST_F(Skills, EffectsPauseDuringACast) {
    cast(attack(poison, {{10, 10}}, E_DamageState_Dot, 1, .5));
    battle.UseEngineSkill(FightPos(2));
    ASSERT_GT(until([&] { return !battle.IsShowBlackLayer(); }), 1);
    EXPECT_EQ(lost(10), 0);
    EXPECT_LE(until([&] { return lost(10) > 0; }), .5);
}

TEST_F(Skills, AStatBonusIsRemovedOnceHoweverItEnds) {
    std::pair<std::function<void()>, double> endings[]{
        {[] {}, 6.5},
        {[&] { skills.ClearEffectParm(); }, 0},
        {[&] { battle.record.m_bFightEnd = true; }, .5},
        {[&] { at(2).data.m_curblood = 0; }, .5},
    };
    double& defence = at(2).data.m_wufang = 100;
    for (auto& [end, seconds] : endings) {
        battle.record.m_bFightEnd = false;
        cast(gaining(attack(guard, {{2, 0}}, {}, 2, 3), E_BuffGainType_wufang, 40));
        EXPECT_EQ(defence, 140);
        end();
        EXPECT_NEAR(until([&] { return defence != 140; }), seconds, .01);
        stage.pass(7);
        skills.ClearEffectParm();
        EXPECT_EQ(defence, 100);
        EXPECT_FALSE(at(2).find("skill_gainguard"));
    }
}

TEST_F(Skills, AShieldIsRenewedByTheNextAndEndsWhenUsedUp) {
    cast(gaining(attack(shield, {{1, 0}}), E_BuffGainType_xishoudun, 300));
    stage.pass(10);
    cast(gaining(attack(shield, {{1, 0}}), E_BuffGainType_xishoudun, 200));
    EXPECT_EQ(at(1).data.m_xishoudun, 200);
    EXPECT_EQ(at(1).children().size(), 1u);
    battle.PlayDamage(FightPos(6), FightPos(1), 250, false);
    EXPECT_EQ(lost(1), 50);
    EXPECT_LT(until([&] { return at(1).children().empty(); }), .8);
    EXPECT_EQ(at(1).data.m_xishoudun, 0);
}

TEST_F(Skills, ARepeatedStunRestartsAndAFreezeReplacesIt) {
    auto stunned = attack(stun, {{6, 10}}, E_DamageState_xuanyun, 2);
    auto frozen = attack(freeze, {{6, 10}}, E_DamageState_bingdong, 2);
    cast(stunned);
    EXPECT_NEAR(untilFree(6), 2.5, .01);
    EXPECT_TRUE(at(6).playing(Ani_stand));
    stage.pass(1);

    cast(stunned);
    stage.pass(1.25);
    cast(stunned);
    EXPECT_EQ(at(6).children().size(), 1u);
    EXPECT_NEAR(untilFree(6), 2.25, .01);
    EXPECT_EQ(lost(6), 30);

    // When a state is replaced, the new state lasts its full time, even if an earlier one of its kind had
    // almost ended.
    cast(stunned);
    stage.pass(2.25);
    cast(frozen);
    EXPECT_TRUE(at(6).paused);
    cast(stunned);
    EXPECT_FALSE(at(6).paused);
    EXPECT_NEAR(untilFree(6), 2.5, .01);
    EXPECT_EQ(at(6).look(), Look::Normal);
}

TEST_F(Skills, PoisonOutlastsAFreeze) {
    cast(attack(poison, {{6, 10}}, E_DamageState_Dot, 5));
    cast(attack(freeze, {{6, 10}}, E_DamageState_bingdong, 1));
    EXPECT_EQ(at(6).look(), Look::Ice);
    untilFree(6);
    EXPECT_EQ(at(6).look(), Look::Poison);
}

TEST_F(Skills, AKnockBackHurtsTheNeighboursWhereItLands) {
    at(8).position = {580, 320};
    cast(attack(freeze, {{6, 0}}, E_DamageState_bingdong, 5));
    auto push = attack(knockBack, {{6, 70}}, E_DamageState_jifei, 1);
    push.m_FightPos = guardianOf(ownSide);
    cast(push);
    EXPECT_NEAR(until([&] { return lost(6) > 0; }), .5, .02);
    EXPECT_EQ(at(6).position, (Vec{790, 320}));
    EXPECT_THAT(enemiesLost(), ElementsAre(70, 200, 0, 200, 200));
    EXPECT_TRUE(at(7).playing(Ani_vertigo));
    EXPECT_LT(untilFree(6), .6);
    EXPECT_LT(untilFree(7), 1.5);
}

TEST_F(Skills, AKnockBackEndsAtTheEdgeOrWhenStunned) {
    at(5).position.x = 100;
    cast(attack(knockBack, {{10, 70}}, E_DamageState_jifei));
    cast(attack(knockBack, {{5, 70}}, E_DamageState_jifei));
    stage.pass(2);
    EXPECT_EQ(at(10).position.x, 960);
    EXPECT_EQ(at(5).position.x, 0);

    cast(attack(knockBack, {{6, 70}}, E_DamageState_jifei));
    stage.pass(.2);
    cast(attack(stun, {{6, 5}}, E_DamageState_xuanyun, 1));
    stage.pass(2);
    EXPECT_NEAR(at(6).position.x, 700, 6);
    EXPECT_EQ(lost(6), 5);
}

TEST_F(Skills, EnginePointsGoToTheFightersNamedInSkillData) {
    auto giving = [](Attack attack, double amount) {
        attack.m_iParamDamageType = E_GainType_engine;
        attack.m_iParamDamage = amount;
        return attack;
    };
    at(3).data.m_curblood = 0;
    cast(giving(attack(engineForSelf, {{6, 1}}), 15));
    cast(giving(attack(engineForSide, {{6, 1}}), 30));
    cast(giving(attack(engineTheft, {{6, 1}}), -20));
    cast(gaining(attack(engineGift, {{2, 0}, {3, 0}}), E_GainType_engine, 50));
    auto guardians = giving(attack(engineForSelf, {{6, 1}}), 15);
    guardians.m_FightPos = guardianOf(ownSide);
    cast(guardians);
    std::vector<Count> engines;
    for (int pos : {1, 2, 3, 4, 6, 30001}) engines.push_back(at(pos).data.m_engine);
    EXPECT_THAT(engines, ElementsAre(45, 80, 0, 30, -20, 15));
    EXPECT_EQ(lost(6), 4);
}

TEST_F(Skills, EffectsEndWithTheirWave) {
    auto onField = battle.children().size();
    cast(attack(boulderSkill, {{10, 10}}));
    cast(attack(knockBack, {{6, 70}}, E_DamageState_jifei, 1));
    cast(attack(freeze, {{7, 0}}, E_DamageState_bingdong, 5));
    skills.ClearEffectParm();
    stage.pass(2);
    EXPECT_THAT(enemiesLost(), testing::Each(0));
    EXPECT_EQ(at(6).m_buff_state(), E_DamageState_None);
    EXPECT_FALSE(at(7).paused);
    EXPECT_EQ(battle.children().size(), onField);
}

// --- every skill, in whole battles ---

/// A battle with the same fighters on both sides: three copies of `one`, ready to cast, and two bystanders.
/// If `one` is a guardian, each side has him and five bystanders.
BattleData mirrorMatch(FighterData one, bool guardian) {
    BattleData record;
    FighterData bystander = fighterOf(generalNamed("关平"));
    for (auto* fighter : {&one, &bystander}) fighter->m_allblood = fighter->m_curblood = 1500;
    bystander.m_gongji = 300;
    one.m_gongji = 150;
    one.m_anger = UseAnger;
    one.m_engine = MaxEngine;
    for (int side : {ownSide, 1}) {
        for (FightPos pos : positionsOf(side))
            record.GetTeamData(pos) = !guardian && slotOf(pos) % 2 == 1 ? one : bystander;
        // Without engine points, this fighter casts his anger skill first.
        record.GetTeamData(fighterAt(side, 5)).m_engine = 0;
        if (guardian) record.GetTeamData(guardianOf(side)) = one;
    }
    return record;
}

/// A match for every general, and for the monsters with skills that no general has.
std::vector<BattleData> allMatches() {
    std::vector<BattleData> matches;
    std::set<std::int64_t> known;
    for (TableRow row : table("general").rows()) {
        FighterData general = fighterOf(row.id<GeneralId>());
        for (auto& skill : general.m_SkillData) known.insert(skill.m_skillresid);
        matches.push_back(mirrorMatch(general, row.id<GeneralType>("Type") == GeneralType::HuFa));
    }
    for (TableRow row : table("monst").rows()) {
        FighterData monster = fighterOf(generalNamed("关平"));
        monster.m_TempResid = int(row.number("resID"));
        auto before = known.size();
        auto* skill = monster.m_SkillData.data();
        for (auto* column : {"attack_id", "skill_ID", "engine_ID"})
            known.insert(skill++->m_skillresid =
                             int(table("skill").getDataById(row.number(column)).number("resID")));
        if (known.size() > before) matches.push_back(mirrorMatch(monster, false));
    }
    return matches;
}

/// Fails the test if a living fighter who is free to act stays idle for longer than any walk or wait lasts.
Timer watchForIdlers(Battle& battle) {
    static constexpr int patience = 8;
    struct Seen {
        std::size_t actions = 0;
        int idle = 0;
    };
    return battle.scheduler.every(1, [&battle, seen = std::map<FightPos, Seen>()]() mutable {
        if (battle.GetFightEnd() || battle.IsShowBlackLayer() || battle.log().waves().empty()) return;
        auto& log = battle.log().waves().at(1);
        for (int side : {ownSide, 1})
            for (Combatant* one : battle.living(side)) {
                auto& [actions, idle] = seen[one->m_FightPos];
                auto now = log.contains(one->m_FightPos) ? log.at(one->m_FightPos).actions.size() : 0;
                idle = now > actions || one->IsBuff_State() ? 0 : idle + 1;
                actions = now;
                EXPECT_NE(idle, patience)
                    << "position " << one->m_FightPos.value << " at x " << one->position.x;
            }
    });
}

TEST(EverySkill, IsCastWithItsSoundsAndLeavesNoEffectBehind) {
    Offstage offstage;
    std::set<std::int64_t> unseen;
    for (TableRow row : table("SkillData").rows()) unseen.insert(row.id());
    for (auto& match : allMatches()) {
        SCOPED_TRACE(match.m_HufaData[0] ? match.m_HufaData[0].m_name : match.m_TeamData[0].m_name);
        Life life;
        std::map<std::string_view, int> heard, due;
        auto outcome = offstage.fight(match, 7, [&](Battle& battle) {
            life.keep(watchForIdlers(battle));
            life.keep(battle.sound.listen([&](std::string_view file) { ++heard[file]; }));
            life.keep(battle.finished.listen([&battle] {
                for (int side : {ownSide, 1})
                    for (Combatant* one : battle.fighters(side)) {
                        EXPECT_FALSE(one->paused || one->m_buff_state() != E_DamageState_None);
                        EXPECT_EQ(one->look(), Look::Normal);
                        EXPECT_TRUE(one->children().empty());
                    }
            }));
        });
        EXPECT_FALSE(outcome.timedOut);
        for (std::size_t i = 0; i < match.m_TeamData.size(); ++i)
            for (auto stat : {&FighterData::m_gongji, &FighterData::m_wufang, &FighterData::m_fafang,
                              &FighterData::m_wisdom, &FighterData::m_add_fangyu})
                EXPECT_NEAR(outcome.record.m_TeamData[i].*stat, match.m_TeamData[i].*stat, 1e-6);
        for (auto& [pos, fighter] : outcome.log.waves().at(1))
            for (auto& action : fighter.actions) {
                unseen.erase(action.m_iSkill);
                // Besides its own sound, each skill plays that of its projectile or lasting effect. A skill
                // that has neither plays the sound of its hit effect.
                SkillRow skill(action.m_iSkill);
                bool hits = !skill.Effectid_bullet;
                ++due[table("SkillData").getDataById(action.m_iSkill).text("Audio_Skill")];
                ++due[EffectRow(hits ? skill.Effectid_hit : skill.Effectid_bullet).Audio_Animation_0];
            }
        for (FighterData& one : outcome.record.m_TeamData)
            if (one && !one.alive())
                ++due[table("AnimationData").getDataById(one.m_TempResid).text("Audio_Die")];
        for (auto [file, count] : due) EXPECT_GE(heard[file], count) << '"' << file << '"';
    }
    EXPECT_THAT(unseen, ElementsAre()) << "these never reached their attack frame";
}

} // namespace

} // namespace fight
