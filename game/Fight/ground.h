// The visible field: three planes of landscape that scroll from wave to wave, the battle on the middle one,
// and what is drawn on its fighters: life bars, numbers and the ring under the target.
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
    /// `sceneFile` is the path of the landscape's layout. If the file is missing, the background stays empty.
    explicit Ground(std::string_view sceneFile);

    /// Adds a battle and shows what happens in it. Call this before the battle places its fighters.
    Battle& addBattle(std::unique_ptr<Battle> battle);
    /// Adds a node to the plane of the fighters. For battles that are not a `Battle`, such as the card
    /// battle.
    template <class Field>
    Field& addNode(std::unique_ptr<Field> field) {
        return middle.add(std::move(field), Layer_Root_Z, -1);
    }
    /// Scrolls to the next wave.
    void PlaySceneEnter();
    /// The landscape's layout. Nodes added to it are drawn over the planes and do not scroll.
    engine::Node& root() const { return scenery; }

private:
    static constexpr int Layer_Root_Z = 1000; ///< z of the battle within the middle plane

    engine::Node& plane(int tag);
    void darken(bool dark);
    void SetAnimationSelectVisible(FightPos target);
    void showHit(Combatant& one, double value, bool cast);
    void showEngine(Combatant& one, Count amount);

    engine::Node& scenery;
    engine::Node &back, &middle, &front;
    engine::Node& numbers;     ///< rising numbers; paused and darkened during a cast
    engine::Node& castNumbers; ///< those for hits by a fighter's cast: they keep rising and stay bright
    Battle* battle = nullptr;
    engine::Handle<engine::Node> ring;
    Life life;
};

} // namespace fight
