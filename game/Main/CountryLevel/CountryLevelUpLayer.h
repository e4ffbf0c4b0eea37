// Shows the level, experience, power and armies of the legion's kingdom, and the levels and experience of its
// two enemies. The lord can raise the kingdom's level here.
#pragma once

#include <vector>

#include "game/Common/screen.h"
#include "game/Main/CountryLevel/doors.h"

namespace country {

class CountryLevelUpLayer : public Screen {
public:
    /// `server_countryLevelUpDB` must be filled. `powers` lists the powers of Wei, Shu and Wu, in this order.
    CountryLevelUpLayer(CountryTab tab, std::vector<Count> powers);

protected:
    void onSceneEvent(engine::SceneEvent event) override;

private:
    void refresh();
    void showCountry();
    void showEmblem();
    void levelUp();

    std::vector<Count> powers;
    bool outdated = false; ///< whether another screen or a battle has covered this one
};

} // namespace country
