// The rules of a battle without figures, checked against values calculated by hand: records, the choice of
// skills, targets, damage, buffs, rolls and statistics.
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/Fight/FightServer.h"
#include "game/Fight/FightbattleData.h"
#include "game/serverDB/DataTable.h"
#include "tests/log.h"

namespace fight {

using testing::ElementsAre;

namespace {

constexpr GeneralId lord(80011), warrior(6003), keeper(7001);
constexpr SceneId chapter(10100), arena(1000);
constexpr FightPos own(1), enemy(6);

std::vector<int> numbers(const std::vector<FightPos>& positions) {
    std::vector<int> out;
    for (FightPos pos : positions) out.push_back(int(pos.value));
    return out;
}

// Records.

TEST(FightRecord, CampaignBattlesKeepTheFormationAndScaleMonsters) {
    BattleBegin begin{
        chapter, PointIndex(1), 77, {{}, {{ItemId(208), 3}, {ItemId(999999), 1}, {ItemId(209), 0}}}};
    begin.team[0] = generalAt(lord, 5);
    begin.team[0].curBlood = 1; // ignored: in the campaign everybody starts with full health
    begin.team[2] = generalAt(warrior, 5);
    begin.team[5] = generalAt(keeper, 5);
    BattleData record = InitServerFightData(begin).value();

    EXPECT_EQ(record.m_checkpointID, PointId(10101));
    EXPECT_EQ(record.m_SceneID, 15);
    EXPECT_EQ(record.m_AllTimes, 3);
    EXPECT_FALSE(record.IsPKScene());
    EXPECT_THAT(numbers(record.living(ownSide)), ElementsAre(1, 3));
    EXPECT_EQ(record.GetTeamData(own).m_curblood, begin.team[0].Init_Lift);
    EXPECT_EQ(record.GetTeamData(guardianOf(ownSide)).m_TempID, keeper.value);
    EXPECT_THAT(numbers(record.living(3)), ElementsAre(16, 17, 18));
    EXPECT_THAT(record.GetFightDropList(FightPos(7)), ElementsAre(ItemAmount{ItemId(208), 3}));
    for (FightPos without : {own, enemy, FightPos(20)})
        EXPECT_THAT(record.GetFightDropList(without), ElementsAre());

    // The first bandit's talent, 101, scales his values. A constitution of 50 does not change them.
    TableRow row = table("monst").getDataById(1010111);
    const FighterData& bandit = record.GetTeamData(enemy);
    EXPECT_EQ(bandit.m_Serverid, 20006);
    EXPECT_DOUBLE_EQ(bandit.m_gongji, row.fraction("gongji") * .725);
    EXPECT_DOUBLE_EQ(bandit.m_allblood, row.fraction("Hp") * 2.1);

    // In the tutorial the bandit has the unscaled values of his row, and all generals are at level 1.
    BattleData tutorial =
        InitCGFightData(PointId(10101), {{{Grid(5), lord}, {}, {}, {}, {}, {Grid(9), keeper}}}).value();
    EXPECT_EQ(tutorial.GetTeamData(enemy).m_allblood, row.fraction("Hp"));
    EXPECT_EQ(tutorial.GetTeamData(own).m_Serverid, 5);
    EXPECT_DOUBLE_EQ(tutorial.GetTeamData(own).m_gongji, (50 + 10) * .775);
    EXPECT_DOUBLE_EQ(tutorial.GetTeamData(own).m_allblood, (280 + 50) * 1.28 * 2.3);
    EXPECT_EQ(tutorial.GetTeamData(guardianOf(ownSide)).m_Serverid, 10001);
    EXPECT_TRUE(tutorial.IsCGScene());
}

TEST(FightRecord, FaultyServerBattlesAreRejectedOrCorrected) {
    Log log;
    ServerBattle sound{arena, PointIndex(1), 1, {}, {}, 1, {{1, 100}}};
    sound.team.fill(generalAt(lord, 10));
    sound.enemies.fill(generalAt(warrior, 10));
    auto spoilt = [&](auto spoil) {
        ServerBattle battle = sound;
        spoil(battle);
        return InitServerPKData(battle);
    };
    EXPECT_FALSE(spoilt([](auto& battle) { battle.scene = SceneId(4); }));
    for (int point : {0, 2, 16, -1})
        EXPECT_FALSE(spoilt([&](auto& battle) { battle.point = PointIndex(point); })) << point;
    EXPECT_FALSE(spoilt([](auto& battle) { battle.enemies[3].Lv = 0; }));
    EXPECT_FALSE(spoilt([](auto& battle) { battle.team[0].skills[1] = {}; }));
    EXPECT_FALSE(spoilt([](auto& battle) { battle.team[5].skills[2] = {}; }));
    EXPECT_TRUE(spoilt([](auto& battle) { battle.team[5].skills[0] = battle.team[5].skills[1] = {}; }));
    EXPECT_FALSE(InitCGFightData(PointId(3), {}));
    EXPECT_EQ(spoilt([](auto& battle) { battle.result = 2; })->m_PKData.result, FightResult::None);

    BattleData record = spoilt([](ServerBattle& battle) {
                            battle.team[0].ItemID = GeneralId(5);
                            battle.team[1].TempID = 5;
                            battle.team[2].Init_Lift = 0;
                            battle.team[2].skills[0].Skill_timecd = 0;
                            battle.enemies[0].curBlood = 0;
                            battle.enemies[1].curBlood = 40.5;
                            battle.enemies[2].curBlood = Fighter().curBlood;
                            battle.enemies[3].curBlood = -1;
                            battle.enemies[5].curBlood = 1;
                        }).value();
    EXPECT_THAT(numbers(record.living(ownSide)), ElementsAre(3, 4, 5));
    EXPECT_EQ(record.GetTeamData(FightPos(3)).share(), 1);
    EXPECT_GT(record.GetTeamData(FightPos(3)).skill(SkillSlot::Attack).m_timecd, 0);
    EXPECT_THAT(numbers(record.living(1)), ElementsAre(7, 8, 10));
    EXPECT_EQ(record.GetTeamData(FightPos(7)).m_curblood, 40.5);
    EXPECT_EQ(record.GetTeamData(FightPos(8)).share(), 1);
    EXPECT_EQ(record.GetTeamData(guardianOf(1)).share(), 1);
}

TEST(FightRecord, ServerRollsAreUsedAndMissingOnesReplaced) {
    BattleData record{.origin = {BattleKind::Contest}, .m_PKData = {FightResult::Won, {{0, -1, 101}}}};
    BattleDice dice(record, 1);
    EXPECT_EQ(dice.roll(own), 0);
    int thrown = dice.roll(own);
    EXPECT_TRUE(thrown >= 1 && thrown <= 100) << thrown;
    EXPECT_EQ(dice.roll(own), 101);
    EXPECT_THAT(dice.used().at(0), ElementsAre(0, thrown, 101));
}

/// Five equal fighters on each side, in wave 2. Only the caster and his target have values of their own.
struct FightRules : testing::Test {
    FightRules() {
        record.m_curTimes = 2;
        for (int side : {ownSide, 2})
            for (FightPos pos : positionsOf(side)) {
                FighterData& one = at(int(pos.value));
                one.m_TempResid = 1;
                one.m_TempID = one.m_Serverid = 100 + pos.value;
                one.m_curblood = one.m_allblood = 5000;
            }
        caster.m_gongji = 300;
        caster.m_wufang = 40;
        caster.m_level = 50;
        caster.m_attack = 80;
        caster.m_wisdom = 30;
        caster.m_strength = 50;
        target.m_gongji = 200;
        target.m_wufang = 100;
        target.m_fafang = 200;
        target.m_attack = target.m_wisdom = 55;
        target.m_strength = 75;
        target.m_anger = 4;
        skill = {.m_power_type = 1,
                 .m_type = 1,
                 .m_paramete = 30,
                 .m_ratio = 2,
                 .m_bufftimes = 3,
                 .m_buffcd = 1,
                 .m_buffchace = 20};
    }

    FighterData& at(int pos) { return record.GetTeamData(FightPos(pos)); }

    /// The attack of `from` on the fighter at `aim`. `rolls`: what `caster` rolls, one for each target. Other
    /// attackers roll at random.
    Attack attack(std::vector<int> rolls, int level = 1, int aim = 11, FightPos from = own) {
        BattleData decided{.origin = {BattleKind::Contest}, .m_PKData = {FightResult::Won, {rolls}}};
        BattleDice dice(decided, 1);
        Attack made{.m_FightPos = from, .m_iTarpos = FightPos(aim)};
        record.GetTeamData(from).m_SkillData[0] = skill;
        OnFightDamageLogic_0(made, record, SkillSlot::Attack, GetiPosPosition, dice);
        OnFightDamageLogic_1(made, record, level, dice);
        return made;
    }
    double damage(int roll, int level = 1) { return attack({roll}, level).m_Damage.at(0); }

    BattleData record;
    FighterData &caster = at(1), &target = at(11);
    Skill skill;
};

TEST_F(FightRules, EachSiteTypeSelectsItsTargets) {
    using enum Site_Type;
    struct Case {
        Site_Type site;
        double parameter;
        int aim;
        std::vector<int> fallen, hit;
        FightPos from = own;
    };
    at(14).m_curblood = at(3).m_curblood = 100;
    // This fighter has the least life, but is not wounded.
    at(15).m_curblood = at(15).m_allblood = 60;
    skill.m_SkillRadius = 150; // reaches the neighbours of the target
    BattleData whole = record;
    for (const Case& one : std::vector<Case>{
             {Site_Enemy_Single_Param, 0, 12, {}, {12}},
             {Site_Enemy_Single_Param, 2, 12, {}, {14}},
             {Site_Enemy_Single_Param, 1, 12, {11, 12, 14, 15}, {13}},
             {Site_Enemy_Single, 2, 12, {}, {12}},
             {Site_Enemy_Line, 0, 11, {}, {11, 12}},
             {Site_Enemy_Line, 0, 14, {}, {14, 13}},
             {Site_Enemy_Line, 0, 15, {}, {15}},
             {Site_Enemy_Column, 0, 15, {}, {15, 11, 13}},
             {Site_Enemy_Column, 0, 13, {11}, {13, 15}},
             {Site_Enemy_Column, 0, 14, {}, {14, 12}},
             {Site_Enemy_All, 0, 13, {12}, {13, 11, 14, 15}},
             {Site_Enemy_All, 0, 2, {1}, {2, 3, 4, 5}, FightPos(12)},
             {Site_Enemy_Scope, 0, 11, {}, {11, 12, 13}},
             {Site_Self_Self, 0, 11, {}, {1}},
             {Site_Self_All, 0, 11, {1, 3, 5}, {2, 4}, guardianOf(ownSide)},
             {Site_Self_All, 0, 1, {11}, {12, 13, 14, 15}, guardianOf(2)},
             {Site_Self_Single, 0, 11, {}, {1}},
             {Site_Self_Single, 2, 11, {}, {3}},
             {Site_Self_Single, 2, 11, {1, 2, 3, 4, 5}, {}, guardianOf(ownSide)},
             {Site_Type(9), 0, 12, {}, {12}},
         }) {
        record = whole;
        for (int pos : one.fallen) at(pos).m_curblood = 0;
        skill.m_site = one.site;
        skill.m_paramete = one.parameter;
        EXPECT_EQ(numbers(attack({}, 1, one.aim, one.from).m_HurtPos), one.hit)
            << int(one.site) << " at " << one.aim;
    }
}

TEST_F(FightRules, DamageDependsOnAttackDefenceAndCriticalHits) {
    EXPECT_EQ(damage(50), 500); // (300 − 100) × 1.25 × 2
    skill.m_power_type = 2;
    EXPECT_EQ(damage(50), 150); // (300 − 200) × 0.75 × 2
    skill.m_power_type = 1;
    caster.m_attack = 200;
    EXPECT_EQ(damage(50), 600);
    caster.m_attack = -100;
    EXPECT_EQ(damage(50), 200);

    caster.m_Talent.m_crit = 10;
    EXPECT_EQ(damage(9), 300);
    EXPECT_EQ(damage(10), 200);

    // The damage is rounded down and then multiplied by the level. Flat bonuses are added after that.
    skill.m_ratio = 1.338;
    caster.m_add_gongji = 5;
    target.m_add_fangyu = 2;
    EXPECT_EQ(damage(50, 3), 133 * 3 + 3);
    target.m_add_fangyu = 1000;
    EXPECT_EQ(damage(50), 1);

    skill.m_ratio = 1;
    target.m_add_fangyu = 5;
    target.m_wufang = 300;
    EXPECT_EQ(damage(37), 8);
    EXPECT_EQ(damage(100), 1);
}

TEST_F(FightRules, HealingIsRoundedUpAndHasAMinimum) {
    skill.m_type = 4;
    skill.m_ratio = 1.001;
    caster.m_add_gongji = 50;
    target.m_allblood = 1000;
    EXPECT_EQ(damage(50), -251); // (300 − 200 / 2) × 1.25 × 1.001
    target.m_allblood = 8000;
    caster.m_Talent.m_crit = 10;
    EXPECT_EQ(damage(50, 2), -802); // the minimum is a twentieth of 8000: 400 × 1.001, rounded up, × 2
    EXPECT_EQ(damage(9), -601);
}

TEST_F(FightRules, EachSkillTypeCausesItsDamageStateAndBuff) {
    struct Case {
        std::vector<int> types;
        int roll; ///< the chance is 20 %: 19 succeeds, 20 fails; for type 5 it is 30 %
        double damage;
        DamageState state = E_DamageState_None;
        bool lasts = false;
        double side = 0;
        std::optional<BuffGainType> gain;
        double amount = 0;
    };
    for (const Case& one : std::vector<Case>{
             {{1, 12, 14}, 19, 500},
             {{2, 11, 18}, 20, 500},
             {{2}, 19, 500, E_DamageState_xuanyun, true},
             {{11}, 19, 500, E_DamageState_bingdong, true},
             {{18}, 19, 500, E_DamageState_jifei, true},
             {{3, 13}, 19, 500, E_DamageState_None, false, 150},
             {{5}, 29, 500, E_DamageState_None, false, 500},
             {{5}, 30, 500},
             {{6, 7}, 19, 500, E_DamageState_None, false, 4},
             {{8, 9, 10, 22, 23, 24}, 19, 500, E_DamageState_None, false, 30},
             {{15}, 99, 500, E_DamageState_xuanyun, true, 4},
             {{16}, 99, 500, E_DamageState_Dot, true},
             {{17}, 99, 500, E_DamageState_None, true, 0, E_BuffGainType_wufang, 120},
             {{19}, 19, 500, E_DamageState_None, false, 0, E_GainType_engine, 30},
             {{19}, 20, 500, E_DamageState_None, false, 0, E_GainType_engine, 0},
             {{20}, 99, 0, E_DamageState_None, true, 0, E_BuffGainType_xishoudun, 15000},
             {{21}, 99, 0, E_DamageState_None, true, 0, E_BuffGainType_jueduifangyu, 30},
             {{25}, 99, 0, E_DamageState_None, true, 0, E_BuffGainType_gongji, 900},
             {{26}, 99, 0, E_DamageState_None, true, 0, E_BuffGainType_zhili, 870},
             {{0, 27}, 19, 250},
         })
        for (int type : one.types) {
            SCOPED_TRACE(testing::Message() << "rule " << type << ", roll " << one.roll);
            skill.m_type = type;
            Attack made = attack({one.roll});
            EXPECT_THAT(made.m_Damage, ElementsAre(one.damage));
            EXPECT_EQ(made.m_State, one.state);
            EXPECT_EQ(made.bBuffTYpe, one.lasts);
            EXPECT_EQ(made.bufftimes * made.bufftimecd, one.lasts ? 3 : 0);
            EXPECT_DOUBLE_EQ(made.m_iParamDamage, one.side);
            EXPECT_EQ(made.m_iParamDamageType.has_value(), type >= 22 && type <= 24);
            EXPECT_EQ(made.bBuffGainType, one.gain);
            EXPECT_DOUBLE_EQ(made.bBuffGainVel, one.amount);
        }

    skill.m_type = 14;
    caster.m_curblood = 1000;
    EXPECT_EQ(damage(50), 1000);
}

TEST_F(FightRules, AnAttackCausesItsStateMoreOftenAtAHigherLevel) {
    skill.m_type = 2;
    for (auto [level, lastLucky] : {std::pair{2, 49}, {3, 99}}) {
        EXPECT_EQ(attack({lastLucky}, level).m_State, E_DamageState_xuanyun);
        EXPECT_EQ(attack({lastLucky + 1}, level).m_State, E_DamageState_None);
    }
    skill.m_site = Site_Type::Site_Enemy_Line;
    EXPECT_EQ(attack({1, 100}).m_State, E_DamageState_xuanyun);

    skill.m_type = 18;
    at(12).m_State_immune = E_DamageState_jifei;
    EXPECT_EQ(attack({1, 1}, 1, 11).m_State, E_DamageState_None);
    EXPECT_EQ(attack({1, 1}, 1, 12).m_State, E_DamageState_jifei);

    // ClearDamageLogic() keeps the buff.
    skill.m_type = 21;
    Attack made = attack({1, 1});
    made.ClearDamageLogic();
    EXPECT_EQ(made.bBuffGainVel, 30);
    EXPECT_FALSE(made.bBuffTYpe);
}

TEST_F(FightRules, SkillsAreChosenByAngerAndEnginePoints) {
    // Returns ten turns, each as "skill slot:engine points".
    auto turns = [&](BattleKind kind, int pos, Count engine) {
        record.origin.kind = kind;
        FighterData& one = at(pos);
        one.m_anger = 0;
        one.m_engine = engine;
        one.m_SkillData = {Skill{.m_anger_back = 2, .m_engine_back = 20},
                           {.m_anger_back = 9, .m_engine_back = 30},
                           {.m_anger_back = 4, .m_engine_back = 99}};
        std::string told;
        for (int turn = 0; turn < 10; ++turn) {
            auto slot =
                chooseSkill(record, FightPos(pos), record.IsPKScene() && one.m_engine >= MaxEngine).slot;
            told += fmt::format("{}:{} ", int(slot), one.m_engine);
        }
        return told;
    };
    EXPECT_EQ(
        turns(BattleKind::Campaign, 1, 120), "1:140 1:160 1:180 2:210 1:230 1:250 1:270 2:300 1:300 1:300 ");
    EXPECT_EQ(turns(BattleKind::Campaign, 11, 5), "1:25 1:45 1:65 2:95 1:115 3:0 2:30 1:50 1:70 1:90 ");
    EXPECT_EQ(turns(BattleKind::Contest, 1, 5), "1:25 1:45 1:65 2:95 1:115 3:0 2:30 1:50 1:70 1:90 ");

    record.origin.kind = BattleKind::Campaign;
    for (auto [engine, level, left] : {std::tuple{199, 1, 99}, {250, 2, 50}, {300, 3, 0}, {40, 1, -60}}) {
        caster.m_engine = engine;
        caster.m_anger = 1;
        EXPECT_EQ(chooseSkill(record, own, true).level, level);
        EXPECT_EQ(caster.m_engine, left);
        EXPECT_EQ(caster.m_anger, 1);
    }
}

TEST_F(FightRules, EnginePointsAndShieldsStayWithinBounds) {
    caster.m_engine = 280;
    record.PalyBuffGain_TeamData(own, E_GainType_engine, 50, true);
    EXPECT_EQ(caster.m_engine, 300);
    caster.m_xishoudun = 10;
    record.PalyBuffGain_TeamData(own, E_BuffGainType_xishoudun, 50, false);
    EXPECT_EQ(caster.m_xishoudun, 0);
}

TEST_F(FightRules, EachFallenGeneralCostsAStar) {
    at(5) = {};
    for (auto [pos, stars] : {std::pair{1, 3}, {2, 2}, {3, 1}, {4, 0}, {5, 0}}) {
        EXPECT_EQ(record.GetBattleFight_Star(), stars);
        at(pos).m_curblood = 0;
    }
}

TEST_F(FightRules, EachFighterUsesItsOwnRollsAndThenNewOnes) {
    record.origin.kind = BattleKind::Duel;
    record.m_PKData.rolls = {{}, {}, {}, {}, {}, {}, {71, 72}, {}, {}, {}, {11}, {12}};
    BattleDice dice(record, 1);
    EXPECT_EQ(dice.roll(guardianOf(1)), 12);
    EXPECT_EQ(dice.roll(FightPos(7)), 71);
    EXPECT_EQ(dice.roll(guardianOf(ownSide)), 11);
    int thrown = dice.roll(guardianOf(ownSide));
    EXPECT_THAT(dice.used()[10], ElementsAre(11, thrown));
    EXPECT_THAT(dice.used()[6], ElementsAre(71));
}

TEST_F(FightRules, StatisticsCoverTheLastWaveWithAnAttack) {
    at(2).m_Serverid = -1;
    at(6) = at(11);
    for (int pos : {3, 4, 5, 13, 14, 15}) at(pos) = {};
    BattleLog log(record);
    EXPECT_THAT(log.GetBattleFight_Damage_Data(), ElementsAre());
    log.SetBattleData(1, {.m_FightPos = own, .m_Damage = {999}});
    log.SetBattleData(2, {.m_FightPos = own, .m_Damage = {100, 120, -50}});
    log.SetBattleData(2, {.m_FightPos = own, .m_iSkillIndex = SkillSlot::Engine, .m_Damage = {80}});
    log.SetBattleData(2, {.m_FightPos = guardianOf(2), .m_Damage = {7}});
    log.SetBattleData(2, {.m_FightPos = FightPos(12), .m_Damage = {5}});

    std::vector<std::pair<int, int>> rows;
    for (const FightDamageStat& row : log.GetBattleFight_Damage_Data())
        rows.emplace_back(row.m_PosID.value, row.m_Damage);
    EXPECT_EQ(rows, (std::vector<std::pair<int, int>>{{1, 300}, {11, 0}, {12, 5}}));
}

} // namespace

} // namespace fight
