// What a battle does around its fights. The plain script lets both sides walk in, pays for a kill and heals
// between waves; a story overrides its hooks, and may hold a wave's start or end for as long as it likes.
#pragma once

#include "game/Fight/definitions.h"

namespace fight {

class Battle;

class SceneScript {
public:
    virtual ~SceneScript() = default;

    void Create(Battle& battle) { m_ScenceInterface = &battle; }
    /// Before there are figures: whoever is taken out of the record now gets none.
    virtual void Enter() {}
    /// Everybody stands in his place.
    virtual void EnterFinish() {}
    /// The player sees the field. What begins here has to end in the battle's StarFight_SenenSprite().
    virtual void PlayerEnterScene() { BasePlayerEnterScene(); }
    /// A wave is about to start. True holds it, until the script calls the battle's StarFight().
    virtual bool StarFight(int /*wave*/) { return false; }
    /// One side has fallen, and everybody has stopped. True holds the wave, until the script calls the
    /// battle's EndFight(). A wave that runs out of time ends without this.
    virtual bool EndFight(int wave);
    /// Before the battle looks whether the wave is decided.
    virtual void Die(FightPos dead, FightPos killer) { PlayDropItem(dead, killer); }
    /// After each hit and heal while a wave is fought; not after the blow that decided it.
    virtual void Damage(FightPos) {}

protected:
    Battle& battle() const { return *m_ScenceInterface; }

    /// Both sides walk in, then the wave starts.
    void BasePlayerEnterScene();
    /// Nobody moves, and the wave starts in a moment.
    void StopPlayerEnterScene();
    /// The player's survivors get back some life and engine.
    void TeamPlayRecovery();
    /// A fallen enemy pays his killer and leaves his drops.
    void PlayDropItem(FightPos dead, FightPos killer);
    void payForKill(FightPos killer);

private:
    Battle* m_ScenceInterface = nullptr;
};

/// Between lords a kill pays on both sides; nobody heals and nothing drops.
class scene_pk : public SceneScript {
public:
    bool EndFight(int) override { return false; }
    void Die(FightPos, FightPos killer) override { payForKill(killer); }
};

} // namespace fight
