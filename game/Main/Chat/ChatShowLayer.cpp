// While the scene of a chat strip is inactive, the strip ignores new lines. It is updated when the scene
// becomes active again.
#include "game/Main/Chat/ChatShowLayer.h"

#include "game/Common/markup.h"
#include "game/Main/Chat/ChatLogic.h"
#include "game/Main/Chat/doors.h"
#include "game/Main/Chat/rows.h"

using namespace engine;

namespace chat {

namespace {

constexpr float margin = 2, lineWidth = 320, faceScale = .6f, expansion = 50;

std::unique_ptr<Node> rowOf(const Line& line) {
    StripLine looks = UpdateTypeTextColor(line);
    auto text = std::make_unique<RichText>(lineWidth);
    text->append(looks.lead, {.size = 18, .colour = looks.leadColour});
    appendWords(*text, line.ChatMsg, {.size = 18, .colour = looks.wordsColour}, faceScale);
    return text;
}

} // namespace

ChatShowLayer::ChatShowLayer() : Screen("ChatSceneLayer") {
    onTap("Image_ChatBtn", OpenChatLayer);
    onTap("Image_ShowChat", [this] {
        bool& expanded = Conversation::current().stripExpanded;
        expand(expanded = !expanded);
    });
    life.keep(Stage::current().resized.listen([this] { place(); }));
    life.keep(Conversation::current().linesChanged.listen([this] {
        if (onStage()) UpDateChatList();
    }));
}

void ChatShowLayer::onSceneEvent(SceneEvent event) {
    Screen::onSceneEvent(event);
    if (event != SceneEvent::Enter) return;
    place();
    expand(Conversation::current().stripExpanded);
    UpDateChatList();
}

void ChatShowLayer::place() {
    if (parent()) position = parent()->fromStage(Stage::current().visibleOrigin() + Vec{margin, 0});
}

void ChatShowLayer::UpDateChatList() { showLines(list, Conversation::current().latest(), rowOf); }

void ChatShowLayer::expand(bool expanded) {
    if (std::exchange(m_pShowChatFrame, expanded) == expanded) return;
    float more = expanded ? expansion : -expansion;
    widget("Image_Chat").size.height += more;
    list.size.height += more;
    widget("Image_ChatBtn").position.y += more;
    Node& arrow = widget("Image_ShowChat");
    arrow.position.y += more;
    arrow.rotation = expanded ? 180 : 0;
    list.arrange();
    list.toEnd();
}

} // namespace chat
