// The battlefield of a siege: two fighters, the soldiers who wait behind them, and the texts. It only draws.
// Its subclasses, the watched battle and the tutorial's duel, decide what to draw.
#pragma once

#include <vector>

#include "engine/scroll.h"
#include "game/Common/screen.h"
#include "game/Fight/UiFightManage.h"
#include "game/Main/CountryWar/AtkCity/AtkCitySceneLogic.h"

namespace war {

class SiegeField : public Screen {
protected:
    /// The scenery shows the defender's flags.
    SiegeField(CityId city, COUNTRY_TYPE defender);

    void UpdateTeamNum(const WatchedTeams& teams);
    void showTime(Count seconds);

    /// Shows the fighter of a side, with his name and life. If the general is the same as before, his figure
    /// stays.
    void placeFighter(WarSide side, const WatchFighter& fighter, float blood);
    /// Hides the fighter and plays the arrival effect, which shows him again. Then calls `seen`.
    void playArrival(WarSide side, std::string_view movement, std::function<void()> seen);
    void removeFighter(WarSide side);
    void showBlood(WarSide side, float percent);
    void takeHit(WarSide side, const Hit& hit);
    void attack(WarSide side, Hit::Move move);
    /// The fighter dies and is removed, while the other one cheers. Then calls `dead`.
    void playDeath(WarSide side, std::function<void()> dead);

    void showTroops(WarSide side, const TroopGrid& grid);
    void moveUp(WarSide side, int row);

private:
    struct Army {
        GeneralId general;
        COUNTRY_TYPE country{};                      ///< the fighter's country: new soldiers wear its colour
        engine::Handle<fight::UIAminationObj> actor; ///< null if he has fallen or is not in the tables
        engine::Handle<Node> info;
        std::array<std::vector<engine::Figure*>, TroopGrid::rows> soldiers; ///< the front soldier first
    };

    void fitScreen();
    void showFighter(WarSide side, bool shown);

    engine::ScrollView& view;
    /// The parent of everything on the battlefield, in design coordinates. Shaking the battlefield resets the
    /// position of this node to 0. So the scale and position that fit the battlefield to the screen are set
    /// on this node's parent instead.
    Node& ground;
    BySide<Army> armies;
};

} // namespace war
