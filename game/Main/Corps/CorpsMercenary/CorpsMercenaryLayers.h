// The mercenary camp: the teams that serve the lord, and below them those that would like to.
#pragma once

#include "game/Common/screen.h"

namespace legion {

/// It shows those who are hired as the cache holds them, and asks for the candidates itself.
std::unique_ptr<Screen> showMercenaryLayer();

} // namespace legion
