// The input boxes write every change to the draft, and always show the draft's text. Each of the four
// channels has its own list of lines; only the visible list is updated.
#include "game/Main/Chat/ChatLayer.h"

#include <fmt/format.h>

#include "game/Base/services.h"
#include "game/Base/times.h"
#include "game/Common/icons.h"
#include "game/Common/markup.h"
#include "game/Main/Chat/ChatFaceLayer.h"
#include "game/Main/Chat/ChatLogic.h"
#include "game/Main/Chat/GamerInfoLayer.h"
#include "game/Main/Chat/rows.h"
#include "game/Network/packet/chat.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace chat {

namespace {

constexpr Colour ink{51, 22, 5}, othersInk{159, 49, 37}, highlight{216, 26, 26};
constexpr float wordsWidth = 320, usualWordsHeight = 40;

Colour colourOf(const Line& line) {
    if (line.ColorType) return line.ChatType ? highlight : ink;
    return line.own ? ink : othersInk;
}

void updateBox(TextField& box, const std::string& text, bool shown) {
    if (box.text() != text) box.setText(text);
    box.visible = shown;
}

} // namespace

ChatLayer::ChatLayer()
    : Screen("ChatLayer"),
      tabs({&widget("Box_Chat_World"), &widget("Box_Chat_Guild"), &widget("Box_Chat_Team"),
            &widget("Box_Chat_Private")},
           [this](int tab) {
               if (auto chosen = E_CHAT_TYPE(E_CHAT_WORLD + tab); chosen != channel())
                   talk.CheckBoxState(chosen);
               showList();
               list().toEnd();
               showAllowance();
           }) {
    onTap("Image_Return", [this] { remove(); });
    onTap("Button_Expression", [this] {
        showPopup<ChatFaceLayer>(life, layerChatFaceTag, channel() == E_CHAT_PRIVATE ? whisperBox : openBox);
    });
    wireBoxes();

    auto keepLeft = [this] { widget("Panel_Chat").position.x = Stage::current().visibleOrigin().x; };
    life.keep(Stage::current().resized.listen(keepLeft));
    life.keep(talk.draftChanged.listen([this] { showDraft(); }));
    life.keep(talk.linesChanged.listen([this] { showList(); }));
    life.keep(talk.pauseChanged.listen([this] { SendMessageSpace(); }));
    life.keep(server_mainDB.changed.listen([this](Change) { showAllowance(); }));
    keepLeft();
    showDraft();
    SendMessageSpace();
}

void ChatLayer::wireBoxes() {
    openBox.onChange =
        whisperBox.onChange = [this](const std::string& text) { talk.ReceiveContentInput(text); };
    nameBox.onChange = [this](const std::string& name) { talk.SetPrivateName(name); };
    for (TextField* box : {&openBox, &nameBox, &whisperBox}) {
        box->onReturn = [this](const std::string&) { talk.SendInput(); };
        box->staysFocused = true;
        box->placeholderStyle.size = box == &nameBox ? 18 : 20;
        box->margin = 12;
    }
    nameBox.onReturn = [this](const std::string& name) {
        talk.SendInput();
        if (!name.empty()) whisperBox.focus(); // the text is typed after the name
    };
}

void ChatLayer::showDraft() {
    const Draft& draft = talk.draft();
    bool whispers = draft.channel == E_CHAT_PRIVATE;
    updateBox(openBox, draft.open, !whispers);
    updateBox(nameBox, draft.addressee, whispers);
    updateBox(whisperBox, draft.whisper, whispers);
    tabs.choose(draft.channel - E_CHAT_WORLD);
}

ListView& ChatLayer::list() { return widget<ListView>(fmt::format("ListView_{}", int(channel()))); }

void ChatLayer::showList() {
    for (int one = E_CHAT_WORLD; one <= E_CHAT_PRIVATE; ++one)
        setShown(fmt::format("Panel_{}", one), one == channel());
    showLines(list(), talk.list(channel()), [this](const Line& line) { return rowOf(line); });
}

void ChatLayer::showAllowance() {
    Count free = server_mainDB->ChatNum;
    setShown("Image_9", channel() == E_CHAT_WORLD);
    setText("Label_Free", free > 0 ? freeCaption : "发言消耗：");
    setText("Label_num", free > 0 ? std::to_string(free) : std::string(infoOf(GetConsumItem()).name));
}

void ChatLayer::SendMessageSpace() {
    pause.start(talk.secondsToWait(), [this](Count left) {
        setShown("Label_cool", left > 0);
        setShown("Label_time", left > 0);
        setNumber("Label_time", left);
    });
}

std::unique_ptr<Node> ChatLayer::rowOf(const Line& line) {
    std::unique_ptr<Node> made = Layout::load("TalkMessLayer");
    if (!made) return std::make_unique<Node>();
    View row(*made);
    bool notice = line.ColorType || line.ChannelID == E_CHAT_SYSTEM;
    row.setShown("Image_Horn", notice);
    row.setShown("Image_HeroInfo", !notice);
    if (!notice) {
        row.setIcon("Image_HeroInfo", line.ResIMGID);
        row.setText("Label_Level", fmt::format("Lv.{}", line.Level));
        row.onTap("Image_HeroInfo", [this, sender = line.SenderID] { lookUp(sender); });
    }
    bool whispered = line.own && line.ChannelID == E_CHAT_PRIVATE;
    constexpr float nameRoom = 250;
    row.setText("Label_Name", whispered ? "对 " + line.addressee + "说:" : line.SenderName, nameRoom);
    row.setText("Label_Time", timeOfDay(GetDate(line.Time)));

    auto& words = row.widget("place_words").add<RichText>(wordsWidth);
    appendWords(words, line.ChatMsg, {.size = 20, .colour = colourOf(line)});
    float more = std::max(0.f, words.size.height - usualWordsHeight);
    made->size.height += more;
    row.widget("Panel_Line").position.y += more;
    if (line.own) {
        Node& head = row.widget("Image_HeroInfo");
        row.widget("Panel_Words").position.x = head.boundingBox().x;
        head.position.x = made->size.width - head.position.x;
    }
    return made;
}

void ChatLayer::lookUp(PlayerId sender) {
    Packet_GetGamerInfo.askQuietly(life, {sender}, [this] {
        if (server_GamerInfoDB->name == server_mainDB->name) return;
        createGamerInfoLayer(life, *server_GamerInfoDB, [this, name = server_GamerInfoDB->name] {
            talk.CheckBoxState(E_CHAT_PRIVATE);
            talk.SetPrivateName(name);
        });
    });
}

} // namespace chat
