// The chat. The server sends each message back to the client as a chat line. A message to the world channel
// uses up one of the day's free messages or an item, and the lord has to wait some seconds before the next
// one. Other lords chat too: they say something now and then, and answer the lord.
#include "game/Network/packet/chat.h"

#include <algorithm>
#include <cstdlib>
#include <map>

#include "game/Main/Chat/ChatLogic.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Network/PacketCmd.h"
#include "server/answers.h"
#include "server/world/army.h"
#include "server/world/legion.h"
#include "server/world/others.h"

namespace {

/// Texts that other lords say in random order. A text is not repeated before half of the others were used.
class Phrases {
public:
    explicit Phrases(std::vector<const char*> texts) : texts(std::move(texts)) {}

    const char* next(engine::Dice& dice) {
        auto chosen = texts.begin() + dice.roll(0, std::ssize(texts) - 1 - resting);
        resting = std::min(resting + 1, std::ssize(texts) / 2);
        std::rotate(chosen, chosen + 1, texts.end());
        return texts.back();
    }

private:
    std::vector<const char*> texts;
    std::ptrdiff_t resting = 0; ///< number of texts at the end that were used lately
};

// Each text must be true at any time of day, for every speaker and for every reader. Speakers in the channels
// of the world and the kingdom are at least at level 31, so they can mention what is unlocked by then. After
// more than 13 characters, an emoji would need a second line. {} stands for one of the speaker's generals.
const Phrases toWorld({
    "酒已温好，谁来论英雄？*16",     "放眼天下，谁是我的对手*12",     "各位都用什么阵容？求指点*14",
    "武将先升级还是先换装备？*14",   "别人借东风，我只想借点银币*03", "翻牌全靠手气，偏偏我没手气*04",
    "银币又花光了，都花哪儿去了*09", "体力怎么这么不经用啊*13",       "就差一口气，比武又输了*05",
    "碎片总是差一个，急死我了*05",   "夺宝先看战力，低的好下手*12",   "每夺宝十次就有一个宝箱，别忘了开",
    "强化装备有时会连升两级*08",     "体力不用干等，离线也会恢复*01", "恭喜榜上各位，沾沾喜气*17",
    "谁又招到好武将了？羡慕啊*07",   "商店里样样想要，就是没钱*04",   "元宝留着招募，还是买东西？*14",
    "路过，给各位主公请安了*15",     "我家{}天天喊饿，随我*02",       "输了不丢人，不敢打才丢人*15",
    "怎么没人说话？都在练兵？*08",   "通天塔越往上越难，腿都软了*13", "{}和谁搭配最好？求指点*14",
    "还有谁在练{}？交流交流*15",     "有{}在，我谁也不怕*12",         "{}又挨揍了，心疼*09",
    "{}出招真帅，百看不厌*06",       "{}立了大功，赏一只鸡腿*16",
});
const Phrases toKingdom({
    "城池起火就有仗打，快去助阵*15",
    "攻城算我一个*15",
    "哪座城缺人手？我带兵过去*01",
    "先守稳自家的城，再谈天下",
    "敌国那些城，迟早都是咱们的*12",
    "地图太大，我的队伍又走远了*13",
    "队伍受了伤，歇一歇就能恢复*01",
    "打输了要坐牢，各位量力而行*04",
    "多谢各位助阵，这仗打得痛快*16",
    "国家有难，谁也别躲*05",
});
const Phrases toLegion({
    "神树攒满就不长了，记得收*01",
    "食堂的饭能补体力，别忘了*07",
    "大家都捐一点，军团才能更强*15",
    "冒个泡，证明我还在*08",
    "潜水的都出来说句话*12",
    "咱们军团的名字，念着就威风*12",
    "捐完了，口袋比脸还干净*03",
    "谁的阵容好？借我抄一抄*11",
    "有事喊一声，我随叫随到*15",
    "有战友在身边，打仗都踏实*16",
});
// Answers must fit questions, greetings and anything else that the lord may write.
const Phrases openAnswers({
    "哈哈，总算有人出来聊天了*02",
    "路过，帮你顶一下*15",
    "这事我也正琢磨呢*09",
    "容我先喝口茶，慢慢说*08",
    "主公此话，值得细品*01",
    "人多热闹，大家接着聊*16",
    "这话题有意思，算我一个*06",
    "刚打完一仗，说到哪儿了？*14",
});
const Phrases legionAnswers({
    "哈哈，总算有人说话了*02",
    "在呢在呢，刚忙完*01",
    "大家怎么看？*14",
    "容我想想再说*09",
    "主公一开口，我就来精神了*02",
    "嗯嗯，我听着呢*01",
    "我也正想说这个*08",
});
const Phrases privateAnswers({
    "哈哈，容我想想再答你*08",
    "手头正忙，回头细聊*15",
    "你先说说你怎么看？*14",
    "这事说来话长，改日喝酒细说*16",
    "正在调整阵容，稍等我一下*09",
    "主公亲自找我，受宠若惊*11",
    "你这一说，我倒要好好琢磨了*01",
    "嘘，小声点，别让对手听见*08",
    "我嘴笨，还是战场上见真章*15",
    "好说好说，来日方长*17",
    "没想到你会找我聊天*06",
    "找我聊天可以，借银币免谈*03",
});

/// Another lord who is about to answer the lord.
struct Answer {
    E_CHAT_TYPE channel{};
    PlayerId speaker;
    Count due = 0;
};

struct Spoken {
    static constexpr auto name = "chat";
    Count last = 0; ///< when the lord last wrote to the world channel

    // Not saved: the client begins each session with an empty chat.
    Count online = 0;   ///< when the lord was last online
    Count nextLine = 0; ///< when another lord says something
    bool begun = false; ///< whether others have spoken in this session
    std::vector<Answer> answers;
    std::map<E_CHAT_TYPE, Phrases> talk{
        {E_CHAT_WORLD, toWorld}, {E_CHAT_TEAM, toKingdom}, {E_CHAT_GUILD, toLegion}};
    std::map<E_CHAT_TYPE, Phrases> replies{
        {E_CHAT_WORLD, openAnswers},
        {E_CHAT_TEAM, openAnswers},
        {E_CHAT_GUILD, legionAnswers},
        {E_CHAT_PRIVATE, privateAnswers}};
};

} // namespace

template <>
inline constexpr auto wire<Spoken> = fields<&Spoken::last>;

namespace {

constexpr Count restTime = 10;  ///< seconds between the lord's messages to the world channel
constexpr Count talkers = 2000; ///< other lords write if they are among the first 2000 of the contest
/// Seconds between two messages of other lords, and until one of them answers.
constexpr std::pair<Count, Count> silence{25, 95}, thinkingTime{3, 9};
/// Seconds until others speak in a new session. The client clears the chat when the city opens.
constexpr Count opening = 3;
/// If the lord was offline for at most this many seconds, his client has only reconnected, and still shows
/// the chat.
constexpr Count longestReconnect = 20;

Count rollMoment(Player& player, std::pair<Count, Count> seconds) {
    return player.clock.now() + player.dice.roll(seconds.first, seconds.second);
}

/// A random other member of the lord's legion. Empty if there are no others.
OtherLord comrade(Player& player) {
    auto members = Legion::of(player).members;
    std::erase_if(members, [&](const CorpsMemberRecord& one) { return one.userID == player.id; });
    return members.empty() ? OtherLord()
                           : otherLord(members[player.dice.roll(0, std::ssize(members) - 1)].userID);
}

void speak(Player& player, const OtherLord& lord, E_CHAT_TYPE channel, Phrases& phrases) {
    if (CorpsMemberRecord* member = Legion::of(player).find(lord.id)) member->lastTime = player.clock.now();
    std::string_view general = generals::GetGeneralNameByTempId(lord.generals.front());
    ChatRecord line{
        channel,         lord.id,    lord.name,
        lord.level / 10, lord.level, player.clock.now(),
        lord.head,       "0",        fmt::format(fmt::runtime(phrases.next(player.dice)), general)};
    player.pushBody(MS_C_CHAT, replyFields(line).body);
}

/// A random other lord who may write to a channel. Empty if there is none.
OtherLord speakerOf(Player& player, E_CHAT_TYPE channel) {
    return channel == E_CHAT_GUILD ? comrade(player) : otherLord(player.dice.roll(1, talkers));
}

void letOthersSpeak(Player& player) {
    if (player.main.name.empty()) return;
    Spoken& spoken = player.stored<Spoken>();
    Count now = player.clock.now();
    if (std::abs(now - std::exchange(spoken.online, now)) > longestReconnect) { // a new session
        spoken.nextLine = now + opening;
        spoken.begun = false;
        std::erase_if(spoken.answers, [now](const Answer& one) { return one.due <= now; });
    }

    std::erase_if(spoken.answers, [&](const Answer& one) {
        if (player.secondsUntil(one.due, thinkingTime.second)) return false;
        // The lord may have left the legion in the meantime.
        if (one.channel != E_CHAT_GUILD || Legion::of(player).find(one.speaker))
            speak(player, otherLord(one.speaker), one.channel, spoken.replies.at(one.channel));
        return true;
    });

    if (player.secondsUntil(spoken.nextLine, silence.second)) return;
    spoken.nextLine = rollMoment(player, silence);
    auto talk = [&](E_CHAT_TYPE channel) {
        OtherLord speaker = speakerOf(player, channel);
        if (speaker.id) speak(player, speaker, channel, spoken.talk.at(channel));
    };
    static constexpr E_CHAT_TYPE channels[] = {E_CHAT_WORLD, E_CHAT_TEAM, E_CHAT_GUILD, E_CHAT_WORLD};
    if (std::exchange(spoken.begun, true))
        talk(channels[player.dice.roll(0, std::ssize(channels) - 1)]);
    else
        std::ranges::for_each(channels, talk); // so that the chat is not empty at first
}

/// Lets another lord answer what the lord has written. Several quick messages are answered only once.
void planAnswer(Player& player, E_CHAT_TYPE channel, PlayerId speaker) {
    auto& answers = player.stored<Spoken>().answers;
    auto same = [&](const Answer& one) {
        return one.channel == channel && (channel != E_CHAT_PRIVATE || one.speaker == speaker);
    };
    if (speaker && std::ranges::none_of(answers, same))
        answers.push_back({channel, speaker, rollMoment(player, thinkingTime)});
}

} // namespace

static const Feature chatAnswers([](Answers& answers) {
    answers.eachSecond(letOthersSpeak);

    answers.on(Packet_GetChatInfo,
               [](Player& player, E_CHAT_TYPE channel, std::string partner, std::string text) -> Reply {
                   if (channel < E_CHAT_WORLD || channel > E_CHAT_PRIVATE || text != chat::fitToSend(text) ||
                       (text.empty() && channel != E_CHAT_PRIVATE))
                       return refuse(CannotSend);
                   MainDataRecord& main = player.main;
                   if (channel == E_CHAT_PRIVATE) {
                       PlayerId asked = lordNamed(partner).id;
                       if (!asked) return refuse(NoSuchLord);
                       // The return key after the recipient's name sends an empty text. The client shows
                       // nothing for this code: the lord has yet to write the text.
                       if (text.empty()) return refuse(NothingWritten);
                       planAnswer(player, channel, asked);
                   }
                   if (channel == E_CHAT_GUILD && !main.nCorps) return refuse(HasNoLegion);
                   if (channel == E_CHAT_WORLD) {
                       Count& last = player.stored<Spoken>().last;
                       if (Count left = player.secondsUntil(last + restTime, restTime))
                           return refuse(WroteRecently, left);
                       if (main.ChatNum > 0)
                           --main.ChatNum;
                       else if (!player.addItem(chat::GetConsumItem(), -1))
                           return refuse(TooFewItems);
                       last = player.clock.now();
                   }
                   if (channel != E_CHAT_PRIVATE && player.dice.roll(1, 2) == 1)
                       planAnswer(player, channel, speakerOf(player, channel).id);
                   return replyFields(ChatRecord{channel, player.id, main.name, main.vip, main.level,
                                                 player.clock.now(), main.nHeadID, "0", text});
               });

    answers.on(Packet_GetGamerInfo, [](Player& player, PlayerId id) {
        const MainDataRecord& main = player.main;
        if (id == player.id)
            return replyFields(GamerInfo{
                id, main.level, main.vip, main.nHeadID, main.power, main.name, main.corpsName, "0"});
        OtherLord other = otherLord(id);
        if (!other.id) return refuse(NoSuchLord);
        return replyFields(GamerInfo{id, other.level, other.level / 10, other.head, power(other.lineUp()),
                                     other.name, legionOf(player, other), "0"});
    });
});
