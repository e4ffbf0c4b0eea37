// The chat opens on top of the open screen, which stays visible.
#include "game/Main/Chat/doors.h"

#include "game/Common/door.h"
#include "game/Main/Chat/ChatLayer.h"
#include "game/Main/Chat/ChatShowLayer.h"

namespace chat {

static constexpr int stripTag = 10, chatTag = 150;

static bool open() { return openDoor({.tag = chatTag, .make = makes<ChatLayer>(), .pushed = false}); }

void OpenChatLayer() {
    if (engine::Node* screen = openScreen(chatTag)) return screen->remove();
    open();
}

bool ShowPrivateChat(const std::string& name) {
    Conversation::current().CheckBoxState(E_CHAT_PRIVATE);
    Conversation::current().SetPrivateName(name);
    return open();
}

void ShowChatlayer(engine::Node& parent) {
    for (auto& child : parent.children())
        if (dynamic_cast<ChatShowLayer*>(child.get())) return;
    parent.add(std::make_unique<ChatShowLayer>(), stripTag, stripTag);
}

} // namespace chat
