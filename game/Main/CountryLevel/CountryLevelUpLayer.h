// The lord's country beside its two enemies: level, experience, power and the armies that defend it. Its one
// deed is to raise the level.
#pragma once

#include <vector>

#include "game/Common/screen.h"
#include "game/Main/CountryLevel/doors.h"

namespace country {

class CountryLevelUpLayer : public Screen {
public:
    /// When `server_countryLevelUpDB` is filled. The powers are those of Wei, Shu and Wu.
    CountryLevelUpLayer(CountryTab tab, std::vector<Count> powers);

private:
    void showCountry();
    void showEmblem();
    void levelUp();

    const std::vector<Count> powers;
};

} // namespace country
