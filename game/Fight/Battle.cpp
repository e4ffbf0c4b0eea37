// The field: placing the fighters, the player's commands, damage and death, and the darkened field during
// casts. The sequence of waves is in waves.cpp.
#include "game/Fight/Battle.h"

#include <algorithm>
#include <utility>

#include "engine/stage.h"
#include "engine/widget.h"
#include "game/Fight/FightServer.h"
#include "game/Fight/skills.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace fight {

namespace {

/// The z of a fighter: the front row covers the back row, and the player's fighter covers the enemy in the
/// same slot.
int orderOf(FightPos pos) {
    constexpr int frontRow = 10;
    int slot = slotOf(pos);
    return (slot % 2 == 0 ? frontRow : 0) + slot + (IsNpc(pos) ? 0 : 1);
}

std::unique_ptr<SceneScript> plainScript(const BattleData& record) {
    return record.IsPKScene() ? std::make_unique<scene_pk>() : std::make_unique<SceneScript>();
}

std::unique_ptr<Node> darkness() {
    // The darkness extends this many units beyond the screen's edges, so that no gap shows when the field
    // shakes.
    constexpr float shaking = 40;
    auto layer = std::make_unique<Backdrop>();
    layer->fill = BlackLayerColour4;
    layer->beyond = shaking;
    layer->visible = false;
    return layer;
}

} // namespace

Battle::Battle(BattleData given, std::uint32_t seed, std::unique_ptr<SceneScript> story)
    : record(std::move(given)),
      history(record),
      chance(record, seed),
      blackLayer(add(darkness())),
      skills(std::make_unique<Skills>(*this)),
      script(story ? std::move(story) : plainScript(record)) {
    script->Create(*this);
    wantFrames();
}

Battle::~Battle() = default;

// Placing the fighters.

void Battle::InitPlayAndNpc() {
    script->Enter();
    for (int side = ownSide; side <= MaxWaves; ++side)
        for (FightPos pos : positionsOf(side))
            if (record.IsUser(pos)) place(pos);
    for (int side = ownSide; side <= MaxWaves; ++side)
        if (record.GetTeamData(guardianOf(side))) place(guardianOf(side));
    skills->prepare();
    countdown.publish(secondsLeft);
    SetUi_EnemyInfo(GetCurTimes());
    script->EnterFinish();
}

Combatant& Battle::place(FightPos pos) {
    Combatant& one = add(
        std::make_unique<Combatant>(*this, pos), IsHufa(pos) ? Fight_hufa_Z : orderOf(pos), int(pos.value));
    figures[pos] = &one;
    float size = IsHufa(pos) ? 1 : one.data.scale;
    one.scale = {IsNpc(pos) ? -size : size, size};
    one.visible = !one.IsDie();
    if (IsHufa(pos))
        one.position = {Stage::design.width / 2, Stage::design.height / 2};
    else
        one.position = GetiPosPosition(pos) + waveOffset(IsNpc(pos) ? sideOf(pos) : GetCurTimes());
    one.updatePaused();
    joined.publish(one);
    return one;
}

Combatant* Battle::CreatPlayer(FightPos pos, GeneralId general) {
    if (fighter(pos) || !CreatPlayData(record, pos, general)) return nullptr;
    return &place(pos);
}

Figure& Battle::CreatPlayerNotFight(FightPos pos, std::int64_t generalOrMonster) {
    auto resource = IsNpc(pos) ? table("monst").getDataById(generalOrMonster).number("resID")
                               : table("general").getDataById(generalOrMonster).number("ResID");
    auto& actor = add<Figure>(table("AnimationData").getDataById(resource).text("AnimationName"));
    actor.z = orderOf(pos);
    actor.position = GetiPosPosition(pos);
    if (IsNpc(pos)) actor.scale.x = -1;
    actor.play(GetAniName_Res_ID(resource, Ani_stand));
    return actor;
}

Combatant* Battle::fighter(FightPos pos) const {
    auto found = figures.find(pos);
    return found == figures.end() ? nullptr : found->second;
}

std::vector<Combatant*> Battle::fighters(int side) const {
    std::vector<Combatant*> found;
    for (FightPos pos : positionsOf(side))
        if (Combatant* one = fighter(pos)) found.push_back(one);
    return found;
}

std::vector<Combatant*> Battle::living(int side) const {
    auto found = fighters(side);
    std::erase_if(found, [](Combatant* one) { return one->IsDie(); });
    return found;
}

// The player's commands.

bool Battle::CanUseEngineSkill(FightPos pos) const {
    const Combatant* one = fighter(pos);
    return takesCommands() && one && !one->IsNpc() && !one->IsDie() && !one->IsBuff_State() &&
           !IsUseingHufaSkill() && !one->playing(Ani_manual_skill) && one->data.m_engine >= MaxEngine;
}

void Battle::UseEngineSkill(FightPos pos) {
    Combatant* one = fighter(pos);
    if (takesCommands() && one && !one->IsNpc() && !one->IsBuff_State()) one->UseEngineSkill();
}

bool Battle::CanUseHufaSkill() const {
    const Combatant* guardian = fighter(guardianOf(ownSide));
    return takesCommands() && guardian && !IsUseingHufaSkill() &&
           guardian->data.m_engine >= Fight_hufa_EngMax;
}

void Battle::UseHufaSkill() {
    if (CanUseHufaSkill()) fighter(guardianOf(ownSide))->UseHufaSkill();
}

void Battle::SetEngineSkillTar(FightPos enemy) {
    if (!record.IsPKScene() && !record.IsDie(enemy) && sideOf(enemy) == GetCurTimes()) aim(enemy);
}

void Battle::aim(FightPos enemy) {
    record.m_Team_EngineSkill_Tar = enemy;
    aimed.publish(enemy);
}

// Damage, death, engine points.

void Battle::PlayDamage(FightPos source, FightPos target, double value, bool engineSkill) {
    Combatant* one = fighter(target);
    if (!one || one->IsDie()) return;
    FighterData& data = one->data;
    double absorbed = std::clamp(value, 0., data.m_xishoudun);
    data.m_xishoudun -= absorbed;
    value -= absorbed;
    data.m_curblood = std::clamp(data.m_curblood - value, 0., data.m_allblood);
    hurt.publish(*one, value, engineSkill);
    UpFighterBlood.publish(*one);

    if (one->IsDie())
        Die(*one, source);
    else if (value < 0)
        skills->PlayEffect_Heal(*one);
    else if (one->playing(Ani_stand) && !one->IsBuff_State())
        one->play(Ani_hitted);
    if (!GetFightEnd()) script->Damage(target);
}

void Battle::Die(Combatant& dead, FightPos killer) {
    dead.stopTurns();
    dead.play(Ani_die);
    ResumeAllAnimation(dead); // ends his cast even if his figure has no death movement
    PlaySound(table("AnimationData").getDataById(dead.data.m_TempResid).text("Audio_Die"));
    script->Die(dead.m_FightPos, killer);
    died.publish(dead);
    if (dead.m_FightPos == record.m_Team_EngineSkill_Tar) aim(GetFightTarPos(record, fighterAt(ownSide, 1)));
    CheckFightResult(dead.IsNpc() ? GetCurTimes() : ownSide);
}

void Battle::playEngine(FightPos pos, Count amount) {
    Combatant* one = fighter(pos);
    if (!one) return;
    record.PalyBuffGain_TeamData(pos, E_GainType_engine, double(amount), true);
    engineGained.publish(*one, amount);
    UpFighterEngine.publish(*one);
}

void Battle::PlaySound(std::string_view file) {
    if (!file.empty()) sound.publish(file);
}

// Casts. They can overlap: a new caster pauses the earlier ones until the new caster's attack frame.

bool Battle::IsUseingHufaSkill() const {
    return std::ranges::any_of(casters, [](Combatant* one) { return IsHufa(one->m_FightPos); });
}

void Battle::PAuseAllAnimation(Combatant& caster) {
    caster.ObjFightDataParm.m_bUseingEngineSkill = true;
    casters.push_back(&caster);
    ShowBlackLayer();
}

/// Ends the fighter's cast, if he is casting.
void Battle::ResumeAllAnimation(Combatant& caster) {
    if (!std::exchange(caster.ObjFightDataParm.m_bUseingEngineSkill, false)) return;
    std::erase(casters, &caster);
    ShowBlackLayer();
}

void Battle::ShowBlackLayer() {
    constexpr int casterZ = 50; // in front of the darkened fighters, who could otherwise hide the caster
    bool dark = IsShowBlackLayer();
    for (auto& [pos, one] : figures) {
        one->updatePaused();
        if (!IsHufa(pos)) one->z = dark && !pausedByCast(*one) ? casterZ : orderOf(pos);
    }
    if (std::exchange(blackLayer.visible, dark) != dark) darkened.publish(dark);
}

} // namespace fight
