// Runs battles without a display. They are the same battles with the same figures, on a separate stage that
// is never drawn. The server decides battles this way, and tests play whole campaigns.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "game/Fight/Battle.h"

namespace engine {
class Stage;
}

namespace fight {

struct BattleOutcome {
    BattleData record; ///< the record as it is after the battle
    BattleLog log;
    std::vector<std::vector<int>> rolls; ///< the dice rolls, only for battles between lords
    double seconds = 0;
    bool timedOut = false; ///< whether the countdown ended the battle

    bool won() const { return record.m_FightResult == FightResult::Won; }
};

class Offstage {
public:
    Offstage();
    ~Offstage();

    /// Runs a battle to its end; all skills are cast automatically. `watch` is called with the battle before
    /// it starts.
    BattleOutcome fight(BattleData record, std::uint32_t seed,
                        const std::function<void(Battle&)>& watch = {});

private:
    std::unique_ptr<engine::Stage> stage;
};

} // namespace fight
