// All chance that can change how a battle ends. Rolls that a server sent are used before any is thrown, and
// all are kept: so a server can send what it threw, and a replay goes the same way.
#pragma once

#include <cstdint>
#include <random>
#include <vector>

#include "game/Fight/record.h"

namespace fight {

class BattleDice {
public:
    BattleDice(const BattleData& record, std::uint32_t seed);

    /// 1 to 100, for one target of this attacker.
    int roll(FightPos attacker);
    /// One of so many, from 0. Picks do not travel with the rolls: between lords they follow from the
    /// battle's number, which both ends know.
    std::size_t pick(std::size_t among) { return picks() % among; }

    /// The rolls so far of a battle between lords, as a server sends them.
    std::vector<std::vector<int>> used() const;

private:
    std::vector<std::vector<int>> rolls;
    std::vector<std::size_t> m_PKData_Times; ///< how many of each list were used
    std::mt19937 throws, picks;
};

} // namespace fight
