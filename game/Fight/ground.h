// Where a battle is seen: three planes of landscape that scroll from wave to wave, the battle on the middle
// one, and what is drawn on and over its fighters: life bars, numbers, the ring under the target.
#pragma once

#include <memory>
#include <string_view>

#include "engine/node.h"
#include "game/Base/life.h"
#include "game/Fight/definitions.h"

namespace fight {

class Battle;
class Combatant;

class Ground : public engine::Node {
public:
    /// By the path of its layout. Where that is missing, the battle is fought on nothing.
    explicit Ground(std::string_view sceneFile);

    /// Takes a battle before its fighters are placed, and shows it from then on.
    Battle& carry(std::unique_ptr<Battle> battle);
    /// Only puts a node where the fighters stand, for a battle of another kind.
    template <class Field>
    Field& bear(std::unique_ptr<Field> field) {
        return middle.add(std::move(field), Layer_Root_Z, -1);
    }
    /// Scrolls on by one stretch.
    void PlaySceneEnter();
    /// The layout. What is added to it lies over the planes, and does not scroll.
    engine::Node& root() const { return scenery; }

private:
    static constexpr int Layer_Root_Z = 1000; ///< within the middle plane

    engine::Node& plane(int tag);
    void darken(bool dark);
    void SetAnimationSelectVisible(FightPos target);
    void showHit(Combatant& one, double value, bool cast);
    void showEngine(Combatant& one, Count amount);

    engine::Node& scenery;
    engine::Node &back, &middle, &front;
    engine::Node& numbers;     ///< of ordinary blows; halted and dark while somebody casts
    engine::Node& castNumbers; ///< of the cast itself
    Battle* battle = nullptr;
    engine::Handle<engine::Node> ring;
    Life life;
};

} // namespace fight
