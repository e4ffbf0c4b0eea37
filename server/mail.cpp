// The lord's mailbox.
#include "game/Network/packet/mail.h"

#include "game/serverDB/mail.h"
#include "server/all.h"

namespace {

struct Mailbox {
    static constexpr auto name = "mail";
    bool welcomed = false;
    std::vector<MailRecord> mails;
};

} // namespace

template <>
inline constexpr auto wire<Mailbox> = std::tuple{&Mailbox::welcomed, &Mailbox::mails};

void answerMail(Answers& answers) {
    answers.on(Packet_GetMailList, [](Player& player) {
        auto& box = player.kept<Mailbox>();
        if (!std::exchange(box.welcomed, true))
            box.mails.push_back({MailId(1), 1, 1, ImageId(), 0, player.clock.now(), "初入乱世", "水镜先生"});
        return reply(box.mails);
    });
}
