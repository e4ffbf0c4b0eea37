// The stories: the steps for certain moments of a battle, under the names that `ScriptData` uses. Some
// stories are skipped or shortened if the player already has stars for the battle (`starred`). At present
// battle records do not contain these stars, so all stories play in full.
#include "game/Scene/scenemanage.h"

#include "game/Base/kinds.h"
#include "game/Scene/scene_logic.h"
#include "game/serverDB/DataTable.h"

using namespace fight;

namespace story {
namespace {

constexpr FightPos own(int slot) { return fighterAt(ownSide, slot); }
constexpr FightPos enemy(int wave, int slot) { return fighterAt(wave, slot); }

// Tags of figures in the scenery.
constexpr int risingDragon = 14143, dragonFire = 14116, towerLock = 14086;

Steps operator+(Steps first, const Steps& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

/// The first battles of the campaign: the player cannot pause or give up.
Story scene_1(bool) { return {.EnterFinish = {forbidPause()}}; }

/// A war machine breaks out of the ground.
Story scene_2(bool) {
    constexpr FightPos boss = enemy(3, 3);
    return {
        .EnterFinish = {shift(boss, 110, 195), hide(boss)},
        .StarFight = {
            {3, {delay(.1), appear(boss, "birth"), sound("audio/death/jixieguai_birth.mp3"), delay(2.5)}}}};
}

/// A dragon that belongs to the scenery rises from the river. Then the fighter `boss` takes the dragon's
/// place.
Story dragon(FightPos boss, const Steps& before, const Steps& after) {
    Steps rise{sceneryPlays(dragonFire, "birth"), sceneryRises(risingDragon),
               sceneryPlays(dragonFire, "stand"), shift(boss, -22, 247), appear(boss, "stand")};
    return {.StarFight = {{3, Steps{VibrationSceen(3)} + before + rise + after}},
            .EndFight = {{2, {hide(boss)}}},
            .healsAtTheEnd = false,
            .Die = {{boss, {sceneryPlays(dragonFire, "dead")}}}};
}

Story scene_3(bool) { return dragon(enemy(3, 3), {sound("audio/death/yanlong_birth.mp3")}, {}); }

Story scene_long_talk(bool) { return dragon(enemy(3, 5), {talk(1), showHud(true)}, {talk(2)}); }

/// A room of the tower, whose door unlocks at the end.
Story scene_Pata(bool) {
    return {.healsAtTheEnd = false, .lastEnd = {sceneryPlays(towerLock, "Animation2")}};
}

/// The player's lord fights alone. Zhang Jiao looks on, and flees after the first wave. In the third wave,
/// Guan Yu joins the lord, and Zhang Jiao fights until he flees again.
Story prologue(MonsterId onlooker) {
    constexpr FightPos boss = enemy(3, 5);
    return {
        .Enter = {lordAlone(), showHud(false)},
        .EnterFinish = {ShowTeamPlay(ownSide, false), ShowTeamPlay(1, false), ShowTeamPlay(3, false)},
        .PlayerEnterScene = {showHud(true)},
        .walksIn = false,
        .StarFight = {{1,
                       {talk(7), PlayerEffectEnter(theLord, Light::Azure, false), ShowTeamPlay(ownSide, true),
                        talk(8), alongside(PlayerFastRunEnter({enemy(1, 1), enemy(1, 2)})),
                        actorRunsIn(enemy(1, 3), onlooker), talk(9),
                        actorLeaps(GetiPosPosition(enemy(1, 5)) + engine::Vec{0, 50}), talk(11)}},
                      {3,
                       {CreatPlayer(besideTheLord, GeneralId(6003)),
                        PlayerEffectEnter(besideTheLord, Light::Gold, true), talk(14),
                        PlayerFastRunEnter({enemy(3, 1), enemy(3, 2), boss}), talk(17)}}},
        .EndFight = {{1, {talk(12), actorRunsOut(), talk(13)}}},
        .Damage = {{boss, .5, {talk(19), PlayerFastRunLeave(boss), winWave()}}},
    };
}

Story scene_Piantou(bool starred) {
    if (starred) return {};
    Story story = prologue(MonsterId(1010523));
    story.PlayerEnterScene = {film(), showHud(true)};
    return story;
}

Story scene_Cg1(bool starred) {
    Story story = prologue(MonsterId(1010131));
    if (starred) story.Enter = {}, story.EndFight = {}, story.Damage = {};
    return story;
}

Story scene_1_1(bool starred) {
    if (starred) return {};
    Story story = prologue(MonsterId(1010523));
    story.Enter = {onlyFirstLords(ID_MAN, ID_GIRL), showHud(false)};
    return story;
}

/// The tutorial's battle: the lord holds the pass against Lü Bu. Four generals join him, and the player
/// learns to cast.
Story scene_Cg2(bool) {
    constexpr engine::Vec fifthCard{346, 88};
    auto runsIn = [](int slot, int general) {
        return Steps{CreatPlayer(own(slot), GeneralId(general)), PlayerFastRunEnter({own(slot)})};
    };
    auto appears = [](int slot, int general) {
        return Steps{
            CreatPlayer(own(slot), GeneralId(general)), PlayerEffectEnter(own(slot), Light::Gold, true)};
    };
    Steps help =
        Steps{talk(3010)} + runsIn(2, 6006) + Steps{talk(3014)} + appears(3, 6046) + Steps{talk(3015)} +
        appears(4, 6013) + Steps{talk(3016)} + runsIn(5, 6038) +
        Steps{talk(3017),
              delay(.5),
              setEngine(own(5), 300),
              setEngine(own(4), 80),
              setEngine(own(3), 60),
              setEngine(own(2), 40),
              talk(3018),
              showHud(true),
              awaitTap(fifthCard),
              castAtOnce(own(5))};
    auto enemies = positionsOf(1);
    return {
        .Enter = {showHud(false)},
        .EnterFinish = {forbidPause(), ShowTeamPlay(ownSide, false), ShowTeamPlay(1, false),
                        setLife(1, 10000)},
        .walksIn = false,
        .StarFight = {{1,
                       {PlayerEffectEnter(own(1), Light::Azure, false), ShowTeamPlay(ownSide, true),
                        PlayerFastRunEnter({enemies.begin(), enemies.end()}), talk(3007)}}},
        .Damage = {{own(1), .8, {talk(3009)}}, {own(1), .6, help}, {own(1), .2, {talk(3019), leaveBattle()}}},
    };
}

/// From `firstWave` on, the enemies of each wave appear one after the other.
Story appearing(int firstWave, Light light) {
    Story story{.healsAtTheEnd = false};
    for (int wave = firstWave; wave <= MaxWaves; ++wave) {
        story.StarFight[wave] = {TeamPlayEffectEnter(light)};
        (wave == 1 ? story.EnterFinish : story.EndFight[wave - 1]) = Steps{ShowTeamPlay(wave, false)};
    }
    return story;
}

Story scene_100(bool) { return appearing(1, Light::Gold); }

Story scene_101(bool) { return appearing(2, Light::Azure); }

/// The opening film, then an ordinary battle.
Story scene_1_3(bool starred) {
    if (starred) return {};
    return {.Enter = {showHud(false)},
            .EnterFinish = {ShowTeamPlay(ownSide, false), ShowTeamPlay(1, false)},
            .PlayerEnterScene = {film(), ShowTeamPlay(ownSide, true), ShowTeamPlay(1, true), showHud(true)}};
}

constexpr struct {
    std::string_view Scriptfile;
    Story (*create)(bool starred);
} stories[] = {
    {"Script/Scene/scene_1", scene_1},
    {"Script/Scene/scene_2", scene_2},
    {"Script/Scene/scene_3", scene_3},
    {"Script/Scene/scene_Pata", scene_Pata},
    {"Script/Scene/scene_Piantou", scene_Piantou},
    {"Script/Scene/scene_Cg1", scene_Cg1},
    {"Script/Scene/scene_Cg2", scene_Cg2},
    {"Script/Scene/scene_100", scene_100},
    {"Script/Scene/scene_101", scene_101},
    {"Script/Scene/scene_1_1", scene_1_1},
    {"Script/Scene/scene_1_3", scene_1_3},
    {"Script/Scene/scene_long_talk", scene_long_talk},
};

} // namespace

std::unique_ptr<SceneScript> CreateSceneScript(const BattleData& record, Theatre& theatre) {
    if (record.IsPKScene()) return nullptr;
    Count script = table("SceneData").getDataById(record.m_SceneID).number("ScriptID");
    std::string_view file = table("ScriptData").getDataById(script).text("Scriptfile");
    if (!record.m_Scriptfile.empty()) file = record.m_Scriptfile;
    for (auto [name, create] : stories)
        if (name == file) return std::make_unique<Sequencer>(create(record.m_CopyData_Star > 0), theatre);
    return nullptr;
}

} // namespace story
