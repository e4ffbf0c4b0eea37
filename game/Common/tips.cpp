// Toasts, and tips without buttons, disappear by themselves. A new toast moves the older texts up; a new tip
// replaces the newest one. Tips with buttons stay until they are answered.
#include "game/Common/tips.h"

#include <fmt/format.h>

#include <ranges>

#include "engine/label.h"
#include "engine/log.h"
#include "game/Base/templates.h"
#include "game/Common/popup.h"
#include "game/Common/widgets.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace {

constexpr const char* stripName = "strip";

/// Reduces the font size of long texts, so that they fit on the parchment.
void write(Label& label, const std::string& text) {
    label.setText(text);
    for (TextStyle style = label.style(); label.size.height > 186 && style.size > 14; label.setStyle(style))
        style.size -= 1;
}

/// Values of `messageType` in the table `message`.
enum { TIPSLAYER_TYPE_NONE, TIPSLAYER_TYPE_BUTTON_ONE, TIPSLAYER_TYPE_BUTTON_TWO };

/// A tip with one or two buttons. Reports which one was pressed, and closes.
class TipDialog : public Screen {
public:
    TipDialog(const DataTable& messages, TipId tip, const std::string& text,
              std::function<void(bool)> answered)
        : Screen("TipsCommonLayer"), answered(std::move(answered)) {
        priority = ENUM_TOUCH_LEVEL_HEROTALK; // in front of loading screens and dialogues too
        write(widget<Label>("Label_Text"), text);
        bool two = messages.getDataById(tip).number("messageType") == TIPSLAYER_TYPE_BUTTON_TWO;
        for (int button : {1, 2}) {
            if (button == 2 && !two) break;
            auto name = fmt::format("Button_{}", button);
            auto& one = widget<Button>(name);
            ::onTap(one, [this, button] { answer(button == 1); });
            one.visible = true;
            if (two) one.position.x = (one.size.width / 2 + 12) * (button == 1 ? -1 : 1);
            auto caption = messages.getDataById(tip).text(name);
            setCaption(one, caption);
            // The button that agrees is gold, whichever side it is on.
            if (declines(caption))
                one.setPictures("kit/secondary", "kit/secondary-pressed", "kit/secondary-disabled");
        }
    }

private:
    void answer(bool first) {
        if (auto callback = std::exchange(answered, {})) callback(first);
        remove();
    }
    std::function<void(bool)> answered;
};

class OkTipLayer : public Popup {
public:
    OkTipLayer(Life& opener, const std::string& text, std::function<void()> done)
        : Popup(opener, "OkTipLayer", "Image_1", "Button_Close") {
        priority = ENUM_TOUCH_LEVEL_GUIDE;
        write(widget<Label>("Label_Text"), text);
        onTap("Button_Ok", [this, done = std::move(done)] {
            remove();
            callBack(done);
        });
    }
};

/// The animation of all short texts: they pop up, stay, rise by `height`, fade and remove themselves.
Action rise(double stay, float height = 200) {
    return sequence(scaleTo(.1, 1.2f), scaleTo(.1, 1), wait(stay),
                    together(moveBy(1, {0, height}), fadeOut(1)), removeSelf());
}

Node* scene() { return Stage::current().scene(); }

/// A text on a coloured strip in the middle of the screen.
std::unique_ptr<Sprite> strip(const std::string& text) {
    auto strip = std::make_unique<Sprite>("kit/strip");
    strip->name = stripName;
    strip->position = Stage::current().visibleArea().middle();
    strip->scale = {.7f, .7f};
    auto label = std::make_unique<Label>(
        "", TextStyle{.font = "title", .size = 24, .colour = {255, 233, 184}, .outlineWidth = 2});
    label->anchor = {.5f, .5f};
    label->setWrap(560, Align::Middle);
    label->setText(text);
    strip->size = {std::max(340.f, label->size.width + 140), label->size.height + 26};
    strip->add(std::move(label));
    return strip;
}

} // namespace

Tips::Tips()
    : arrived(Stage::current().sceneChanged.listen([this] {
          while (!inTransit->children().empty()) scene()->add(inTransit->children().front()->detach());
      })) {}

void Tips::follow(Node& node) {
    node.onScene = [&node, inTransit = std::weak_ptr(inTransit)](SceneEvent event) {
        // This event occurs when the scene leaves the stage, but also when the message itself is removed.
        // Only in the first case does the message still have a parent. It then moves on to the next scene.
        if (auto held = inTransit.lock(); held && event == SceneEvent::Exit && node.parent())
            held->add(node.detach());
    };
}

Node* Tips::show(TipId tip, const std::vector<std::string>& arguments, std::function<void(bool)> answered) {
    const DataTable& messages = table("message");
    std::string text(messages.getDataById(tip).text("messagetext"));
    if (text.empty()) engine::log("unknown tip {}", tip.value);
    if (text.empty() || !scene()) return nullptr;
    if (messages.getDataById(tip).number("number")) text = fillTemplate(text, arguments);

    if (messages.getDataById(tip).number("messageType") != TIPSLAYER_TYPE_NONE) {
        auto dialog = std::make_unique<TipDialog>(messages, tip, text, std::move(answered));
        return dialog->hasAllWidgets()
                   ? &scene()->add(std::move(dialog), layerQuestion_Tag, layerQuestion_Tag)
                   : nullptr;
    }
    for (auto& older : std::views::reverse(scene()->children()))
        if (older->name == stripName) {
            older->remove();
            break;
        }
    Node& shown = scene()->add(strip(text), layerTip_Tag, layerTip_Tag);
    shown.run(rise(1, 0));
    return &shown;
}

void Tips::tip(TipId tip, std::vector<std::string> arguments, std::function<void(bool)> answered) {
    bool ownerless = !answered;
    if (Node* shown = show(tip, arguments, std::move(answered)); shown && ownerless) follow(*shown);
}

void Tips::question(Life& life, TipId tip, std::vector<std::string> arguments,
                    std::function<void(bool)> answered) {
    if (Node* shown = show(tip, arguments, std::move(answered))) removeWhenEnded(life, *shown);
}

void Tips::toast(const std::string& text) {
    if (!scene()) return;
    // Older toasts move up to make room. If one has the same text, the new toast replaces it.
    for (auto& older : std::views::reverse(scene()->children())) {
        if (older->name != stripName) continue;
        bool same = older->find<Label>("")->text() == text;
        older->run(same ? removeSelf() : moveBy(.1, {0, 60}));
        if (same) break;
    }
    Node& shown = scene()->add(strip(text), layerTip_Tag, layerTip_Tag);
    shown.run(rise(1));
    follow(shown);
}

void Tips::waiting(bool shown) {
    if (!shown && overlay) overlay->remove();
    if (!shown || overlay) return;
    auto layout = Layout::load("Image/NetworkLoading.json");
    if (!layout) return;
    layout->priority = ENUM_TOUCH_LEVEL_LOADING;
    // Touches are blocked at once. The ring only appears if the reply takes longer.
    layout->opacity = 0;
    layout->run(sequence(wait(.3), fadeIn(.2)));
    if (Node* ring = layout->find("Image_4")) ring->run(forever(rotateBy(2, 360)));
    follow(*layout);
    Node& holder = scene() && scene()->onStage() ? *scene() : *inTransit;
    overlay = holder.add(std::move(layout), layerLoading_Tag, layerLoading_Tag);
}

void createOkTipLayer(Life& opener, const std::string& text, std::function<void()> done) {
    showPopup<OkTipLayer>(opener, layerTip_Tag, text, std::move(done));
}

Node* GetGuideTipsOK() { return openPopup<OkTipLayer>(); }

void DeleteGuideTipsOK() {
    if (Node* open = GetGuideTipsOK()) open->remove();
}

void createPopTipLayer(const std::string& text, float size, Colour colour, Vec place) {
    if (!scene()) return;
    auto label = createStrokeLabel(text, size, place, colour);
    TextStyle style = label->style();
    style.outlineWidth *= 2; // keeps the text readable in front of figures
    label->setStyle(style);
    label->scale = {.7f, .7f};
    scene()->add(std::move(label), layerTip_Tag, layerTip_Tag).run(rise(.2));
}
