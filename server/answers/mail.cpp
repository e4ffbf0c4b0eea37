// The lord's mailbox. A mail with a reward goes when the reward is drawn.
#include "game/Network/packet/mail.h"

#include "game/serverDB/DataTable.h"
#include "server/answers/all.h"
#include "server/answers/mail.h"
#include "server/world/goods.h"

namespace {

struct Letter {
    MailRecord head;
    std::string content;
    RewardId reward;
};

struct Mailbox {
    static constexpr auto name = "mail";
    Count sent = 0; ///< gives every mail its number
    std::vector<Letter> letters;
};

} // namespace

template <>
inline constexpr auto wire<Letter> = std::tuple{&Letter::head, &Letter::content, &Letter::reward};
template <>
inline constexpr auto wire<Mailbox> = std::tuple{&Mailbox::sent, &Mailbox::letters};

namespace {

void deliver(Player& player, GeneralId sender, std::string title, std::string content, RewardId reward = {}) {
    auto& box = player.kept<Mailbox>();
    std::string name(table("general").getDataById(sender).text("Name"));
    // The portrait of a general has his own number.
    MailRecord head{MailId(++box.sent), reward ? 2 : 1,     1,     ImageId(sender.value),
                    bool(reward),       player.clock.now(), title, name};
    box.letters.push_back({head, std::move(content), reward});
}

Mailbox& mailboxOf(Player& player) {
    auto& box = player.kept<Mailbox>();
    if (box.sent) return box;
    deliver(player, GeneralId(6049), "初入乱世",
            "主公：|n|1|天下大乱，群雄并起。城中诸事，妾身自会一一为您说明。|n|1|"
            "闲暇时不妨去酒馆走走，说不定能遇上愿意追随您的豪杰。");
    deliver(player, GeneralId(6002), "见面之礼", "些许薄礼，聊助主公招兵买马。|n|1|愿主公早成大业！",
            table("mailreward").getDataById(2).id<RewardId>("RewardID"));
    return box;
}

Letter* find(Player& player, MailId id) {
    auto& letters = mailboxOf(player).letters;
    auto found = std::ranges::find_if(letters, [&](const Letter& one) { return one.head.ID == id; });
    return found == letters.end() ? nullptr : &*found;
}

} // namespace

void post(Player& player, GeneralId sender, std::string title, std::string content, RewardId reward) {
    mailboxOf(player); // the greetings come first
    deliver(player, sender, std::move(title), std::move(content), reward);
    player.push(MS_C_MAIL_NEW);
}

void answerMail(Answers& answers) {
    answers.on(Packet_GetMailList, [](Player& player) {
        std::vector<MailRecord> heads;
        for (const Letter& letter : mailboxOf(player).letters) heads.push_back(letter.head);
        return reply(heads);
    });

    answers.on(Packet_GetMailInfo, [](Player& player, MailId id) {
        Letter* letter = find(player, id);
        if (!letter) return refuse(0);
        letter->head.Status = 2;
        Gains gains = reward(letter->reward);
        const MailRecord& head = letter->head;
        return replyFields(MailDetailRecord{id, head.Type, head.Time, head.Title, head.SenderName,
                                            letter->content, head.hasReward, gains.coins, gains.items});
    });

    answers.on(Packet_GetMailReward, [](Player& player, MailId id) {
        Letter* letter = find(player, id);
        if (!letter || !letter->reward) return refuse(601);
        give(player, reward(letter->reward));
        std::erase_if(mailboxOf(player).letters, [&](const Letter& one) { return one.head.ID == id; });
        return reply(id);
    });
}
