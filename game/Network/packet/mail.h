// The mailbox: listing and opening mails, claiming their rewards.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/mail.h"

extern Request<Returns<ReplyId>> Packet_GetMailList;
/// Opens a mail: `server_mailInfoDB` then holds it.
extern Request<Returns<>, MailId> Packet_GetMailInfo;
/// Claims the reward of a mail; the server then deletes the mail.
extern Request<Returns<>, MailId> Packet_GetMailReward;
