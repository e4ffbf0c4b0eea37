// The map of the country war: the land with its cities, the fog, the lord's teams and the radar. It is built
// on the first visit and kept (host.h). It draws its `state`, and turns taps into orders.
//
// The parts that operations.h declares are its children: the HUD, the watched battle, the ring around a city
// and the chooser of teams. They call the public functions below.
#pragma once

#include "engine/scroll.h"
#include "game/Common/screen.h"
#include "game/Main/CountryWar/state.h"

namespace war {

class CountryWarRaderLayer;
class Terrain;

class CountryWarScene : public Screen {
public:
    /// The servers must have sent cities and teams. Shows `city` first, or the lord's own team if `city` is
    /// 0.
    explicit CountryWarScene(CityId city);

    State state;

    // What the screen shows.

    /// The visible part of the map.
    engine::Rect window() const;
    /// Scrolls to the position of a team.
    void MoveToPt(engine::Vec point);
    /// Scrolls to a city, despite its name.
    void MoveToHeroPt(CityId city);
    void Radar();
    engine::Signal<bool> radarShown;
    /// Shows or hides the land and the HUD. They are hidden during a watched battle, which is a child with
    /// the tag `layerAtkWar_Tag`.
    void guanzhan(bool shown);

    // Orders. Each closes the ring around the tapped city.

    /// Sends a team to a city.
    void PlayerMove(TeamId team, CityId city);
    /// Sends all teams to a city.
    void zhaoji(CityId city);
    /// Opens the dialog for the high order that is possible at a city: a blood war, or holding it.
    void xuezhan(CityId city);
    engine::Signal<CityId> highOrderWanted;
    /// Let the player choose the target of a charge or a retreat for teams that fight for a city. Both
    /// functions show the map again if a watched battle has hidden it.
    void tujin(CityId city) { choose(city, E_CityEventState_Dart); }
    void chetui(CityId city) { choose(city, E_CityEventState_Retreat); }
    /// The teams that charge or retreat when the player taps a target.
    std::vector<TeamId>& GetChooseWJ() { return choice.teams; }
    /// Cancels the choice of a target, so that a tap on a city opens its ring again.
    void RemoveAtkChooseLayer();
    void closeRing();
    /// Opens the battle that a team fights in the fog.
    void WatchMistyWar(TeamId team);

    // Exits from the map. If the lord has no legion, toLegion() only shows a message.

    void MainCity();
    void toLegion();

private:
    /// Tags of the nodes on and over the land, from back to front. `TeamFigure` is the tag of team 0; the
    /// other teams have the next ones.
    enum Part { Land = 1299, TeamFigure = 2000, Ring = 2100, Chooser };
    /// A charge or a retreat for which the player has to tap a target.
    struct Choice {
        CityEventState mode = E_CityEventState_Normal;
        CityId from;
        std::vector<CityId> targets;
        std::vector<TeamId> teams;
    };

    void Init();
    void InitExits();
    void InitMisty();
    void fitScreen(engine::Vec middle);
    void scrollTo(engine::Rect window, double seconds);
    void scrolled();
    void showRadar(bool shown);

    void tapped(CityId city);
    void openRing(CityId city);
    void choose(CityId city, CityEventState mode);
    void chosen(CityId target);

    engine::ScrollView& view;
    Terrain& terrain;
    CountryWarRaderLayer& radar;
    engine::Node* hud = nullptr;
    engine::Node* overLand = nullptr; ///< moves with the land, in front of the HUD's portraits and buttons
    engine::Handle<engine::Node> hiddenPlate; ///< the tapped city's name plate, hidden while the ring is open
    Choice choice;
};

} // namespace war
