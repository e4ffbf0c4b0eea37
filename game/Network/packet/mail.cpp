// The messages of the mailbox. The push about a new mail does not contain the mail, so the list of mails is
// requested again.
#include "game/Network/packet/mail.h"

#include "game/Network/request.h"

Request<Returns<ReplyId>> Packet_GetMailList{
    TYPE_C_MS,
    C_MS_MAIL_GET_FULL,
    MS_C_MAIL_GET_FULL,
    {},
    [](Body& body) {
        auto mails = body.next<Mails>();
        if (body.malformed) return;
        for (MailRecord& mail : mails)
            if (mail.hasReward == 1) mail.Status = 1;
        server_mailDB.fill(std::move(mails), {body.asked});
    },
    reads};

Request<Returns<>, MailId> Packet_GetMailInfo{
    TYPE_C_MS,
    C_MS_MAIL_GET_ONE,
    MS_C_MAIL_GET_ONE,
    {},
    [](Body& body) {
        // If a mail has no reward, the values after `hasReward` may be anything and are ignored.
        constexpr std::size_t beforeHasReward = 6;
        Body ahead = body;
        ahead.skip(beforeHasReward);
        if (ahead.next<int>() != 1) body.endAfter(beforeHasReward + 1);
        fills(server_mailInfoDB)(body);
    },
    reads};

Request<Returns<>, MailId> Packet_GetMailReward{
    TYPE_C_MS, C_MS_MAIL_DRAW, MS_C_MAIL_DELETE, {{otherwise, tip(601)}}, fills(server_mailDeleteDB)};

static Push Packet_GetNewMail(MS_C_MAIL_NEW, [](Body&) { Packet_GetMailList.send({}); });
