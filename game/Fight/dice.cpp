// The dice use modulo instead of the standard distributions, whose results differ between standard libraries.
#include "game/Fight/dice.h"

namespace fight {

namespace {
constexpr std::size_t fighterLists = 2 * MaxTeamPlayCount, allLists = fighterLists + 2;
}

BattleDice::BattleDice(const BattleData& record, std::uint32_t seed)
    : throws(seed), picks(record.IsPKScene() ? std::uint32_t(record.m_Battle_ID) : ~seed) {
    if (!record.IsPKScene()) return;
    rolls = record.m_PKData.rolls;
    rolls.resize(allLists);
    m_PKData_Times.resize(allLists);
}

int BattleDice::roll(FightPos attacker) {
    auto thrown = [&] { return int(throws() % 100) + 1; };
    auto key =
        IsHufa(attacker) ? fighterLists + std::size_t(sideOf(attacker)) : std::size_t(attacker.value - 1);
    if (key >= rolls.size()) return thrown();
    auto& list = rolls[key];
    std::size_t next = m_PKData_Times[key]++;
    if (next == list.size()) list.push_back(-1);
    if (list[next] < 0) list[next] = thrown();
    return list[next];
}

std::vector<std::vector<int>> BattleDice::used() const {
    auto lists = rolls;
    for (std::size_t key = 0; key < lists.size(); ++key) lists[key].resize(m_PKData_Times[key]);
    return lists;
}

} // namespace fight
