// Plays the rounds of a watched battle, one after the other, as they come into their queue. It decides
// nothing and needs no window: it spreads what the server has said over time, and tells who draws it.
//
//     Fighting → Falling → Waiting → Arriving → Fighting …   until the winner finds that it is Over
#pragma once

#include <optional>

#include "engine/signal.h"
#include "game/Main/CountryWar/AtkCity/AtkCitySceneLogic.h"

namespace war {

class Playback {
public:
    enum class Phase { Fighting, Falling, Waiting, Arriving, Over };

    /// The front round is the one that is shown; it is taken out when its loser has gone.
    explicit Playback(CityWatch& watch) : watch(watch) {}

    /// Goes on to a moment, in seconds of any clock. The first call begins.
    void advance(double moment);
    /// The same after a time in which nobody has looked: hits that are past are not shown, and all rounds
    /// that a later one has overtaken are dropped.
    void resume(double moment);

    /// Called by the screen when the loser has died, and when the next fighter has arrived.
    void died();
    void arrived();

    /// What the server says beside the rounds.
    void UpdateTeamNum(WatchedTeams left) { teams = std::move(left); }
    void resultArrived();

    Phase phase() const { return doing; }
    const CityWatchRecord& round() const { return shown; }
    /// Seconds. The round ends one after it has reached 0.
    Count countdown() const;
    float blood(WarSide side) const;
    const TroopGrid& troops(WarSide side) const { return grids[side]; }

    /// Two stand there at once; the troops may have changed.
    engine::Signal<> placed;
    /// The front soldier of a row has left it, and those behind him move up.
    engine::Signal<WarSide, int /*row*/> marched;
    /// One fighter of the next pair arrives, in this movement of the arrival effect; the troops may have
    /// changed.
    engine::Signal<WarSide, std::string_view> arriving;
    engine::Signal<WarSide, const Hit&> struck;
    engine::Signal<Count> counted;
    /// The round has ended with the fall of this side's fighter.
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
    bool decided = false; ///< the result has come

    Phase doing = Phase::Waiting;
    CityWatchRecord shown;
    double now = 0, came = 0, ends = 0; ///< when the pair came, and when its round ends
    std::optional<double> nextCheck;    ///< from a fall to the first hit of the next round
    Count hits = 0, told = -1;
    std::optional<WarSide> fallen;
    BySide<TroopGrid> grids{};
    BySide<int> nextRows{}; ///< where each side took its last fighter from
};

} // namespace war
