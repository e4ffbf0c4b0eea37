// A battle's script: what happens before and after its waves. By default both sides walk in, a kill gives
// engine points, and the player's side heals after each wave. A story is a script that overrides these
// functions, and can delay the start or end of a wave.
#pragma once

#include "game/Fight/definitions.h"

namespace fight {

class Battle;

class SceneScript {
public:
    virtual ~SceneScript() = default;

    void Create(Battle& battle) { m_ScenceInterface = &battle; }
    /// Called before the figures are created. If the script removes a fighter from the record here, no figure
    /// is created for him.
    virtual void Enter() {}
    /// Called when all fighters have been placed.
    virtual void EnterFinish() {}
    /// Called when the player sees the field. When the script is done, it must call the battle's
    /// StarFight_SenenSprite().
    virtual void PlayerEnterScene() { BasePlayerEnterScene(); }
    /// Called before a wave starts. Return true to delay it until the script calls the battle's StarFight().
    virtual bool StarFight(int /*wave*/) { return false; }
    /// Called when a wave is decided, unless its time ran out. All fighting has stopped. Return true to delay
    /// the end of the wave until the script calls the battle's EndFight().
    virtual bool EndFight(int wave);
    /// Called after a death, before the battle checks whether the wave is decided.
    virtual void Die(FightPos dead, FightPos killer) { PlayDropItem(dead, killer); }
    /// Called after each hit or heal during a wave, except for the hit that decides the wave.
    virtual void Damage(FightPos) {}

protected:
    Battle& battle() const { return *m_ScenceInterface; }

    /// Both sides walk in, then the wave starts.
    void BasePlayerEnterScene();
    /// Nobody walks in; the wave starts after a moment.
    void StopPlayerEnterScene();
    /// The player's living fighters regain some life and engine points.
    void TeamPlayRecovery();
    /// Gives engine points to the killer of an enemy, and drops the enemy's items.
    void PlayDropItem(FightPos dead, FightPos killer);
    void payForKill(FightPos killer);

private:
    Battle* m_ScenceInterface = nullptr;
};

/// For battles between lords: killers on either side get engine points, nobody heals and nothing is dropped.
class scene_pk : public SceneScript {
public:
    bool EndFight(int) override { return false; }
    void Die(FightPos, FightPos killer) override { payForKill(killer); }
};

} // namespace fight
