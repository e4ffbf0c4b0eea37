// An emoji ("face") is written as three characters, such as *05. If the text is almost at its length limit,
// some of these characters may be cut off.
#include "game/Main/Chat/ChatFaceLayer.h"

#include <fmt/format.h>

#include "game/Main/Chat/ChatData.h"
#include "game/Main/Chat/ChatLogic.h"

using namespace engine;

namespace chat {

namespace {

constexpr int previewTag = 100;
constexpr Vec bubbleOffset{-25, 0};

std::string currentText() { return Draft(Conversation::current().draft()).text(); }
void write(const std::string& more) { Conversation::current().ReceiveContentInput(currentText() + more); }

std::unique_ptr<Figure> figureOf(int face) {
    auto figure = std::make_unique<Figure>("biaoqing");
    figure->play(fmt::format("biaoqing{:03}", face));
    return figure;
}

} // namespace

ChatFaceLayer::ChatFaceLayer(Life& opener, TextField& box) : Popup(opener, "FaceShowLayer") {
    Conversation& talk = Conversation::current();
    onTap("Panel_FaceShow", [this] { remove(); }, false);
    onTap("Button_Glob", [&box] { box.focus(); });
    onTap("Button_Space", [] { write(" "); });
    onTap("Button_cut", [&talk] { talk.ReceiveContentInput(withoutLastCharacter(currentText())); });
    onTap("Button_Sender", [this, &talk] {
        talk.SendInput();
        // A double tap must not ask for a text if the first tap has emptied the box.
        Stage::current().touches.requirePause(widget("Button_Sender"));
    });
    for (int face = 1; face <= faceCount; ++face) wireFace(face);
    life.keep(Stage::current().resized.listen([this] { arrangeKeys(); }));
    arrangeKeys();
}

void ChatFaceLayer::wireFace(int face) {
    Node& key = widget(fmt::format("Face_{}", face));
    key.add(figureOf(face));
    key.onTouch = [this, face](const Touch& touch) {
        if (touch.phase == TouchPhase::Moved) return;
        Node& bubble = widget("Image_Bubble");
        bubble.removeChild(previewTag);
        bubble.visible = touch.phase == TouchPhase::Began;
        if (touch.phase == TouchPhase::Ended) write(faceCode(face));
        if (!bubble.visible) return;
        bubble.position = fromStage(touch.point) + bubbleOffset;
        bubble.replaceChild(figureOf(face), previewTag).position = widget("place_preview").position;
    };
}

void ChatFaceLayer::arrangeKeys() {
    Rect screen = Stage::current().visibleArea();
    position.y = screen.y;
    float left = screen.x, sixth = screen.width / 6;
    for (auto [name, sixths] :
         {std::pair{"Button_Glob", 1.f},
          {"Button_Face", 1},
          {"Button_Space", 2},
          {"Button_cut", 1},
          {"Button_Sender", 1}}) {
        Node& key = widget(name);
        key.size.width = sixths * sixth;
        key.position.x = left + key.size.width / 2;
        left += key.size.width;
    }
}

} // namespace chat
