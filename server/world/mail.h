// Mails that other features send to the lord.
#pragma once

#include <string>

#include "server/player.h"

/// Sends the lord a mail. The content is markup.
void sendMail(Player& player, GeneralId sender, std::string title, std::string content, RewardId reward = {});
/// Fills the mailbox with mails of the last ten days: some have rewards, and some are already read.
void postBacklog(Player& player);
