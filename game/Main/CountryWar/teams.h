// The lord's four teams in the war: their positions and walks, the orders that move them, and the rules
// for which team can take part in an order. The teams work without UI, and keep walking whatever scene is
// shown. The map and its HUD listen for changes.
//
// A team's name, level, life and state are only in `server_CountryWarTeamMesDB`.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/scheduler.h"
#include "game/Base/life.h"
#include "game/Base/prompts.h"
#include "game/Main/CountryWar/walk.h"

namespace war {

/// The high order that is running: a blood war on a city, or holding it.
struct HighOrder {
    CityId city;
    PlayerState kind = E_PlayerState_BloodWar; ///< or E_PlayerState_Defense
    std::vector<TeamId> teams;
};

class Teams {
public:
    /// Starts with the teams that the servers have sent, and continues their walks.
    Teams(engine::Scheduler& scheduler, Prompts& prompts);
    Teams(const Teams&) = delete;

    /// All teams that the lord has. Like all lists here, sorted by number.
    std::vector<TeamId> all() const;
    bool has(TeamId team) const { return exists(team) && teams[team.value]; }
    /// An empty record if the lord has no such team.
    const TeamRecord& record(TeamId team) const;
    PlayerState GetState(TeamId team) const { return record(team).TeamState; }
    /// The city where the team is, or which it has passed last.
    CityId GetCurNode(TeamId team) const;
    engine::Vec GetCurPt(TeamId team) const;
    /// nullptr if the team is not walking.
    const Walk* walkOf(TeamId team) const;

    /// The teams that are offered for new orders: free or moving, and under contract.
    std::vector<TeamId> GetCurStateRole() const;
    /// The teams that are offered for a move to a city: free or moving, under contract, and neither there nor
    /// on the road from there.
    std::vector<TeamId> GetWJByCity(CityId city) const;
    /// The teams that fight for a city, without those in a duel.
    std::vector<TeamId> GetCurWJCityTag(CityId city) const;

    /// Requests that a team goes to a city; it sets out when the server agrees. If it is about to pass that
    /// city, only a high order makes it stop there. Returns false if the team cannot go. The player is told
    /// why, except if the team's contract has ended.
    bool PlayerMove(TeamId team, CityId target, PlayerState purpose = E_PlayerState_Move);
    /// Whether a team can follow a high order on a city. If there is no route, tells the player.
    bool JudgeBloodWarByTeam(TeamId team, CityId city) const;
    /// Sets a state that the client knows before the server reports it, such as the start of a duel.
    void SetPlayerState(TeamId team, PlayerState state);
    /// Records that a team attacks a region in the fog.
    void SetAttackMistyIndex(TeamId team, FogId region);

    const std::optional<HighOrder>& highOrder() const { return order; }
    /// Whether a team takes part in a blood war. Such a team cannot be called away.
    bool inBloodWar(TeamId team) const;
    /// Call this when the player has stopped the high order. It is not needed if the server ends the order.
    void StopActType();

    /// Call this when the game returns to the foreground. Walking teams catch up on the `seconds` that they
    /// have missed.
    void CountryWarEnterForeground(double seconds);

    /// A team was added, removed or changed. Not published while a team only walks on between two cities.
    engine::Signal<TeamId> changed;
    /// A team has started a walk or was stopped, so the markers of its old route are outdated.
    engine::Signal<TeamId> routeChanged;
    engine::Signal<> orderChanged;

private:
    /// A move that was requested from the server.
    struct Move {
        CityId from;
        Way way;
        PlayerState purpose{};
    };
    struct Team {
        CityId CurNode;
        std::optional<Walk> walk;
        std::optional<Move> next; ///< allowed by the server during a walk; starts at the next city
        Life life;                ///< for the callbacks of its requests
    };

    void InitTeamInfo();
    void UpdateTeamerInfo(TeamId team);
    void DelTeamerInfo(TeamId team);
    void CountryWarStopMove(TeamId team, CityId city);
    void CountryWarCityBloodWar(TeamId team, CityId city);
    void joinOrder(TeamId team, CityId city);
    void leaveOrder(TeamId team);

    bool underContract(TeamId team) const;
    CityId nextStartOf(TeamId team) const;
    CityId destinationOf(TeamId team) const;
    void setOut(TeamId team, Move move);
    void begin(TeamId team, const Move& move);
    void arrive(TeamId team);
    void walkOn();

    engine::Scheduler& scheduler;
    Prompts& prompts;
    std::array<std::optional<Team>, warTeams> teams;
    std::optional<HighOrder> order;
    double walkedUntil;
    Life life;
};

} // namespace war
