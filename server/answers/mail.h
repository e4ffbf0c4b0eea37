// Mails that other features send to the lord.
#pragma once

#include <string>

#include "server/player.h"

/// The content is markup.
void post(Player& player, GeneralId sender, std::string title, std::string content, RewardId reward = {});
/// What has gathered in the box of a lord who has played for weeks: with and without rewards, read and
/// unread.
void postBacklog(Player& player);
