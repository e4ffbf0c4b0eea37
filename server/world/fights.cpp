// `ServerBattle` is what the client receives about a battle. The server fights the battle with the line-ups
// in this record, and then adds the result to it.
#include "server/world/fights.h"

#include <cmath>
#include <limits>

#include "game/Fight/FightServer.h"
#include "game/Fight/offstage.h"

static double lifeOf(const fight::BattleData& record, int side) {
    double life = 0;
    for (fight::FightPos pos : record.living(side)) life += record.GetTeamData(pos).m_curblood;
    return life;
}

Losses fightBattle(ServerBattle& battle, engine::Dice& dice) {
    auto record = fight::InitServerPKData(battle);
    if (!record) return {};
    auto seed = std::uint32_t(dice.roll(0, std::numeric_limits<std::uint32_t>::max()));
    fight::BattleOutcome outcome = fight::Offstage().fight(*record, seed);
    battle.result = int(outcome.record.m_FightResult);
    battle.rolls = std::move(outcome.rolls);

    auto lost = [&](int side) {
        double before = lifeOf(*record, side), after = lifeOf(outcome.record, side);
        return before > after ? Count(std::ceil(100 * (1 - after / before))) : 0;
    };
    return {lost(fight::ownSide), lost(1)};
}
