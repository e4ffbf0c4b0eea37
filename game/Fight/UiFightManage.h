// A general or monster on an ordinary screen, who shows his three attacks as in a battle but deals no damage.
//
//     if (auto* hero = fight::UIAminationObj::Create(general, false, panel)) {
//         hero->position = {300, 120};
//         hero->playSkill(*enemy);
//     }
//
// Move, scale and remove him like any figure, but leave his onEvent and onMovement alone: this class uses
// them. PlayEffect and AddBloodEffect of figures.h show an effect or a number on him.
#pragma once

#include <array>
#include <functional>
#include <optional>

#include "engine/figure.h"
#include "game/Fight/definitions.h"
#include "game/Fight/presentation.h"

class TableRow;

namespace fight {

class UIAminationObj : public engine::Figure {
public:
    /// Adds the figure to `parent`, facing left if `flip` is set. Returns nullptr if the general or
    /// monster does not exist. Heavy hits shake `parent`, whose position has to be 0,0.
    static UIAminationObj* Create(GeneralId general, bool flip, engine::Node& parent);
    static UIAminationObj* Create_Monst(MonsterId monster, bool flip, engine::Node& parent);

    // The target needs the same parent, and may be the attacker himself. After the attack, the attacker
    // returns to his standing movement.
    void playAttack(engine::Figure& target) { attack(0, Ani_attack, target); }
    void playSkill(engine::Figure& target) { attack(1, Ani_skill, target); }
    void playManualSkill(engine::Figure& target) { attack(2, Ani_manual_skill, target); }

    /// Plays a movement. When it ends, `then` is called once, and the figure returns to its standing
    /// movement, or fades out after the death movement. If an attack interrupts the movement, `then` is
    /// called after the attack. A new call of playAnimation() replaces a `then` that is still pending.
    void playAnimation(Ani_Def_Key movement, std::function<void()> then = {});

private:
    struct Shown {
        std::int64_t m_skillid_res = 0;
        bool selfSide = false;
    };
    struct Columns;
    static UIAminationObj* make(TableRow row, const Columns& columns, bool flip, engine::Node& parent);
    UIAminationObj(std::int64_t resource, bool flip);

    static EffectTarget bodyOf(engine::Figure& figure);
    void attack(std::size_t skill, Ani_Def_Key movement, engine::Figure& target);
    void frameEvent(const std::string& event, const std::string& bone);
    void completed(const std::string& movement);
    void showSkill(engine::Vec muzzle);
    void shoot(const SkillRow& skill, EffectTarget target, engine::Vec muzzle);

    std::int64_t m_TempResid;
    bool m_bflip;
    float m_height = 0;
    std::array<Shown, 3> m_SkillData;
    std::optional<std::size_t> m_iSkill;
    engine::Handle<engine::Figure> m_target;
    std::function<void()> m_AnimationCallBack;
};

} // namespace fight
