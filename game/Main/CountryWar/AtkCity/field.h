// The field before a besieged town: two fighters, the soldiers who wait behind them, and what is written over
// it. It only draws. The watch of a battle and the tutorial's duel are made of it, and tell it what.
#pragma once

#include <vector>

#include "engine/scroll.h"
#include "game/Common/screen.h"
#include "game/Fight/UiFightManage.h"
#include "game/Main/CountryWar/AtkCity/AtkCitySceneLogic.h"

namespace war {

class SiegeField : public Screen {
protected:
    /// The wall flies the defender's flags.
    SiegeField(CityId city, COUNTRY_TYPE defender);

    void UpdateTeamNum(const WatchedTeams& teams);
    void showTime(Count seconds);

    /// A fighter who stands there already stays.
    void bring(WarSide side, const WatchFighter& fighter, float blood);
    /// Hides one who was just brought, until the effect shows him.
    void arrive(WarSide side, std::string_view movement, std::function<void()> seen);
    void dismiss(WarSide side);
    void showBlood(WarSide side, float percent);
    void takeHit(WarSide side, const Hit& hit);
    void attack(WarSide side, Hit::Move move);
    /// The other one cheers.
    void fall(WarSide side, std::function<void()> dead);

    void showTroops(WarSide side, const TroopGrid& grid);
    void moveUp(WarSide side, int row);

private:
    struct Army {
        GeneralId general;
        COUNTRY_TYPE country{};                      ///< the fighter's: soldiers who join wear its colour
        engine::Handle<fight::UIAminationObj> actor; ///< none for a general whom the tables do not have
        engine::Handle<Node> info;
        std::array<std::vector<engine::Figure*>, TroopGrid::rows> soldiers; ///< the foremost first
    };

    void fitScreen();
    void showFighter(WarSide side, bool shown);

    engine::ScrollView& view;
    Node& ground; ///< in design coordinates; its parent fits it to the screen, so that it can shake
    BySide<Army> armies;
};

} // namespace war
