// How the legion's screens picture kingdoms, legions and people.
#pragma once

#include <string>

#include "game/Common/view.h"
#include "game/serverDB/corps.h"

namespace legion {

/// The seal of a kingdom; "" for any other country.
std::string GetCountry(int country);
/// Lets a kingdom's banner wave on a place; other countries have none.
void GetAnimationByCountryID(engine::Node& place, int country);

/// The standard that stands for a legion's icon; a plain one for an icon that cannot be picked.
Icon standardOf(ImageId icon);

/// A lord's head; the player's own for a lord who has chosen none.
Icon headOf(ImageId face);
/// The colour of a rank's name on parchment.
engine::Colour colourOf(CorpsOfficial position);

} // namespace legion
