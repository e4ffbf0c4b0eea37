// Announcements of what the lord and others have achieved, and of new missions.
#pragma once

#include <string>

#include "server/player.h"

/// The column `type` of `announcementquote`.
enum class Feat { Point = 1, Item = 2 };
/// Announces that somebody has won at a point of the campaign or received an item, if `announcementquote`
/// lists this point or item.
void announce(Player& player, const std::string& who, Feat feat, Count which);
