// Sample data of a siege, from before the server sent real data. No message fills it.
#pragma once

#include <iterator>
#include <utility>

#include "engine/clock.h"
#include "game/Base/ids.h"

namespace retired {

class server_atkcityDB {
public:
    using Duel = std::pair<GeneralId, GeneralId>;

    void GetAtkCityTestData(engine::Dice& dice) {
        constexpr int fewestTeams = 3, mostTeams = 15;
        constexpr Duel duels[] = {{GeneralId(6003), GeneralId(6006)},
                                  {GeneralId(6046), GeneralId(6013)},
                                  {GeneralId(6038), GeneralId(6003)}};
        mine = dice.roll(fewestTeams, mostTeams);
        others = dice.roll(fewestTeams, mostTeams);
        duel = duels[dice.roll(0, std::ssize(duels) - 1)];
    }

    Duel GetCurAtkData() const { return duel; }
    Count GetMyTeamNum() const { return mine; }
    Count GetOtherTeamNum() const { return others; }

private:
    Count mine = 0, others = 0;
    Duel duel;
};

} // namespace retired
