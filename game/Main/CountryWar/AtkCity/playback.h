// Plays the rounds of a watched battle, one after the other, as they are queued. The server has decided them;
// the playback spreads their events over time and signals what to draw. It works without UI.
//
//     Fighting → Falling → Waiting → Arriving → Fighting …   until the battle is Over
#pragma once

#include <optional>

#include "engine/signal.h"
#include "game/Main/CountryWar/AtkCity/AtkCitySceneLogic.h"

namespace war {

class Playback {
public:
    enum class Phase { Fighting, Falling, Waiting, Arriving, Over };

    /// The first round of `watch` is the one being shown. It is removed when its loser has died.
    explicit Playback(CityWatch& watch) : watch(watch) {}

    /// Advances to `moment`, in seconds. Any clock will do, if it is the same one each time. The first call
    /// starts the playback.
    void advance(double moment);
    /// Call this before advance() after a time in which nothing was shown. Only the latest round is played,
    /// without the hits that are already over.
    void resume(double moment);

    /// Called by the screen when the loser has died, and when the next fighter has arrived.
    void died();
    void arrived();

    /// Call these when the server has pushed the number of teams that are left, or the result of the battle.
    void UpdateTeamNum(WatchedTeams left) { teams = std::move(left); }
    void resultArrived();

    Phase phase() const { return currentPhase; }
    const CityWatchRecord& round() const { return shown; }
    /// Seconds left in the round, for the clock. The round ends one second after this reaches 0.
    Count countdown() const;
    float blood(WarSide side) const;
    const TroopGrid& troops(WarSide side) const { return grids[side]; }

    /// Both fighters appear at once, without the arrival effect. The troops may have changed.
    engine::Signal<> placed;
    /// The front soldier of a row has left it, and those behind him move up.
    engine::Signal<WarSide, int /*row*/> marched;
    /// The next fighter of this side arrives, with this animation of the arrival effect. The troops may have
    /// changed.
    engine::Signal<WarSide, std::string_view> arriving;
    engine::Signal<WarSide, const Hit&> struck;
    engine::Signal<Count> counted;
    /// The round has ended, and this side's fighter falls.
    engine::Signal<WarSide> fell;
    engine::Signal<> over;

private:
    void place();
    void takeRound();
    void ShowTime();
    void strike();
    void count();
    void endRound();
    void nextRound();
    void checkWinner();
    bool beaten() const { return fallen && teams && !CheckBAtk(*teams, *fallen); }
    Count hitsDue() const;

    CityWatch& watch;
    std::optional<WatchedTeams> teams;
    bool decided = false; ///< whether the result of the battle has arrived

    Phase currentPhase = Phase::Waiting;
    CityWatchRecord shown;
    double now = 0, began = 0, ends = 0; ///< `began`, `ends`: start and end of the shown round
    /// When to check whether the battle is over. Only set from a fighter's fall until the next hit.
    std::optional<double> nextCheck;
    Count hits = 0, told = -1;
    std::optional<WarSide> fallen;
    BySide<TroopGrid> grids{};
    BySide<int> lastRows{}; ///< the row of soldiers from which each side's latest fighter came
};

} // namespace war
