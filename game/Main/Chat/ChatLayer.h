// The chat screen at the left edge: four channels and their input boxes. Its state is kept in Conversation,
// so it reopens as the player left it.
#pragma once

#include "engine/scroll.h"
#include "engine/textfield.h"
#include "game/Common/countdown.h"
#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Main/Chat/ChatData.h"

namespace chat {

class ChatLayer : public Screen {
public:
    ChatLayer();

private:
    void wireBoxes();
    void showDraft();
    engine::ListView& list(); ///< the list of the selected channel
    void showList();
    void showAllowance();
    void SendMessageSpace();
    std::unique_ptr<engine::Node> rowOf(const Line& line);
    void lookUp(PlayerId sender);
    E_CHAT_TYPE channel() const { return talk.draft().channel; }

    Conversation& talk = Conversation::current();
    engine::TextField& openBox = widget<engine::TextField>("Box_Text");
    engine::TextField& nameBox = widget<engine::TextField>("Box_PrivateName");
    engine::TextField& whisperBox = widget<engine::TextField>("Box_PrivateText");
    const std::string freeCaption = widget<engine::Label>("Label_Free").text();
    Tabs tabs;
    Countdown pause;
};

} // namespace chat
