// The lord's mailbox. Claiming the reward of a mail deletes the mail.
#include "game/Network/packet/mail.h"

#include "game/Base/times.h"
#include "game/Network/PacketCmd.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/world/goods.h"
#include "server/world/mail.h"

namespace {

struct Letter {
    MailRecord head;
    std::string content;
    RewardId reward;
};

struct Mailbox {
    static constexpr auto name = "mail";
    Count sent = 0; ///< number of mails sent so far, and so the id of the last one
    std::vector<Letter> letters;
};

} // namespace

template <>
inline constexpr auto wire<Letter> = fields<&Letter::head, &Letter::content, &Letter::reward>;
template <>
inline constexpr auto wire<Mailbox> = fields<&Mailbox::sent, &Mailbox::letters>;

namespace {

void deliver(Player& player, GeneralId sender, std::string title, std::string content, RewardId reward = {}) {
    auto& box = player.stored<Mailbox>();
    std::string name(table("general").getDataById(sender).text("Name"));
    // A general's portrait has the general's id, except for the lord's own figures.
    MailRecord head{MailId(++box.sent), reward ? 2 : 1,     1,     ImageId(sender.value),
                    bool(reward),       player.clock.now(), title, name};
    box.letters.push_back({head, std::move(content), reward});
}

Mailbox& mailboxOf(Player& player) {
    auto& box = player.stored<Mailbox>();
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

void sendMail(Player& player, GeneralId sender, std::string title, std::string content, RewardId reward,
              Count time) {
    auto& letters = mailboxOf(player).letters; // a new mailbox starts with the greetings
    deliver(player, sender, std::move(title), std::move(content), reward);
    if (time) letters.back().head.Time = time;
    player.push(MS_C_MAIL_NEW);
}

void postBacklog(Player& player) {
    struct Old {
        Count sender;
        const char *title, *content;
        Count reward, status;
    };
    static constexpr Old backlog[] = {
        {6003, "比武捷报", "主公在比武场上连战连捷，这是昨日的赏赐，请查收。", 55, 1},
        {6004, "边关军情", "探马来报：敌军正在边境集结。|n|1|请主公早作准备。", 0, 1},
        {6005, "军团犒赏", "军团蒸蒸日上，众人都记得主公的功劳。", 100, 2},
        {6002, "出征之前", "兵马未动，粮草先行。|n|1|出征之前，还请主公查看各位将军的装备。", 0, 2},
        {6006, "通天塔见闻", "塔中每五层便有一处宝库，主公不妨再往上走走。", 0, 1},
        {6007, "缴获的军资", "前日一战缴获颇丰，已清点完毕，呈与主公。", 3, 1},
        {6049, "城中近况", "城中百姓安居乐业，都在称颂主公的仁德。", 0, 2},
        {6008, "酒馆来了新客", "听说酒馆里来了几位不凡的人物，主公可愿一见？", 0, 2},
        {6009, "操练之赏", "将士们操练勤勉，特备丹药少许，请主公分赏。", 8, 1},
        {6001, "桃园旧事", "又是一年桃花开。|n|1|当日之誓，末将一刻不敢忘。", 0, 2},
    };
    auto& letters = mailboxOf(player).letters;
    Count time = player.clock.now();
    for (const Old& old : backlog) {
        deliver(player, GeneralId(old.sender), old.title, old.content, RewardId(old.reward));
        letters.back().head.Status = int(old.status);
        letters.back().head.Time = time -= aDay;
    }
}

static const Feature mailAnswers([](Answers& answers) {
    answers.on(Packet_GetMailList, [](Player& player) {
        std::vector<MailRecord> heads;
        for (const Letter& letter : mailboxOf(player).letters) heads.push_back(letter.head);
        return reply(heads);
    });

    answers.on(Packet_GetMailInfo, [](Player& player, MailId id) {
        Letter* letter = find(player, id);
        if (!letter) return refuse();
        letter->head.Status = 2;
        Gains gains = reward(letter->reward);
        const MailRecord& head = letter->head;
        return replyFields(MailDetailRecord{id, head.Type, head.Time, head.Title, head.SenderName,
                                            letter->content, head.hasReward, gains.coins, gains.items});
    });

    answers.on(Packet_GetMailReward, [](Player& player, MailId id) {
        Letter* letter = find(player, id);
        if (!letter || !letter->reward) return refuse(NothingToClaim);
        give(player, reward(letter->reward));
        std::erase_if(mailboxOf(player).letters, [&](const Letter& one) { return one.head.ID == id; });
        return reply(id);
    });
});
