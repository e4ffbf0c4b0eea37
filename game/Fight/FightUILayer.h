// The HUD of a battle: the generals' cards, the list of the wave's enemies with the current target marked,
// the countdown, the wave number, the number of collected boxes, and the switches for automatic casting and
// pause. It follows the battle's signals and passes on the player's commands. In battles between lords only
// the pause button works.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "game/Common/screen.h"
#include "game/Fight/cards.h"

namespace fight {

class Battle;
class Combatant;

class FightUILayer : public Screen {
public:
    /// Create it before the battle places its fighters.
    FightUILayer(Battle& battle, std::function<void()> pause);

    void SetPauseEnabled(bool enabled);
    /// A hidden HUD takes no touches.
    void ShowFightLayer(bool shown) { visible = shown; }

private:
    void movePanelsToEdges();
    void wireSwitches(std::function<void()> pause);
    void wireEnemies();
    void wireBoxes();
    void wireCards();

    void FightAutoFightClick(bool on);
    void FightSkillBtnClick(FightPos pos);
    void addGeneral(Combatant& general);
    void addGuardian(Combatant& guardian);
    void setFighting(bool fighting);

    engine::Node& entry(std::size_t index);
    engine::Sprite& entryHead(std::size_t index);
    void SetFightTitleAround(int wave);
    void addEnemyInfo(Combatant& enemy);
    void setDefaultTag(FightPos target);
    void enemyDeadth(FightPos pos);

    Battle& battle;
    std::map<FightPos, GeneralCard> cards; ///< card 1 belongs to the first general who joined
    std::optional<GuardianCard> guardianCard;
    std::vector<FightPos> enemies; ///< the wave's enemies, in the order in which the HUD lists them
    bool listOpen = false, fighting = false;
};

} // namespace fight
