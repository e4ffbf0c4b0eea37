// The chat. The server sends each message back to the client as a chat line. A message to the world channel
// uses up one of the day's free messages or an item, and the lord has to wait some seconds before the next
// one. Other lords say something now and then, and answer private messages.
#include "game/Network/packet/chat.h"

#include "game/Main/Chat/ChatLogic.h"
#include "game/Network/PacketCmd.h"
#include "server/answers.h"
#include "server/world/army.h"
#include "server/world/legion.h"
#include "server/world/others.h"

namespace {

struct Spoken {
    static constexpr auto name = "chat";
    Count last = 0;      ///< when the lord last wrote to the world channel
    std::string partner; ///< the lord who still has to answer a private message
    PlayerId card;       ///< the lord whose profile was last opened; not saved
};

} // namespace

template <>
inline constexpr auto wire<Spoken> = std::tuple{&Spoken::last, &Spoken::partner};

namespace {

constexpr Count restTime = 10;   ///< seconds between the lord's messages to the world channel
constexpr Count gossipTime = 40; ///< seconds between two messages of other lords
constexpr Count talkers = 50;    ///< lords who write now and then: the first 50 of the contest

struct Gossip {
    E_CHAT_TYPE channel;
    const char* text;
};
constexpr Gossip gossip[] = {
    {E_CHAT_WORLD, "求一个军团，每日必到*01"},         {E_CHAT_GUILD, "今晚八点集合，一起攻打宛城"},
    {E_CHAT_WORLD, "酒馆十连，竟然请到了赵云*02*07"},  {E_CHAT_TEAM, "边关告急，诸位速来助阵！"},
    {E_CHAT_WORLD, "通天塔第三十层怎么过？求指点*14"}, {E_CHAT_GUILD, "神树熟了，大家记得去领*01"},
    {E_CHAT_TEAM, "守住了，多谢各位主公*15"},
};

/// The lord with this name. If several have it, the one whose profile was last opened is preferred.
OtherLord whoIs(Player& player, const std::string& name) {
    OtherLord seen = otherLord(player.stored<Spoken>().card);
    return seen.name == name ? seen : lordNamed(name);
}

/// Another member of the lord's legion; `turn` selects which one. Empty if there are no others.
OtherLord comrade(Player& player, Count turn) {
    auto members = Legion::of(player).members;
    std::erase_if(members, [&](const CorpsMemberRecord& one) { return one.userID == player.id; });
    return members.empty() ? OtherLord() : otherLord(members[turn % std::ssize(members)].userID);
}

void speak(Player& player, const OtherLord& lord, E_CHAT_TYPE channel, const std::string& text) {
    ChatRecord line{
        channel, lord.id, lord.name, lord.level / 10, lord.level, player.clock.now(), lord.head, "0", text};
    player.pushBody(MS_C_CHAT, replyFields(line).body);
}

void letOthersSpeak(Player& player) {
    if (player.main.name.empty()) return;
    if (std::string partner = std::exchange(player.stored<Spoken>().partner, ""); !partner.empty())
        return speak(player, whoIs(player, partner), E_CHAT_PRIVATE, "久仰大名，改日比武场上见*15");

    Count now = player.clock.now(), turn = now / gossipTime;
    if (now % gossipTime != gossipTime / 2) return;
    auto [channel, text] = gossip[turn % std::ssize(gossip)];
    OtherLord speaker = channel == E_CHAT_GUILD ? comrade(player, turn) : otherLord(1 + turn % talkers);
    if (speaker.id) speak(player, speaker, channel, text);
}

} // namespace

static const Feature chatAnswers([](Answers& answers) {
    answers.eachSecond(letOthersSpeak);

    answers.on(Packet_GetChatInfo,
               [](Player& player, E_CHAT_TYPE channel, std::string partner, std::string text) -> Reply {
                   if (channel < E_CHAT_WORLD || channel > E_CHAT_PRIVATE || text.empty() ||
                       text != chat::fitToSend(text))
                       return refuse(1);
                   MainDataRecord& main = player.main;
                   if (channel == E_CHAT_PRIVATE && !whoIs(player, partner).id) return refuse(2);
                   if (channel == E_CHAT_PRIVATE) player.stored<Spoken>().partner = partner;
                   if (channel == E_CHAT_GUILD && !main.nCorps) return refuse(1060);
                   if (channel == E_CHAT_WORLD) {
                       Count& last = player.stored<Spoken>().last;
                       if (Count left = player.secondsUntil(last + restTime, restTime))
                           return {{0, 1236, left}};
                       if (main.ChatNum > 0)
                           --main.ChatNum;
                       else if (!player.addItem(chat::GetConsumItem(), -1))
                           return refuse(1023);
                       last = player.clock.now();
                   }
                   return replyFields(ChatRecord{channel, player.id, main.name, main.vip, main.level,
                                                 player.clock.now(), main.nHeadID, "0", text});
               });

    answers.on(Packet_GetGamerInfo, [](Player& player, PlayerId id) {
        const MainDataRecord& main = player.main;
        if (id == player.id)
            return replyFields(GamerInfo{
                id, main.level, main.vip, main.nHeadID, main.power, main.name, main.corpsName, "0"});
        OtherLord other = otherLord(id);
        if (!other.id) return refuse(2);
        player.stored<Spoken>().card = id;
        return replyFields(GamerInfo{id, other.level, other.level / 10, other.head, power(other.lineUp()),
                                     other.name, other.corps, "0"});
    });
});
