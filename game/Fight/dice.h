// All random numbers that can change the outcome of a battle. Rolls sent by a server are used first. In
// battles between lords, new ones are recorded, so that a server can send them and the client's replay ends
// the same way.
#pragma once

#include <cstdint>
#include <random>
#include <vector>

#include "game/Fight/record.h"

namespace fight {

class BattleDice {
public:
    BattleDice(const BattleData& record, std::uint32_t seed);

    /// A roll from 1 to 100, for one target of this attacker.
    int roll(FightPos attacker);
    /// A random index below `among`. Unlike rolls, picks are not sent by servers. In a battle between lords,
    /// client and server both seed them with the battle's id, and so get the same ones.
    std::size_t pick(std::size_t among) { return picks() % among; }

    /// In a battle between lords, the rolls so far, in the form in which a server sends them.
    std::vector<std::vector<int>> used() const;

private:
    std::vector<std::vector<int>> rolls;
    std::vector<std::size_t> m_PKData_Times; ///< the number of rolls used from each list
    std::mt19937 throws, picks;
};

} // namespace fight
