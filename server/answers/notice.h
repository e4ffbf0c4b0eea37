// Announcements: what the lord and the others of his world achieve, and when new missions come.
#pragma once

#include <string>

#include "server/player.h"

/// What `announcementquote` knows events by.
enum class Feat { Point = 1, Item = 2 };
/// Announces that somebody has won a campaign point or come by an item, if that is worth it.
void announce(Player& player, const std::string& who, Feat feat, Count which);
