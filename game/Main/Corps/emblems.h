// Pictures and colours for kingdoms, legions, lords and ranks.
#pragma once

#include <string>

#include "game/Common/view.h"
#include "game/serverDB/corps.h"

namespace legion {

/// The picture of a kingdom's seal; "" for any other country.
std::string GetCountry(int country);
/// Adds a kingdom's waving banner to a node. Other countries have none.
void GetAnimationByCountryID(engine::Node& place, int country);

/// The banner ("standard") with a legion's icon; a plain banner if the icon is not in `legioicon`.
Icon bannerOf(ImageId icon);

/// The portrait of any lord. If he has not chosen one, he is shown with the portrait of the lord who plays on
/// this client.
Icon headOf(ImageId face);
/// The colour in which a rank's name is written on parchment.
engine::Colour colourOf(CorpsOfficial position);

} // namespace legion
