// Shows the servers' announcements: banners that scroll through a strip, and notices that pop up in the
// middle of the screen. One of each is shown at a time, the others wait in a queue. game/serverDB/notice.h
// decides which announcement is shown where.
#pragma once

#include <deque>
#include <memory>
#include <string>

#include "engine/node.h"
#include "game/Base/life.h"
#include "game/serverDB/notice.h"

namespace notices {

/// Half the time, in seconds, that a text of this width takes to scroll past. Its banner closes after twice
/// this value plus 2 seconds.
double halfScrollTime(float width);

/// The client has one Board. It ignores notices until the city is built for the first time.
class Board {
public:
    Board();
    Board(const Board&) = delete;

private:
    class Queue {
    public:
        /// Creates the node that shows a text. The node removes itself when the text has been shown.
        using Display = std::unique_ptr<engine::Node> (*)(const std::string& text);
        explicit Queue(Display display) : display(display) {}

        /// Starts to accept notices, and drops those that are waiting.
        void createNotice();
        void GetNoticeDataStack(const std::string& text, NoticeScene scene);

    private:
        void ShowCommonNotice();

        const Display display;
        bool created = false;
        std::deque<std::pair<std::string, NoticeScene>> waiting;
        engine::Handle<engine::Node> shown;
        engine::Timer pump;
        engine::Subscription resized;
    };

    Queue banners, centres;
    Life life;
};

} // namespace notices
