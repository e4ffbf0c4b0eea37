// Battles that nobody watches. They are the same battles, on the same figures, on a stage of their own that
// is never drawn: the server decides with them, and tests play whole campaigns.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "game/Fight/Battle.h"

namespace engine {
class Stage;
}

namespace fight {

struct Outcome {
    BattleData record; ///< as the battle left it
    BattleLog log;
    std::vector<std::vector<int>> rolls; ///< of a battle between lords
    double seconds = 0;
    bool timedOut = false; ///< a wave's countdown ended it

    bool won() const { return record.m_FightResult == FightResult::Won; }
};

class Offstage {
public:
    Offstage();
    ~Offstage();

    /// Fights a battle to its end, everybody casting as soon as he can. `watch` gets it before it begins.
    Outcome fight(BattleData record, std::uint32_t seed, const std::function<void(Battle&)>& watch = {});

private:
    std::unique_ptr<engine::Stage> stage;
};

} // namespace fight
