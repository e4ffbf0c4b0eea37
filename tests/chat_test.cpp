// The chat: its screen in the running game, and what other lords write.
#include "game/Network/packet/chat.h"

#include <gmock/gmock.h>

#include <map>
#include <regex>
#include <set>

#include "game/Main/Chat/ChatData.h"
#include "game/Main/Chat/ChatLogic.h"
#include "game/Main/Chat/doors.h"
#include "game/Main/Corps/doors.h"
#include "game/Network/PacketCmd.h"
#include "server/answers.h"
#include "server/world/legion.h"
#include "server/world/lords.h"
#include "server/world/others.h"
#include "tests/game.h"

using namespace engine;

namespace chat {

using testing::Contains;
using testing::ElementsAre;

namespace {

struct Chat : Game {
    void open(std::string_view tab = "Box_Chat_World") { tap("Image_ChatBtn"), tap(tab); }
    void send(std::string_view words) { type("Box_Text", words), pass(.1); }
    int rows(std::string_view list) { return shown<ListView>(list)->count(); }
    void receive(E_CHAT_TYPE channel, const std::string& words) {
        OtherLord lord = otherLord(3);
        chatLine.publish({channel, lord.id, lord.name, 0, lord.level, 0, lord.head, "0", words});
    }
    chat::Conversation& talk = chat::Conversation::current();
};

/// A lord without a client, and all chat lines that the server sends him.
struct Listener : testing::Test {
    Listener() {
        makeVeteran(lord, "刘备");
        lord.sendPush = [this](int id, Json::List body) {
            if (id == MS_C_CHAT) heard.push_back(Body({body.begin() + 1, body.end()}).rest<ChatRecord>());
        };
    }
    void pass(Count seconds) {
        for (; seconds > 0; --seconds) {
            clock.set(clock.now() + 1);
            answers.passTime(lord);
        }
    }
    Clock clock{1'700'000'000, 0};
    Dice dice{7};
    Player lord{PlayerId(1), clock, dice};
    Answers answers;
    std::vector<ChatRecord> heard;
};

} // namespace

TEST_F(Chat, LinesAreKeptUpToALimitWhileTheChatIsClosed) {
    enter();
    EXPECT_TRUE(says("[世界]: 恭迎主公"));
    for (int i = 1; i <= 50; ++i) receive(E_CHAT_WORLD, "第" + std::to_string(i) + "句");
    receive(E_CHAT_TEAM, "|color|1,2,3|\xff*05");
    receive(E_CHAT_TYPE(9), "迷路");
    EXPECT_EQ(rows("ListView_Chat"), 6);
    EXPECT_TRUE(says("第46句") && !says("第45句") && !says("迷路"));
    open();
    EXPECT_EQ(rows("ListView_1"), 50);
    EXPECT_TRUE(says("第1句") && !says("恭迎主公"));
    auto* world = shown<ListView>("ListView_1");
    world->toStart();
    tap("Box_Chat_Team");
    EXPECT_THAT(texts("ListView_3"), Contains(testing::HasSubstr("|color|1,2,3|")));
    tap("Box_Chat_World");
    EXPECT_EQ(world->percent().y, 100) << "a tab opens at its newest line";
    tap("Box_Chat_Team");

    tap("Image_Return");
    tap("Image_ShowChat");
    float height = shown("ListView_Chat")->size.height;
    legion::ShowCorpsScene();
    pass(1);
    EXPECT_EQ(rows("ListView_Chat"), 6) << "the town has its own chat strip";
    EXPECT_EQ(shown("ListView_Chat")->size.height, height) << "it is expanded too";
    tap("Image_ChatBtn");
    EXPECT_TRUE(find("ListView_3")) << "the chat reopens on its last tab";
}

TEST_F(Chat, TheStripShowsOneLineWhenCollapsedAndFourWhenExpanded) {
    enter();
    auto* strip = shown<ListView>("ListView_Chat");
    // The number of lines of which at least a piece is visible.
    auto visible = [&] {
        int count = 0;
        for (int i = 0; i < strip->count(); ++i) {
            Rect row = strip->row(i)->boundingBox();
            float low = row.y + strip->inner().position.y;
            count += low < strip->size.height && low + row.height > 0;
        }
        return count;
    };
    for (int i = 0; i < 6; ++i) receive(E_CHAT_WORLD, "冲");
    EXPECT_EQ(visible(), 1);
    tap("Image_ShowChat");
    EXPECT_EQ(visible(), 4);
    receive(E_CHAT_WORLD, "杀");
    EXPECT_EQ(visible(), 4);
    tap("Image_ShowChat");
    EXPECT_EQ(visible(), 1);

    // Lines with emojis are higher.
    for (auto words : {"天下大势分久必合合久必分诸位以为如何天下大势分久必合合久必分",
                       "天下*16大势分久必合合久必分诸位以为如何*16分久必合合久"}) {
        receive(E_CHAT_PRIVATE, words);
        EXPECT_EQ(visible(), 1);
        Rect text = strip->row(5)->children()[0]->boundingBox();
        EXPECT_LE(text.height, strip->size.height) << "the whole message is visible";
    }
}

TEST_F(Chat, WorldChatUsesUpFreeLinesThenItems) {
    Player& lord = server.lord("liubei1");
    lord.main.ChatNum = 1;
    lord.addItem(chat::GetConsumItem(), 1 - lord.items.GetItemNumberByTempId(chat::GetConsumItem()));
    enter();
    open();
    send("一");
    EXPECT_EQ(text("Box_Text"), "");
    EXPECT_EQ(text("Label_Free"), "发言消耗：");

    send("二");
    EXPECT_EQ(text("Box_Text"), "二") << "too soon after the last line";
    tap("Image_Return");
    pass(3);
    tap("Image_ChatBtn");
    EXPECT_THAT(std::stoi(text("Label_time")), testing::AllOf(testing::Gt(0), testing::Le(7)));
    pass(8);
    EXPECT_FALSE(find("Label_time"));
    send("二");
    EXPECT_EQ(text("Box_Text"), "");
    pass(11);
    send("三");
    EXPECT_EQ(sent(Packet_GetChatInfo).size(), 3u);
    EXPECT_EQ(text("Box_Text"), "三");
}

TEST_F(Chat, TheNextLineCanBeTypedBeforeTheReply) {
    enter();
    open("Box_Chat_Team");
    tap("Box_Text");
    for (auto words : {"一", "二", "三"}) {
        ASSERT_TRUE(stage.typist());
        stage.typist()->typed(words);
        EXPECT_EQ(text("Box_Text"), words);
        stage.typist()->pressed(Key::Enter);
        stage.typist()->typed("又");
        pass(.1);
        EXPECT_EQ(text("Box_Text"), "又");
        stage.typist()->pressed(Key::Backspace);
    }
    EXPECT_EQ(sent(Packet_GetChatInfo).size(), 3u);

    server.hold();
    send("大家好");
    tap("Box_Chat_World");
    talk.ReceiveContentInput("大家好啊");
    server.release();
    settle();
    EXPECT_EQ(text("Box_Text"), "大家好啊") << "the reply belongs to a line in another channel";
}

TEST_F(Chat, ALineWithoutReplyCanBeSentAgainButNotByADoubleTap) {
    enter();
    open("Box_Chat_Team");
    talk.ReceiveContentInput("冲");
    tap("Button_Expression");
    server.hold();
    tap("Button_Sender"), tap("Button_Sender");
    EXPECT_EQ(sent(Packet_GetChatInfo).size(), 1u);
    pass(2);
    tap("Button_Sender");
    server.release();
    settle();
    EXPECT_EQ(std::ranges::count(talk.list(E_CHAT_TEAM), "冲", &chat::Line::ChatMsg), 2);
    EXPECT_EQ(text("Box_Text"), "");

    // The legion's channel empties the box at once, so the player has typed the same text again.
    talk.CheckBoxState(E_CHAT_GUILD);
    for (int i = 0; i < 2; ++i) talk.ReceiveContentInput("冲"), talk.SendInput();
    settle();
    EXPECT_EQ(std::ranges::count(talk.list(E_CHAT_GUILD), "冲", &chat::Line::ChatMsg), 2);
}

TEST_F(Chat, OwnLegionLinesAppearOnceAndVanishIfRefused) {
    enter();
    talk.CheckBoxState(E_CHAT_GUILD);
    auto say = [&](const char* words) { talk.ReceiveContentInput(words), talk.SendInput(); };
    auto said = [&] {
        std::string all;
        for (const chat::Line& line : talk.list(E_CHAT_GUILD)) all += line.own ? line.ChatMsg : "";
        return all;
    };
    say("甲");
    EXPECT_EQ(said(), "甲") << "shown before the reply";
    settle();
    EXPECT_EQ(said(), "甲");

    refuse(Packet_GetChatInfo, 1072);
    say("乙"), say("丙");
    settle();
    EXPECT_EQ(said(), "甲丙");
    refuse(Packet_GetChatInfo, 1072);
    say("丁");
    settle();
    EXPECT_EQ(said(), "甲丙");
    tap("Image_ChatBtn");
    EXPECT_EQ(text("Box_Text"), "丁");
}

TEST_F(Chat, APrivateLineKeepsItsRecipientAndGetsAReply) {
    enter();
    receive(E_CHAT_WORLD, "谁与争锋");
    open();
    EXPECT_FALSE(find("ListView_1/0/Image_HeroInfo")) << "a notice has no sender to tap";
    tap("ListView_1/1/Image_HeroInfo");
    tap("Image_PrivateChat");
    std::string name = otherLord(3).name;
    EXPECT_EQ(text("Box_PrivateName"), name);
    talk.ReceiveContentInput("久仰");
    talk.SendInput();
    talk.SetPrivateName("别人");
    talk.ReceiveContentInput("下一句");
    pass(.1);
    EXPECT_TRUE(says("对 " + name + "说:"));
    EXPECT_TRUE(says("[私聊]我对" + name + "说: "));
    waitForText("[私聊]" + name + "对你说: ", 10);
    EXPECT_EQ(text("Box_PrivateText"), "下一句");

    enter("caocao1");
    EXPECT_TRUE(talk.list(E_CHAT_PRIVATE).empty()) << "another lord cannot read it";
}

TEST_F(Chat, TheReturnKeyMovesFromTheRecipientToTheText) {
    enter();
    open("Box_Chat_Private");
    type("Box_PrivateName", otherLord(3).name);
    pass(.1);
    EXPECT_FALSE(says("失败"));
    EXPECT_TRUE(shown<TextField>("Box_PrivateText")->typing());
}

TEST_F(Chat, OnlyKnownPlayersAnswerPrivateLines) {
    enter();
    OtherLord member = otherLord(Legion::of(server.lord("liubei1")).members.back().userID);
    Packet_GetGamerInfo.ask(life, {member.id});
    talk.CheckBoxState(E_CHAT_PRIVATE);
    auto say = [&](const std::string& name) {
        talk.SetPrivateName(name);
        talk.ReceiveContentInput("久仰");
        talk.SendInput();
        settle();
    };
    const chat::Lines& lines = talk.list(E_CHAT_PRIVATE);
    std::string last;
    for (int answers = 1; answers <= 20; ++answers) {
        say(member.name);
        pass(2.1);
        say(member.name);
        EXPECT_EQ(lines.size(), std::min(3 * answers - 1, 50));
        pass(8);
        EXPECT_EQ(lines.size(), std::min(3 * answers, 50)) << "he answers both lines at once";
        EXPECT_EQ(lines.back().SenderID, member.id);
        EXPECT_NE(std::exchange(last, lines.back().ChatMsg), lines.back().ChatMsg);
    }
    const chat::Lines& kingdom = talk.list(E_CHAT_TEAM);
    waitUntil([&] { return !kingdom.empty() && kingdom.back().SenderID; }, 1000);
    const chat::Line spoken = kingdom.back();
    say(spoken.SenderName);
    pass(10);
    EXPECT_EQ(lines.back().SenderID, spoken.SenderID) << "no two lords have the same name";
    say("无名氏");
    EXPECT_TRUE(says("找不到这位玩家"));
}

TEST_F(Chat, OthersAnswerSomeOfTheLordsLinesInEveryChannel) {
    server.lord("liubei1").main.ChatNum = 100;
    enter(), pass(5);
    talk.CheckBoxState(E_CHAT_PRIVATE);
    talk.SetPrivateName(otherLord(1).name);
    talk.ReceiveContentInput("久仰");
    talk.SendInput();
    settle();
    enter("zhangfei"), pass(30);
    enter(), pass(5); // begins with an empty chat again
    EXPECT_TRUE(talk.list(E_CHAT_PRIVATE).empty()) << "an answer to a line of the previous session";

    constexpr E_CHAT_TYPE channels[] = {E_CHAT_WORLD, E_CHAT_GUILD, E_CHAT_TEAM};
    auto byOthers = [](const chat::Line& one) { return one.SenderID && !one.own; };
    for (E_CHAT_TYPE channel : channels)
        EXPECT_TRUE(std::ranges::any_of(talk.list(channel), byOthers)) << "they have spoken before him";
    for (E_CHAT_TYPE channel : channels) {
        const chat::Lines& lines = talk.list(channel);
        talk.CheckBoxState(channel);
        int answers = 0;
        for (int i = 0; i < 16; ++i) {
            talk.ReceiveContentInput("有人吗");
            talk.SendInput();
            pass(11);
            answers += byOthers(lines.back());
        }
        EXPECT_THAT(answers, testing::AllOf(testing::Gt(4), testing::Lt(14))) << channel;
    }
}

TEST_F(Chat, AReconnectAddsNoLines) {
    enter();
    pass(5);
    auto said = [this] {
        return std::ranges::count_if(talk.list(E_CHAT_WORLD), [](auto& one) { return bool(one.SenderID); });
    };
    EXPECT_EQ(said(), 2);
    server.breakConnections();
    pass(15);
    EXPECT_EQ(said(), 2);
}

TEST_F(Chat, TheEmojiKeyboardKeepsTheLengthLimit) {
    enter();
    open("Box_Chat_Team");
    talk.ReceiveContentInput(std::string(27, 'a') + "汉");
    tap("Button_Expression");
    for (auto key : {"Button_cut", "Button_Space", "Face_12"}) tap(key);
    drag("Face_5", Vec{0, -200});
    EXPECT_FALSE(find("Image_Bubble"));
    EXPECT_EQ(text("Box_Text"), std::string(27, 'a') + " *1");
    tapQuickly("Button_Sender");
    EXPECT_TRUE(toasts().empty()) << "a double tap does not ask for a text";
    EXPECT_THAT(sent(Packet_GetChatInfo), ElementsAre("[3,\"\",\"" + std::string(27, 'a') + " *1\"]"));
}

TEST_F(Listener, HearsVariedTalkFromManyLordsAndHisLegion) {
    pass(6 * 3600);
    EXPECT_GT(heard.size(), 200u);
    std::map<E_CHAT_TYPE, std::vector<std::string>> said;
    std::set<Count> pauses;
    std::set<PlayerId> speakers;
    for (Count before = 0; const ChatRecord& line : heard) {
        EXPECT_EQ(line.ChatMsg, chat::fitToSend(line.ChatMsg));
        EXPECT_TRUE(std::regex_match(line.ChatMsg, std::regex("[^*{]+([*](0[1-9]|1[0-7]))?")))
            << line.ChatMsg;
        auto& texts = said[line.ChannelID];
        EXPECT_EQ(
            std::count(texts.end() - std::min<long>(4, std::ssize(texts)), texts.end(), line.ChatMsg), 0);
        texts.push_back(line.ChatMsg);
        pauses.insert(line.Time - std::exchange(before, line.Time));
        speakers.insert(line.SenderID);
        if (line.ChannelID != E_CHAT_GUILD) continue;
        const CorpsMemberRecord* member = Legion::of(lord).find(line.SenderID);
        EXPECT_TRUE(member && member->lastTime >= line.Time) << "the legion's list shows him online";
    }
    EXPECT_EQ(said.size(), 3u) << "the world, the kingdom and the legion";
    EXPECT_GT(pauses.size(), 30u);
    EXPECT_GT(speakers.size(), 100u);

    leaveLegion(lord);
    heard.clear();
    pass(3600);
    EXPECT_EQ(std::ranges::count(heard, E_CHAT_GUILD, &ChatRecord::ChannelID), 0);
}

} // namespace chat
