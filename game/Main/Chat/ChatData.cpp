// The server replies in order: with the chat line itself, with a bare confirmation, or with a refusal that
// does not name its request. So when a line is accepted, the earlier ones that still wait for a reply were
// refused.
#include "game/Main/Chat/ChatData.h"

#include <algorithm>
#include <cassert>

#include "engine/utf8.h"
#include "game/Base/services.h"
#include "game/Base/times.h"
#include "game/Main/Chat/ChatLogic.h"
#include "game/Network/PacketManage.h"
#include "game/Network/packet/chat.h"
#include "game/Rules/say.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/item.h"
#include "game/serverDB/lord.h"

namespace chat {

namespace {

constexpr TipId nothingTyped{1104}, cannotPay{1023}, noLegion{1060};
constexpr NoticeId welcome{13};
constexpr Count longestPause = aDay, doubleTap = 2; ///< in seconds
constexpr std::size_t mostPendingLines = 16;

Conversation* only = nullptr;

std::size_t listOf(E_CHAT_TYPE channel) {
    return std::size_t(std::clamp(channel, E_CHAT_WORLD, E_CHAT_PRIVATE) - E_CHAT_WORLD);
}

/// A row of `announcement` as a chat line, for announcements made by the client itself.
ChatRecord GetChatMessByID(NoticeId notice) {
    TableRow row = table("announcement").getDataById(notice);
    ChatRecord line;
    line.ChannelID = E_CHAT_TYPE(row.number("para1"));
    line.ChatMsg = row.text("text");
    line.ChatType = line.ColorType = true;
    return line;
}

Line ownLine(E_CHAT_TYPE channel, const std::string& text) {
    const MainDataRecord& lord = *server_mainDB;
    return {{channel, PacketManage::current().player, lord.name, lord.vip, lord.level, 0, lord.nHeadID, "0",
             text},
            0,
            true,
            ""};
}

} // namespace

Conversation::Conversation() {
    assert(!only);
    only = this;
}

Conversation::~Conversation() { only = nullptr; }

Conversation& Conversation::current() {
    assert(only);
    return *only;
}

void Conversation::begin() {
    life.restart();
    lists = {};
    strip.clear();
    pendingLines.clear();
    typed = {};
    pauseEnd = 0;
    stripExpanded = false;
    life.keep(chatLine.listen([this](const ChatRecord& record) { receive(record); }));
    life.keep(chatPause.listen([this](Count seconds) {
        pauseEnd = GetCurTime() + std::clamp<Count>(seconds, 0, longestPause);
        pauseChanged.publish();
    }));
    receive(GetChatMessByID(welcome));
}

const Lines& Conversation::list(E_CHAT_TYPE channel) const { return lists[listOf(channel)]; }
Count Conversation::secondsToWait() const { return std::max<Count>(0, pauseEnd - GetCurTime()); }

// Receiving.

void Conversation::receive(const ChatRecord& record) {
    if (record.ChannelID < E_CHAT_SYSTEM || record.ChannelID > E_CHAT_PRIVATE) return;
    Line line{record, 0, !record.ColorType && record.SenderID == PacketManage::current().player, ""};
    auto sameChannel = [&](const PendingLine& one) { return line.own && one.channel == line.ChannelID; };
    auto sent = std::ranges::find_if(
        pendingLines, [&](const PendingLine& one) { return sameChannel(one) && one.text == line.ChatMsg; });
    // If none of the sent lines has this text, the server has censored the text. Then take the oldest line
    // sent to this channel.
    if (sent == pendingLines.end()) sent = std::ranges::find_if(pendingLines, sameChannel);
    if (sent == pendingLines.end()) return void(LoadList(std::move(line)));

    PendingLine words = *sent;
    auto earlier = std::size_t(sent - pendingLines.begin());
    pendingLines.erase(sent);
    answerWasLine = true;
    if (!words.confirmed) clearSent(words), refuseFirst(earlier);
    line.addressee = words.addressee;
    if (!words.shown) LoadList(std::move(line));
}

int Conversation::LoadList(Line line) {
    line.serial = ++serials;
    if (line.Time <= 0) line.Time = GetCurTime();
    line.SenderName = engine::cleaned(line.SenderName);
    line.ChatMsg = engine::cleaned(line.ChatMsg);
    auto keep = [&](Lines& lines, std::size_t most) {
        if (lines.size() == most) lines.pop_front();
        lines.push_back(line);
    };
    keep(lists[listOf(line.ChannelID)], linesOfList);
    keep(strip, linesOfStrip);
    linesChanged.publish();
    return line.serial;
}

// Sending.

void Conversation::CheckBoxState(E_CHAT_TYPE channel) {
    typed.channel = channel;
    typed.open.clear();
    draftChanged.publish();
}

void Conversation::SetPrivateName(std::string name) {
    typed.addressee = std::move(name);
    draftChanged.publish();
}

void Conversation::ReceiveContentInput(const std::string& text) {
    typed.text() = fitToSend(text);
    draftChanged.publish();
}

bool Conversation::maySend() {
    auto refuse = [](TipId tip) { return ShowCommonTips(tip), false; };
    if (typed.text().empty() && (typed.channel != E_CHAT_PRIVATE || typed.addressee.empty()))
        return refuse(nothingTyped);
    if (typed.channel == E_CHAT_WORLD && server_mainDB->ChatNum <= 0 &&
        server_itemDB->GetItemNumberByTempId(GetConsumItem()) <= 0)
        return refuse(cannotPay);
    return typed.channel != E_CHAT_GUILD || server_mainDB->nCorps || refuse(noLegion);
}

void Conversation::SendInput() {
    if (!maySend()) return;
    PendingLine words{
        typed.channel, typed.channel == E_CHAT_PRIVATE ? typed.addressee : "", typed.text(), GetCurTime()};
    // The text stays in its box until the reply arrives, so a double tap must not send it twice.
    auto justSent = [&](const PendingLine& one) {
        return !one.confirmed && !one.shown && one.channel == words.channel &&
               one.addressee == words.addressee && one.text == words.text &&
               words.sentAt - one.sentAt < doubleTap;
    };
    if (std::ranges::any_of(pendingLines, justSent)) return;
    if (words.channel == E_CHAT_GUILD) {
        ReceiveContentInput("");
        words.shown = LoadList(ownLine(words.channel, words.text));
    }

    if (pendingLines.size() == mostPendingLines) pendingLines.pop_front();
    pendingLines.push_back(words);
    answerWasLine = false;
    Packet_GetChatInfo.askQuietly(
        life, {words.channel, words.addressee, words.text}, [this] { answered(); },
        [this](int) { refuseFirst(pendingLines.size()); });
}

void Conversation::answered() {
    auto oldest = [this] { return std::ranges::find(pendingLines, false, &PendingLine::confirmed); };
    if (auto words = oldest(); !std::exchange(answerWasLine, false) && words != pendingLines.end()) {
        words->confirmed = true;
        clearSent(*words);
    }
    if (oldest() != pendingLines.end())
        Packet_GetChatInfo.expect(
            life, [this] { answered(); }, 0, [this](int) { refuseFirst(pendingLines.size()); });
}

void Conversation::clearSent(const PendingLine& words) {
    bool whispered = words.channel == E_CHAT_PRIVATE;
    std::string& box = whispered ? typed.whisper : typed.open;
    if (words.shown || !box.starts_with(words.text)) return;
    if (!whispered && words.channel != typed.channel) return; // the same text, typed for another channel
    box.erase(0, words.text.size()); // the player may already be typing the next line
    draftChanged.publish();
}

void Conversation::refuseFirst(std::size_t count) {
    std::deque<PendingLine> refused, left;
    for (std::size_t i = 0; i < pendingLines.size(); ++i)
        (i < count && !pendingLines[i].confirmed ? refused : left).push_back(pendingLines[i]);
    pendingLines = std::move(left);

    for (const PendingLine& words : refused) {
        if (!words.shown) continue;
        for (Lines* lines : {&lists[listOf(words.channel)], &strip})
            std::erase_if(*lines, [&](const Line& line) { return line.serial == words.shown; });
        linesChanged.publish();
        if (typed.channel == words.channel && typed.text().empty()) ReceiveContentInput(words.text);
    }
}

} // namespace chat
