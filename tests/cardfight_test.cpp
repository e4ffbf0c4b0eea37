// The card battle: its rules, its course with the real figures, and its bar of cards, tested by taps.
#include <gmock/gmock.h>

#include "game/Fight_New/Scene_BaseLogic.h"
#include "game/Fight_New/Scene_Manger.h"
#include "game/Fight_New/Scene_SkillUIObj.h"
#include "game/Fight_New/skills.h"
#include "game/serverDB/DataTable.h"
#include "tests/testscenes.h"

using namespace engine;

namespace cardfight {

using fight::Site_Type;
using testing::ElementsAre;

namespace {

constexpr FightPos first(1), second(2), foe(6), foeBeside(7), foeBehind(8);
constexpr double fullLife = 100'000;

/// Five generals against three enemies per wave. Everybody has an attack of 100 and no defence.
BattleData evenRecord() {
    BattleData record = *Fun_InitTestFightData(fullTeam);
    for (FighterData& one : record.m_TeamData) {
        one.m_allblood = one.m_curblood = fullLife;
        one.m_gongji = 100;
        one.m_attack = one.m_wisdom = 50;
        one.m_wufang = one.m_fafang = one.m_add_gongji = one.m_add_fangyu = one.m_Talent.m_crit = 0;
        one.m_anger = one.m_engine = 0;
    }
    return record;
}

TEST(CardRules, TheRollDecidesWhichCardsAreOffered) {
    BattleData record = *Fun_InitTestFightData(testTeam);
    EXPECT_EQ(record.m_checkpointID, PointId(10102));
    EXPECT_EQ(record.m_AllTimes, 3);
    SkillGroups lone = Fun_SetSkillGroup(record), full = Fun_SetSkillGroup(evenRecord());
    EXPECT_THAT(Skilltick(lone, 49, 1), ElementsAre());
    EXPECT_THAT(Skilltick(lone, 75, 29), ElementsAre(&*lone[2][1]));
    EXPECT_THAT(Skilltick(full, 49, 30), ElementsAre(&*full[0][0]));
    EXPECT_THAT(Skilltick(full, 50, 29), ElementsAre(&*full[1][0], &*full[1][1]));
    EXPECT_THAT(Skilltick(full, 74, 100), ElementsAre(&*full[1][0]));
    EXPECT_EQ(full[1][1]->m_pObj, FightPos(3));
}

TEST(CardRules, EqualNeighbouringCardsMergeInThreesFromTheLeft) {
    SkillGroupCard s{.m_SkillID = 1}, t{.m_SkillID = 2},
        round{.m_SkillIndex = SkillSlot::Engine, .m_SkillID = 3};
    for (auto [cards, sizes] : std::vector<std::pair<std::string, std::string>>{
             {"", ""}, {"ssss", "31"}, {"sssssss", "331"}, {"sstsssss", "2132"}, {"oosos", "11111"}}) {
        std::vector<const SkillGroupCard*> row;
        for (char card : cards) row.push_back(card == 's' ? &s : card == 't' ? &t : &round);
        std::string found;
        for (Merged group : groupsOf(row)) found += std::to_string(group.count);
        EXPECT_EQ(found, sizes) << cards;
    }
}

TEST(CardRules, DamageAndBuffsDependOnTheSkillType) {
    struct Case {
        int type;
        double ratio, paramete;
        int merged;
        double might, damage, gain;
    };
    for (Case one : std::vector<Case>{
             {1, 2, 0, 1, 120, 300 + 7 - 2, 0},
             {1, 1.25, 0, 3, -50, 62 * 3 + 7 - 2, 0},
             {4, 1, 0, 3, 50, -450, 0},
             {17, 1, 30, 2, 50, 205, 30},
             {20, 80, 0, 3, 50, 0, 80},
             {25, 1, 1.5, 2, 50, 0, 50}}) {
        BattleData record = evenRecord();
        FighterData& caster = record.GetTeamData(first);
        caster.m_attack = one.might;
        caster.m_add_gongji = 7;
        record.GetTeamData(foe).m_add_fangyu = 2;
        caster.m_SkillData[0] = {
            .m_power_type = 1, .m_type = one.type, .m_paramete = one.paramete, .m_ratio = one.ratio};
        Attack attack{.m_FightPos = first, .m_HurtPos = {foe}};
        fight::BattleDice dice(record, 1);
        rollDamage(attack, record, one.merged, dice);
        EXPECT_THAT(attack.m_Damage, ElementsAre(one.damage)) << one.type;
        EXPECT_EQ(attack.bBuffGainVel, one.gain) << one.type;
    }
}

TEST(CardRules, MergedCardsStunMoreOften) {
    auto stuns = [](int merged, int roll) {
        BattleData record = evenRecord();
        record.origin.kind = fight::BattleKind::Contest; // contests take their dice rolls from the record
        record.m_PKData.rolls = {{roll}};
        record.GetTeamData(first).m_SkillData[0] = {.m_type = 2, .m_buffchace = 60};
        Attack attack{.m_FightPos = first, .m_HurtPos = {foe}};
        fight::BattleDice dice(record, 1);
        rollDamage(attack, record, merged, dice);
        return attack.m_State == E_DamageState_xuanyun;
    };
    for (auto [merged, firstMiss] : {std::pair{1, 60}, {2, 72}, {3, 90}}) {
        EXPECT_TRUE(stuns(merged, firstMiss - 1));
        EXPECT_FALSE(stuns(merged, firstMiss));
    }
}

struct CardField : testing::Test {
    /// Creates the battle. Nobody acts before StarFight() is called.
    Scene_BaseLogic& place() { return *(field = &stage.show().add<Scene_BaseLogic>(record, 1)); }
    /// Starts a battle in which only the first general can do damage.
    void duel() {
        for (FighterData& one : record.m_TeamData)
            for (fight::Skill& skill : one.m_SkillData) {
                if (&one != &record.GetTeamData(first)) skill.m_skillresid = 0;
                skill.m_site = Site_Type::Site_Enemy_Single;
                skill.m_type = 1;
                skill.m_ratio = 1;
                skill.m_timecd = 5;
            }
        place().StarFight();
        stage.pass(.1);
    }
    /// The first general attacks with a skill of this kind: the first row of `SkillData` with this
    /// `SkillType`.
    void blow(int kind, Attack attack, int periods = 0) {
        attack.m_FightPos = first;
        attack.m_iTarpos = attack.m_HurtPos.front();
        attack.m_iSkill = int(table("SkillData").first("SkillType", kind).id());
        fight::Skill& skill = field->fighter(first).m_baseDB.m_SkillData[0];
        skill.m_bufftimes = periods;
        skill.m_buffcd = 1;
        playSkill(*field, attack, Vec{30, 60});
    }
    double lost(FightPos pos) const { return fullLife - field->record.GetTeamData(pos).m_curblood; }
    SkillGroupCard& card() { return *field->m_SkillGroup[0][0]; }

    Faults faults;
    TestStage stage;
    BattleData record = evenRecord();
    Scene_BaseLogic* field = nullptr;
};

TEST_F(CardField, ACardIsCastAtOnceInPlaceOfTheNextAttack) {
    duel();
    stage.pass(3);
    EXPECT_EQ(lost(foe), 100);
    Count anger = field->fighter(first).m_baseDB.m_anger;
    EXPECT_TRUE(field->Fun_UI_UseSkill(card(), 2));
    stage.pass(4.5);
    EXPECT_EQ(lost(foe), 300);
    EXPECT_EQ(field->fighter(first).m_baseDB.m_anger, anger - 4);
}

TEST_F(CardField, QueuedCardsAreAllCastWithTheMergeCountOfTheLastOne) {
    duel();
    field->Fun_UI_UseSkill(card(), 1);
    field->Fun_UI_UseSkill(card(), 3);
    stage.pass(4.8);
    EXPECT_EQ(lost(foe), 100 + 300 + 300);
}

TEST_F(CardField, AFrozenGeneralCastsHisCardAfterThawing) {
    duel();
    stage.pass(3);
    field->fighter(first).Fun_PalyBuffState(E_DamageState_bingdong);
    field->Fun_UI_UseSkill(card(), 3);
    stage.pass(10);
    EXPECT_EQ(lost(foe), 100);
    field->fighter(first).Fun_ClearBuffState(E_DamageState_bingdong);
    stage.pass(5);
    EXPECT_EQ(lost(foe), 400);
}

TEST_F(CardField, AMissingSkillOrRowEndsTheCast) {
    record.GetTeamData(first).m_SkillData[1].m_skillresid = 987654;
    duel();
    stage.pass(3);
    faults.expect("no presentation 987654");
    field->Fun_UI_UseSkill(card(), 1);
    faults.expect("has no skill 7");
    card().m_SkillIndex = SkillSlot(7);
    field->Fun_UI_UseSkill(card(), 1);
    stage.pass(3);
    EXPECT_EQ(lost(foe), 200); // the general's normal attacks have continued
}

TEST_F(CardField, FallenFightersFadeEvenWhenStunnedOrFrozen) {
    for (auto states : std::vector<std::vector<DamageState>>{
             {E_DamageState_bingdong},
             {E_DamageState_xuanyun, E_DamageState_bingdong},
             {E_DamageState_bingdong, E_DamageState_xuanyun}}) {
        Scene_PlayObj& one = place().fighter(foe);
        for (DamageState state : states) one.Fun_PalyBuffState(state);
        field->PlayDamage(one, fullLife);
        for (DamageState state : states) one.Fun_PalyBuffState(state);
        stage.pass(6);
        EXPECT_EQ(one.opacity, 0);
    }
}

TEST_F(CardField, ANewShieldReplacesTheOldAndAbsorbsDamage) {
    Scene_PlayObj& one = place().fighter(first);
    for (double amount : {30, 50})
        blow(9, {.m_HurtPos = {first},
                 .m_Damage = {0},
                 .bBuffGainType = E_BuffGainType_xishoudun,
                 .bBuffGainVel = amount});
    field->PlayDamage(one, 30);
    field->PlayDamage(one, -500);
    EXPECT_EQ(one.m_baseDB.m_xishoudun, 20);
    field->PlayDamage(one, 80);
    EXPECT_EQ(lost(first), 60);
}

TEST_F(CardField, LastingEffectsEndAfterTheirPeriods) {
    place();
    blow(4, {.m_HurtPos = {foe}, .m_Damage = {10}}, 3);
    blow(5,
         {.m_HurtPos = {second}, .m_Damage = {0}, .bBuffGainType = E_BuffGainType_wufang, .bBuffGainVel = 40},
         3);
    blow(6, {.m_HurtPos = {foeBeside}, .m_Damage = {5}, .m_State = E_DamageState_bingdong}, 3);
    stage.pass(.9);
    EXPECT_TRUE(field->fighter(foeBeside).paused);
    stage.pass(2.3);
    EXPECT_FALSE(field->fighter(foeBeside).paused);
    EXPECT_EQ(field->fighter(second).m_baseDB.m_wufang, 40);
    stage.pass(5);
    EXPECT_EQ(lost(foe), 40);
    EXPECT_EQ(lost(foeBeside), 5);
    EXPECT_EQ(field->fighter(second).m_baseDB.m_wufang, 0);
}

TEST_F(CardField, AKnockBackStopsAtTheEdgeAndHurtsNeighbours) {
    place().fighter(foeBehind).position.x = 910;
    field->fighter(foeBeside).position.x = 800;
    blow(7, {.m_HurtPos = {foeBehind}, .m_Damage = {10}, .m_State = E_DamageState_jifei});
    stage.pass(1);
    EXPECT_EQ(field->fighter(foeBehind).position.x, 960);
    EXPECT_THAT((std::array{lost(foe), lost(foeBeside), lost(foeBehind)}), ElementsAre(0, 200, 10));
}

TEST_F(CardField, ProjectilesDealEachTargetItsOwnDamage) {
    for (int kind : {1, 2, 3, 13, 14}) {
        place();
        blow(kind, {.m_HurtPos = {foe, foeBehind}, .m_Damage = {10, 20}});
        EXPECT_EQ(lost(foe), 0) << kind;
        stage.pass(5);
        EXPECT_THAT((std::array{lost(foe), lost(foeBeside), lost(foeBehind)}), ElementsAre(10, 0, 20))
            << kind;
    }
}

TEST_F(CardField, EverySkillPresentationEndsAndRemovesItsNodes) {
    for (TableRow row : table("SkillData").rows()) {
        std::size_t before = place().children().size();
        Attack attack{.m_FightPos = first,
                      .m_iTarpos = foe,
                      .m_iSkill = int(row.id()),
                      .m_HurtPos = {foe, foeBeside},
                      .m_Damage = {10, 10},
                      .m_State = E_DamageState_xuanyun};
        playSkill(*field, attack, Vec{30, 60});
        for (int step = 0; step < 80; ++step) stage.frame(.1);
        EXPECT_EQ(field->children().size(), before) << row.id();
        EXPECT_TRUE(field->fighter(foe).Fun_ISCanUseSkill()) << row.id();
    }
}

TEST_F(CardField, AFighterOfTheBaseClassIsIdleAgainAfterOneAttack) {
    auto& fighter = stage.show().add<Scene_BaseObj>(first, record.GetTeamData(first));
    int blows = 0;
    fighter.onBlow = [&](auto) { ++blows; };
    fighter.Fun_play_Key(fight::Ani_attack);
    stage.pass(3);
    EXPECT_EQ(blows, 1);
    EXPECT_TRUE(fighter.playing(fight::Ani_stand));
}

struct CardGame : Game {
    Scene_BaseLogic& startBattle(std::string_view button = "FightTest 五将") {
        openTestMenu(*this);
        tapText("FightTest");
        tapText(button);
        return awaitWave();
    }
    Scene_BaseLogic& awaitWave() {
        auto& scene = dynamic_cast<Scene_BaseScene&>(*stage.scene());
        waitUntil([&] { return scene.battle() && !scene.battle()->record.m_bFightEnd; });
        return *scene.battle();
    }
    /// The cards on the bar, from left to right.
    std::vector<Scene_SkillUIObj*> cards() const {
        std::vector<Scene_SkillUIObj*> row;
        for (auto& child : shown("Image_Root")->children())
            if (auto* card = dynamic_cast<Scene_SkillUIObj*>(child.get())) row.push_back(card);
        std::ranges::sort(row, {}, [](Node* card) { return card->position.x; });
        return row;
    }
};

TEST_F(CardGame, ATapPlaysAGroupOfCardsAndTheRestMerge) {
    Scene_BaseLogic& battle = startBattle();
    battle.setTreePaused(true); // so that no other cards are offered
    SkillGroupCard &s = *battle.m_SkillGroup[0][0], &t = *battle.m_SkillGroup[1][0];
    for (SkillGroupCard* card : {&s, &s, &t, &s, &s, &s, &s, &s, &s}) battle.offered.publish(*card);
    pass(.5);
    ASSERT_EQ(cards().size(), 8u);
    tap(*cards()[2]);
    EXPECT_TRUE(battle.fighter(second).playing(fight::Ani_skill));
    std::vector<bool> leads;
    for (Node* card : cards()) leads.push_back(card->z > 3);
    EXPECT_THAT(leads, ElementsAre(true, false, false, true, false, false, false));
    tap(*cards()[4]);
    EXPECT_EQ(cards().size(), 4u);
    EXPECT_EQ(battle.fighter(first).m_iSkillRate, 3);

    battle.PlayDamage(battle.fighter(first), fullLife);
    battle.offered.publish(s);
    pass(.5);
    for (Sprite* card : cards()) EXPECT_EQ(card->look(), Look::Grey);
    tap(*cards()[4]);
    EXPECT_EQ(cards().size(), 3u);
    EXPECT_TRUE(battle.fighter(first).playing(fight::Ani_die));
}

TEST_F(CardGame, TheFieldStaysOpenAfterThreeWavesAreWon) {
    Scene_BaseLogic& battle = startBattle();
    for (int taps = 0; taps < 200 && !battle.record.living(3).empty(); ++taps)
        if (pass(1); !cards().empty()) stage.tap(*cards().front());
    EXPECT_EQ(battle.record.m_FightResult, fight::FightResult::Won);
    EXPECT_EQ(battle.record.m_curTimes, 3);
    waitUntil([&] { return battle.living(fight::ownSide).back()->playing(fight::Ani_cheers); }, 1.1);
    EXPECT_FALSE(battle.Fun_UI_UseSkill(*battle.m_SkillGroup[0][0], 1));
    pass(10);
    stage.press(TestStage::middle(*shown("Button_Return")));
    EXPECT_TRUE(says("卡牌战斗"));
}

TEST_F(CardGame, NoCardsAreOfferedAfterADefeat) {
    Scene_BaseLogic& battle = startBattle();
    for (Scene_PlayObj* one : battle.living(fight::ownSide)) battle.PlayDamage(*one, fullLife);
    pass(10);
    EXPECT_EQ(battle.record.m_FightResult, fight::FightResult::Lost);
    EXPECT_EQ(battle.record.m_curTimes, 1);
    EXPECT_TRUE(cards().empty());
}

TEST_F(CardGame, ABattleCanBeLeftDuringCasts) {
    startBattle("FightTest");
    for (double stay : {.3, .7, 1.2}) {
        tap("Button_Return");
        pass(3);
        tapText("FightTest 五将");
        Scene_BaseLogic& battle = awaitWave();
        for (auto& group : battle.m_SkillGroup) battle.Fun_UI_UseSkill(*group[1], 3);
        pass(stay);
    }
    EXPECT_EQ(stage.scenes(), 2);
}

TEST_F(CardGame, ANewBattleSceneReplacesTheLast) {
    openTestMenu(*this);
    Scene_Manger manager;
    expectFault("EnterBaseScene:没有创建场景");
    manager.EnterBaseScene();
    for (int round = 0; round < 2; ++round) {
        manager.CreateScene(Scene_Type::Type_Base, nullptr);
        manager.InitScenceData();
        manager.EnterBaseScene();
        awaitWave();
        EXPECT_EQ(stage.scenes(), 2);
    }
    manager.LeaveBaseScene();
    pass(0);
    EXPECT_EQ(manager.GetCurpScence(), nullptr);
}

} // namespace

} // namespace cardfight
