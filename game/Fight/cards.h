// The cards at the bottom of a battle: a general's with his life, engine points and skill level, and the
// guardian's with his engine points. A card glows while its skill is ready, and shows a burst of light when
// the skill is cast.
#pragma once

#include "engine/label.h"
#include "engine/widget.h"
#include "game/Common/icons.h"
#include "game/Fight/record.h"

namespace fight {

/// A fighter's portrait, in the frame for his quality.
Icon headOf(const FighterData& fighter);

/// The glow and the burst of light on a card.
class CardLights {
public:
    explicit CardLights(engine::Node& tapArea) : area(tapArea) {}

    void setReady(bool ready);
    /// Between waves the glow is hidden.
    void setFighting(bool fighting);
    void burst();

private:
    engine::Node& area;
    engine::Handle<engine::Node> glow;
    bool fighting = false;
};

class GeneralCard {
public:
    struct Parts {
        engine::Node &card, &tapArea;
        engine::Sprite& head;
        engine::LoadingBar &life, &engine;
        engine::Label& level;
    };
    /// Makes the card visible.
    GeneralCard(Parts parts, const FighterData& general);
    GeneralCard(const GeneralCard&) = delete;

    void SetFightHp();
    void SetFightPower();
    /// Called when the general has cast: shows the burst of light if the card was ready.
    void release();

    CardLights lights;

private:
    Parts parts;
    const FighterData& general;
    bool dead = false;
    int armed = 0; ///< the skill level that the card shows as ready; 0: not ready
    /// The engine points that the general had when his skill level was last 1; 0 after the card has shown his
    /// cast. If the level drops to 0 while this is not 0, he has just cast.
    Count firstLevel = 0;
};

class GuardianCard {
public:
    struct Parts {
        engine::Node &card, &tapArea;
        engine::Sprite& head;
        engine::LoadingBar& engine;
    };
    GuardianCard(Parts parts, const FighterData& guardian);
    GuardianCard(const GuardianCard&) = delete;

    void setHuFaInfo();
    bool full() const { return parts.engine.percent >= 100; }

    CardLights lights;

private:
    Parts parts;
    const FighterData& guardian;
};

} // namespace fight
