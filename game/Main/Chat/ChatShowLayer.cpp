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

constexpr float margin = 2, lineWidth = 320, faceScale = .6f, expansion = 45;

std::unique_ptr<Node> textOf(const Line& line) {
    StripLine looks = UpdateTypeTextColor(line);
    auto text = std::make_unique<RichText>(lineWidth);
    text->append(looks.lead, {.size = 18, .colour = looks.leadColour});
    appendWords(*text, line.ChatMsg, {.size = 18, .colour = looks.wordsColour}, faceScale);
    return text;
}

/// Centres a text in a row of this height. A text that is too high, as three lines with emojis are, is scaled
/// down.
std::unique_ptr<Node> centred(std::unique_ptr<Node> text, float height) {
    auto row = std::make_unique<Node>();
    row->size = {text->size.width, height};
    float scale = std::min(1.f, height / text->size.height);
    text->scale = {scale, scale};
    text->position.y = (height + scale * text->size.height) / 2;
    row->add(std::move(text));
    return row;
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

void ChatShowLayer::UpDateChatList() {
    // In the collapsed strip each row fills the list, so that no piece of the previous message is visible.
    showLines(list, Conversation::current().latest(), [this](const Line& line) {
        return m_pShowChatFrame ? textOf(line) : centred(textOf(line), list.size.height);
    });
}

void ChatShowLayer::expand(bool expanded) {
    if (std::exchange(m_pShowChatFrame, expanded) == expanded) return;
    float more = expanded ? expansion : -expansion;
    widget("Image_Chat").size.height += more;
    list.size.height += more;
    widget("Image_ChatBtn").position.y += more;
    Node& arrow = widget("Image_ShowChat");
    arrow.position.y += more;
    arrow.rotation = expanded ? 180 : 0;
    list.clear(); // the new rows have other heights
    UpDateChatList();
}

} // namespace chat
