// The mailbox's messages. A new mail brings only the news; the list is then asked for again.
#include "game/Network/packet/mail.h"

#include "game/Network/packet/all.h"
#include "game/Network/request.h"
#include "game/serverDB/mail.h"

Request<Gives<ReplyId>> Packet_GetMailList{TYPE_C_MS, C_MS_MAIL_GET_FULL, MS_C_MAIL_GET_FULL, {}, [](Body& body) {
    auto mails = body.next<Mails>();
    if (body.spoiled) return;
    for (MailRecord& mail : mails)
        if (mail.hasReward == 1) mail.Status = 1;
    server_mailDB.fill(std::move(mails), {body.asked});
}};

static Push Packet_GetNewMail{MS_C_MAIL_NEW, [](Body&) { Packet_GetMailList.send({}); }};

MessageList mailMessages() { return {&Packet_GetMailList, &Packet_GetNewMail}; }
