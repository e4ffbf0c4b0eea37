// The latest lines of each chat channel, and the text that the lord is typing. The chat screen and the strip
// with the latest lines only display them. So lines are received even if neither is open.
#pragma once

#include <array>
#include <deque>
#include <string>

#include "game/Base/life.h"
#include "game/serverDB/chat.h"

namespace chat {

struct Line : ChatRecord {
    int serial = 0; ///< numbers the lines in the order received, from 1
    bool own = false;
    std::string addressee; ///< recipient of a private line that the lord wrote
};
using Lines = std::deque<Line>;

/// The selected tab, and the text in the input boxes.
struct Draft {
    E_CHAT_TYPE channel = E_CHAT_WORLD;
    std::string open;               ///< text for the world, the legion or the kingdom
    std::string addressee, whisper; ///< recipient and text of a private line

    std::string& text() { return channel == E_CHAT_PRIVATE ? whisper : open; }
};

class Conversation {
public:
    static constexpr std::size_t linesOfList = 50, linesOfStrip = 6;

    Conversation();
    ~Conversation();
    Conversation(const Conversation&) = delete;
    /// The client's only conversation.
    static Conversation& current();

    /// Clears everything and adds the welcome line.
    void begin();

    /// A channel's lines, oldest first. System lines are listed in the world channel.
    const Lines& list(E_CHAT_TYPE channel) const;
    const Lines& latest() const { return strip; }
    /// Seconds until the lord may write to the world channel again.
    Count secondsToWait() const;

    const Draft& draft() const { return typed; }
    /// Selects a channel's tab, and deletes the text that was typed for the world, the legion or the kingdom.
    void CheckBoxState(E_CHAT_TYPE channel);
    void SetPrivateName(std::string name);
    /// Replaces the text on the selected tab, cut to the length that can be sent.
    void ReceiveContentInput(const std::string& text);
    /// Sends the draft, or tells the player why not. The text stays in its box until the server has accepted
    /// it. Lines to the legion are the exception: they leave the box and appear in the chat at once.
    void SendInput();

    engine::Signal<> linesChanged, draftChanged, pauseChanged;

    bool stripExpanded = false; ///< whether the strips of all scenes are expanded

private:
    /// One of the lord's own lines that the server has not sent back yet.
    struct PendingLine {
        E_CHAT_TYPE channel;
        std::string addressee, text;
        Count sentAt = 0;
        int shown = 0;          ///< serial of the chat line that already shows this text; 0: none
        bool confirmed = false; ///< whether the server has accepted it
    };

    void receive(const ChatRecord& record);
    int LoadList(Line line);
    bool maySend();
    void answered();
    void clearSent(const PendingLine& words);
    void refuseFirst(std::size_t count);

    std::array<Lines, E_CHAT_PRIVATE> lists;
    Lines strip;
    int serials = 0;
    Count pauseEnd = 0;
    Draft typed;
    std::deque<PendingLine> pendingLines;
    bool answerWasLine = false;
    Life life;
};

} // namespace chat
