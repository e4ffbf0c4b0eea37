// The cards at the foot of a battle: a general's with life, engine and the level of his skill, and the
// guardian's with his engine. A card glows while its skill is ready, and bursts when that is cast.
#pragma once

#include "engine/label.h"
#include "engine/widget.h"
#include "game/Common/icons.h"
#include "game/Fight/record.h"

namespace fight {

/// A fighter's head in the frame of his quality.
Icon headOf(const FighterData& fighter);

/// The lights over a card.
class CardLights {
public:
    explicit CardLights(engine::Node& tapArea) : area(tapArea) {}

    void setReady(bool ready);
    /// Between waves a card is ready in silence.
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
    /// Shows the card.
    GeneralCard(Parts parts, const FighterData& general);
    GeneralCard(const GeneralCard&) = delete;

    void SetFightHp();
    void SetFightPower();
    /// His skill is cast. Nothing happens unless the card had been armed.
    void release();

    CardLights lights;

private:
    Parts parts;
    const FighterData& general;
    bool dead = false;
    int armed = 0;        ///< the level that the glow stands for
    Count firstLevel = 0; ///< his engine when it was last seen at level 1: to fall from there is a cast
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
