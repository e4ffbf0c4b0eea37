// What has been said since the lord came into his city, and what he is about to say. It has no window: the
// chat's screen and the strips only watch it, so lines go on arriving while none of them is there.
#pragma once

#include <array>
#include <deque>
#include <string>

#include "game/Base/life.h"
#include "game/serverDB/chat.h"

namespace chat {

struct Line : ChatRecord {
    int serial = 0; ///< rises with each line
    bool own = false;
    std::string addressee; ///< of the lord's own private line
};
using Lines = std::deque<Line>;

/// The tab that the player is on, and what stands in his boxes.
struct Draft {
    E_CHAT_TYPE channel = E_CHAT_WORLD;
    std::string open;               ///< for the world, the legion or the kingdom
    std::string addressee, whisper; ///< for one other lord

    std::string& text() { return channel == E_CHAT_PRIVATE ? whisper : open; }
};

class Conversation {
public:
    static constexpr std::size_t linesOfList = 50, linesOfStrip = 6;

    Conversation();
    ~Conversation();
    Conversation(const Conversation&) = delete;
    /// The client's.
    static Conversation& current();

    /// Forgets everything, and welcomes the lord.
    void begin();

    /// The oldest first. What the system says stands among the world's lines.
    const Lines& list(E_CHAT_TYPE channel) const;
    const Lines& latest() const { return strip; }
    /// Seconds until the world listens again.
    Count pause() const;

    const Draft& draft() const { return typed; }
    void CheckBoxState(E_CHAT_TYPE channel);
    void SetPrivateName(std::string name);
    /// In place of the text on the present tab; what could not be sent is cut off.
    void ReceiveContentInput(const std::string& text);
    /// Sends the draft, or tells the player why not. It stays in its box until the server has taken it.
    void SendInput();

    engine::Signal<> linesChanged, draftChanged, pauseChanged;

private:
    /// One of the lord's own lines that the server has not delivered yet.
    struct UnderWay {
        E_CHAT_TYPE channel;
        std::string addressee, text;
        int shown = 0;          ///< the serial of the line that stands for it already
        bool confirmed = false; ///< the server has taken it
    };

    void hear(const ChatRecord& record);
    int LoadList(Line line);
    bool maySend();
    void answered();
    void taken(const UnderWay& words);
    void refuseFirst(std::size_t count);

    std::array<Lines, E_CHAT_PRIVATE> lists;
    Lines strip;
    int serials = 0;
    Count pauseEnd = 0;
    Draft typed;
    std::deque<UnderWay> underWay;
    bool answerWasLine = false;
    Life life;
};

} // namespace chat
