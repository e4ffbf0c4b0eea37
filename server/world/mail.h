// Mails that other features send to the lord.
#pragma once

#include <string>

#include "server/player.h"

/// Sends the lord a mail. The content is markup. `time`: when it was written; 0: now.
void sendMail(Player& player, GeneralId sender, std::string title, std::string content, RewardId reward = {},
              Count time = 0);
/// Fills the mailbox with mails of the last ten days: some have rewards, and some are already read.
void postBacklog(Player& player);
