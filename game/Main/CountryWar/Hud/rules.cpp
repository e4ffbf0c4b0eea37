// The built-in server also uses these rules, to heal teams and to charge for high orders.
#include "game/Main/CountryWar/Hud/rules.h"

#include <algorithm>
#include <cmath>

#include "game/serverDB/DataTable.h"

namespace war {

StateWord wordOf(PlayerState state) {
    switch (state) {
        case E_PlayerState_Free: return {"空闲", StateWord::Resting};
        case E_PlayerState_Rest: return {"休息", StateWord::Resting};
        case E_PlayerState_Move: return {"移动", StateWord::UnderWay};
        case E_PlayerState_CWar: return {"国战", StateWord::UnderWay};
        case E_PlayerState_Battle: return {"上阵"};
        case E_PlayerState_Solo: return {"单挑"};
        case E_PlayerState_Fight: return {"战斗"};
        case E_PlayerState_Misty: return {"迷雾战"};
        case E_PlayerState_Cell: return {"牢狱"};
        default: return {};
    }
}

std::string markOf(TeamId team) { return team == TeamId(0) ? "主" : std::to_string(team.value); }

HeadTap meaningOfTap(PlayerState state) {
    switch (state) {
        case E_PlayerState_Solo: return HeadTap::WatchDuel;
        case E_PlayerState_Misty: return HeadTap::WatchFog;
        case E_PlayerState_Cell: return HeadTap::OfferRelease;
        default: return wordOf(state).text.empty() ? HeadTap::Nothing : HeadTap::Find;
    }
}

Count GetUnlockPrisonConsume() { return globalParameter("Prison", 6); }

ItemId GetRecoveryBloodCons() { return ItemId(globalParameter("CorpsHP", 5)); }
Count GetReconveryBloodNum() {
    return table("item").getDataById(GetRecoveryBloodCons()).number("event_para_A");
}

Count recoveryCount(Count wanted, Count held, const TeamRecord& team, Count each) {
    double missing = double(team.TeamBloodMax) - double(team.TeamBloodCur);
    double ofUse = each > 0 ? std::ceil(missing / double(each)) : 0;
    return Count(std::max(1., std::min({double(wanted), double(held), ofUse})));
}

std::string_view orderWord(PlayerState kind) { return kind == E_PlayerState_BloodWar ? "血战" : "坚守"; }

std::vector<ConsumeSlot> orderPrice(const WarTeams& all, const std::vector<TeamId>& chosen) {
    std::vector<ConsumeSlot> price;
    for (const TeamRecord& team : all) {
        if (team.TeamID <= 0 || !std::ranges::count(chosen, team.TeamIndex)) continue;
        auto costs = GetConsumeTab(table("mercenary").getDataById(team.TeamID).id<ConsumeId>("BloodCostID"));
        if (costs.empty()) continue;
        const ConsumeSlot& cost = costs.front();
        auto same = std::ranges::find_if(price, [&](const ConsumeSlot& one) {
            return one.ConsumeType == cost.ConsumeType && one.ItemId == cost.ItemId;
        });
        if (same == price.end())
            price.push_back(cost);
        else
            same->ItemNeedNum += cost.ItemNeedNum;
    }
    return price;
}

} // namespace war
