// Shows what the servers announce: banners that run through a strip, and notices that pop up in the middle.
// Of each kind one is shown at a time, and the others wait. Which announcement goes where is decided without
// a window, in game/serverDB/notice.h.
#pragma once

#include <deque>
#include <memory>
#include <string>

#include "engine/node.h"
#include "game/Base/life.h"
#include "game/serverDB/notice.h"

namespace notices {

/// The seconds in which a banner of this width moves by half of it and 300 more. It stays twice as long, and
/// two seconds.
double runTime(float width);

/// The client has one. It takes notices from the first building of the city on.
class Board {
public:
    Board();
    Board(const Board&) = delete;

private:
    class Queue {
    public:
        /// Makes the layer of a text, which removes itself when it has been shown.
        using Display = std::unique_ptr<engine::Node> (*)(const std::string& text);
        explicit Queue(Display display) : display(display) {}

        /// Begins anew, without what was waiting.
        void createNotice();
        void GetNoticeDataStack(const std::string& text, NoticeScene scene);

    private:
        void ShowCommonNotice();

        const Display display;
        bool created = false;
        std::deque<std::pair<std::string, NoticeScene>> waiting;
        engine::Handle<engine::Node> shown;
        engine::Timer pump;
    };

    Queue banners, centres;
    Life life;
};

} // namespace notices
