// The map of the country war: the land with its cities, the fog, the lord's teams and the radar. It is built
// once for a lord and kept (host.h). It draws what its `state` says, and turns taps into orders.
//
// The war's operations (operations.h) hang on it: the HUD and a watched battle over it, a city's ring and the
// chooser of teams on the land. What they may ask of it stands here.
#pragma once

#include "engine/scroll.h"
#include "game/Common/screen.h"
#include "game/Main/CountryWar/state.h"

namespace war {

class CountryWarRaderLayer;
class Terrain;

class CountryWarScene : public Screen {
public:
    /// When the servers have told of cities and teams. It looks at a city, or else at the lord's own team.
    explicit CountryWarScene(CityId city);

    State state;

    // What the screen shows.

    /// The part of the map.
    engine::Rect window() const;
    /// Scrolls to a team's place, and to a city.
    void MoveToPt(engine::Vec point);
    void MoveToHeroPt(CityId city);
    void Radar();
    engine::Signal<bool> radarShown;
    /// Hides the land and the HUD for a watched battle, which hangs here under `layerAtkWar_Tag`, and shows
    /// them again.
    void guanzhan(bool shown);

    // Orders. Each closes the ring.

    /// Sends one team to a city, and all.
    void PlayerMove(TeamId team, CityId city);
    void zhaoji(CityId city);
    /// Offers the high order that applies to a city: a blood war, or holding it.
    void xuezhan(CityId city);
    engine::Signal<CityId> highOrderWanted;
    /// Lets the player choose where the teams that fight at a city charge on to, or retreat to. It shows the
    /// map if a watch had hidden it.
    void tujin(CityId city) { choose(city, E_CityEventState_Dart); }
    void chetui(CityId city) { choose(city, E_CityEventState_Retreat); }
    /// The teams that will go when a city is tapped now.
    std::vector<TeamId>& GetChooseWJ() { return choice.teams; }
    /// The next tap on a city opens its ring again.
    void RemoveAtkChooseLayer();
    void closeRing();
    /// Watches the battle that a team fights in the fog.
    void WatchMistyWar(TeamId team);

    // The ways out. Without a legion the lord is told so, and stays.

    void MainCity();
    void toLegion();

private:
    /// On the land and over it, from the back to the front; a team's figure has its number added.
    enum Part { Land = 1299, TeamFigure = 2000, Ring = 2100, Chooser };
    /// While a charge or a retreat waits for its target.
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
    void look(engine::Rect window, double seconds);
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
    engine::Node* overLand = nullptr;       ///< moves with the land, in front of the HUD's heads and buttons
    engine::Handle<engine::Node> underRing; ///< a name plate, hidden while the ring bears the name
    Choice choice;
};

} // namespace war
