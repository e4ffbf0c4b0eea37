// The lord's four teams in the field: where they stand and walk, the orders that move them, and which of them
// may take part in what. It needs no window and goes on under any scene; the map and its HUD listen.
//
// What a team is (name, level, life, state) stands in `server_CountryWarTeamMesDB` and nowhere else.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/scheduler.h"
#include "game/Base/life.h"
#include "game/Base/prompts.h"
#include "game/Main/CountryWar/walk.h"

namespace war {

/// The blood war or hold that is running.
struct HighOrder {
    CityId city;
    PlayerState kind = E_PlayerState_BloodWar; ///< or E_PlayerState_Defense
    std::vector<TeamId> teams;
};

class Teams {
public:
    /// Places the teams that the servers have told of, and takes up their walks.
    Teams(engine::Scheduler& scheduler, Prompts& prompts);
    Teams(const Teams&) = delete;

    /// Those that there are, in the order of their numbers; so are all lists here.
    std::vector<TeamId> all() const;
    bool has(TeamId team) const { return exists(team) && teams[team.value]; }
    /// An empty one when the lord has no such team.
    const TeamRecord& record(TeamId team) const;
    PlayerState GetState(TeamId team) const { return record(team).TeamState; }
    /// Where it stands, or the city that it has passed last.
    CityId GetCurNode(TeamId team) const;
    engine::Vec GetCurPt(TeamId team) const;
    /// nullptr while it stands.
    const Walk* walkOf(TeamId team) const;

    /// Those that can be sent somewhere: free or under way, and under contract.
    std::vector<TeamId> GetCurStateRole() const;
    /// Those of them that are not at a city yet.
    std::vector<TeamId> GetWJByCity(CityId city) const;
    /// Those that fight at a city.
    std::vector<TeamId> GetCurWJCityTag(CityId city) const;

    /// Asks the server to let a team go to a city; it takes no step before that agrees. False when it cannot
    /// go: the player is told why, unless its contract has ended.
    bool PlayerMove(TeamId team, CityId target, PlayerState purpose = E_PlayerState_Move);
    /// Whether a team could follow a high order on a city; if there is no way, the player is told.
    bool JudgeBloodWarByTeam(TeamId team, CityId city) const;
    /// For what the client knows before the server says it, such as the beginning of a duel.
    void SetPlayerState(TeamId team, PlayerState state);
    /// The team has been sent against the defenders of a region in the fog.
    void SetAttackMistyIndex(TeamId team, FogId region);

    const std::optional<HighOrder>& highOrder() const { return order; }
    /// Called when the player has stopped the high order; Teams itself listens for its end by time.
    void StopActType();

    /// The game was in the background for so many seconds: who was walking catches up.
    void CountryWarEnterForeground(double seconds);

    /// A team came or went, or anything about it changed but its place on the road.
    engine::Signal<TeamId> changed;
    /// It has begun a walk, or has been stopped: the way that was marked out before it does not hold any
    /// more.
    engine::Signal<TeamId> turned;
    engine::Signal<> orderChanged;

private:
    /// A move that the server was asked for.
    struct Move {
        CityId from;
        Way way;
        PlayerState purpose{};
    };
    struct Team {
        CityId CurNode;
        std::optional<Walk> walk;
        std::optional<Move> next; ///< allowed while it walked: begins at the next city
        Life life;                ///< of its requests
    };

    void InitTeamInfo();
    void UpdateTeamerInfo(TeamId team);
    void DelTeamerInfo(TeamId team);
    void CountryWarStopMove(TeamId team, CityId city);
    void CountryWarCityBloodWar(TeamId team, CityId city);
    void join(TeamId team, CityId city);

    bool underContract(TeamId team) const;
    bool inBloodWar(TeamId team) const;
    CityId startOf(TeamId team) const;
    void allowed(TeamId team, Move move);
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
