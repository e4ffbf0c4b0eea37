// Each update of a card reads the fighter's current values from the battle record.
#include "game/Fight/cards.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "game/Common/figures.h"
#include "game/Common/looks.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace fight {

static constexpr std::string_view cardEffects = "Fight_Skill_001_lq";
static constexpr int levelPop = 1; ///< tag of the action that announces a new level

Icon headOf(const FighterData& fighter) {
    Icon icon;
    icon.picture = table("AnimationData").getDataById(fighter.m_TempResid).text("ImagefileName_Head");
    icon.quality = fighter.colour;
    return icon;
}

void CardLights::setReady(bool ready) {
    if (ready == bool(glow)) return;
    if (!ready) return glow->remove();
    glow = GetAnimationByName(area, cardEffects, "Animation1");
    glow->name = "glow";
    glow->visible = fighting;
}

void CardLights::setFighting(bool now) {
    fighting = now;
    if (glow) glow->visible = fighting;
}

void CardLights::burst() {
    setReady(false);
    GetAnimationByName(area, cardEffects, "Animation2").name = "burst";
}

GeneralCard::GeneralCard(Parts parts, const FighterData& general)
    : lights(parts.tapArea), parts(parts), general(general) {
    parts.card.visible = true;
    MakeHeadIcon(parts.head, headOf(general));
    SetFightHp();
    SetFightPower();
}

void GeneralCard::SetFightHp() {
    parts.life.percent = float(100 * general.share());
    if (general.alive() || std::exchange(dead, true)) return;
    parts.engine.percent = 0;
    parts.level.stop(levelPop);
    parts.level.visible = false;
    lights.setReady(false);
    SpriteSetGray(parts.head, true);
}

void GeneralCard::SetFightPower() {
    Count engine = general.m_engine;
    if (dead || engine < 0 || engine > UseMaxEngine) return;
    int level = int(engine / MaxEngine);
    parts.engine.percent = float(engine == UseMaxEngine ? MaxEngine : engine % MaxEngine);
    parts.level.setText(fmt::format("X{}", level));
    parts.level.visible = level > 0;
    if (level == 0) {
        parts.level.stop(levelPop);
        lights.setReady(false);
        if (firstLevel >= MaxEngine) release();
        return;
    }
    if (level == 1) firstLevel = engine;
    if (level == armed) return lights.setReady(true);
    if (parts.level.running(levelPop)) return;
    auto arm = [this] {
        armed = int(general.m_engine / MaxEngine);
        lights.setReady(armed > 0);
    };
    parts.level.run(sequence(scaleTo(.2, 1.5f), scaleTo(.2, 1), call(arm)), levelPop);
}

void GeneralCard::release() {
    if (armed == 0) return;
    armed = 0;
    firstLevel = 0;
    constexpr double beat = .05;
    parts.card.run(
        sequence(scaleTo(beat, 1.12f), scaleTo(beat, .94f), scaleTo(beat, 1.06f), scaleTo(beat, 1)));
    lights.burst();
}

GuardianCard::GuardianCard(Parts parts, const FighterData& guardian)
    : lights(parts.tapArea), parts(parts), guardian(guardian) {
    parts.card.visible = true;
    MakeHeadIcon(parts.head, headOf(guardian));
    setHuFaInfo();
}

void GuardianCard::setHuFaInfo() {
    bool wasFull = full();
    parts.engine.percent = float(std::clamp<Count>(guardian.m_engine, 0, Fight_hufa_EngMax));
    lights.setReady(full());
    if (wasFull && !full()) lights.burst();
}

} // namespace fight
