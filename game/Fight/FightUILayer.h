// The HUD of a battle: the cards, the enemies of the wave and the target among them, countdown, wave and
// boxes, and the switches for automatic casting and for the pause. It follows the battle's signals and gives
// it the player's commands; between lords only the pause takes any.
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
    /// Before the fighters are placed.
    FightUILayer(Battle& battle, std::function<void()> pause);

    void SetPauseEnabled(bool enabled);
    /// Unseen, it takes no touches either.
    void ShowFightLayer(bool shown) { visible = shown; }

private:
    void keepToEdges();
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
    std::map<FightPos, GeneralCard> cards; ///< handed out in the order in which the generals joined
    std::optional<GuardianCard> guardianCard;
    std::vector<FightPos> enemies; ///< by entry
    bool listOpen = false, fighting = false;
};

} // namespace fight
