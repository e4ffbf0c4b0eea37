// Toasts and pop texts live as long as their movement; nobody keeps them. A tip without buttons replaces what
// hangs on the tip tag, a toast lies over it.
#include "game/Common/tips.h"

#include "engine/label.h"
#include "engine/log.h"
#include "game/Base/filled.h"
#include "game/Common/dialog.h"
#include "game/Common/widgets.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace {

/// Long texts are written smaller, so that they stay on the parchment.
void write(Label& label, const std::string& text) {
    label.setText(text);
    for (TextStyle style = label.style(); label.size.height > 186 && style.size > 14; label.setStyle(style))
        style.size -= 1;
}

/// A tip with one or two buttons. It answers which one was pressed, and closes.
class TipDialog : public Screen {
public:
    TipDialog(const DataTable& messages, TipId tip, const std::string& text,
              std::function<void(bool)> answered)
        : Screen("TipsCommonLayer"), answered(std::move(answered)) {
        priority = ENUM_TOUCH_LEVEL_GUIDE; // it may lie over the waiting overlay and the loading screen
        write(widget<Label>("Label_Text"), text);
        bool two = messages.getDataById(tip).number("messageType") == 2;
        for (int button : {1, 2}) {
            if (button == 2 && !two) break;
            auto name = fmt::format("Button_{}", button);
            auto& one = widget<Button>(name);
            ::onTap(one, [this, button] { answer(button == 1); });
            one.visible = true;
            if (two) one.position.x = (one.size.width / 2 + 12) * (button == 1 ? -1 : 1);
            auto caption = messages.getDataById(tip).text(name);
            setCaption(one, caption);
            // Gold goes on, whichever side it stands on.
            if (caption == "取消" || caption == "再想想")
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

class OkTipLayer : public Dialog {
public:
    OkTipLayer(const std::string& text, std::function<void()> done)
        : Dialog("OkTipLayer", "Image_1", "Button_Close") {
        write(widget<Label>("Label_Text"), text);
        onTap("Button_Ok", [this, done = std::move(done)] {
            remove();
            callBack(done);
        });
    }
};

/// Pops up, stays, rises and fades, and takes its parent with it. The rhythm of all short texts.
Action rise(double stay) {
    return sequence(scaleTo(.1, 1.2f), scaleTo(.1, 1), wait(stay), together(moveBy(1, {0, 200}), fadeOut(1)),
                    removeSelf());
}

Node* ground() { return Stage::current().scene(); }

/// A text on a strip of lacquer in the middle of the screen.
std::unique_ptr<Sprite> strip(const std::string& text) {
    auto strip = std::make_unique<Sprite>("kit/strip");
    strip->name = "strip";
    strip->position = Stage::current().screen().middle();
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

void Tips::tip(TipId tip, std::vector<std::string> arguments, std::function<void(bool)> answered) {
    const DataTable& messages = table("message");
    std::string text(messages.getDataById(tip).text("messagetext"));
    if (text.empty()) return engine::log("there is no tip {}", tip.value);
    if (messages.getDataById(tip).number("number")) text = filled(text, arguments);

    if (messages.getDataById(tip).number("messageType")) {
        auto dialog = std::make_unique<TipDialog>(messages, tip, text, std::move(answered));
        if (dialog->whole() && ground()) ground()->add(std::move(dialog), layerTip_Tag + 1, layerTip_Tag + 1);
    } else if (ground()) {
        ground()->put(strip(text), layerTip_Tag).run(rise(1));
    }
}

void Tips::toast(const std::string& text, double) {
    if (!ground()) return;
    for (auto& older : ground()->children()) // they make room; dialogs stay
        if (older->name == "strip") older->run(moveBy(.1, {0, 60}));
    ground()->add(strip(text), layerTip_Tag, layerTip_Tag).run(rise(1));
}

void createOkTipLayer(const std::string& text, std::function<void()> done) {
    showDialog<OkTipLayer>(text, std::move(done));
}

Node* GetGuideTipsOK() { return openDialog<OkTipLayer>(); }

void DeleteGuideTipsOK() {
    if (Node* open = GetGuideTipsOK()) open->remove();
}

void popText(const std::string& text, Colour colour, Vec place, float size) {
    if (!ground()) return;
    auto label = createStrokeLabel(text, size, place, colour);
    label->scale = {.7f, .7f};
    ground()->add(std::move(label), layerTip_Tag, layerTip_Tag).run(rise(.2));
}

void Tips::waiting(bool wanted) {
    shown = wanted;
    later.cancel();
    if (!wanted) {
        if (overlay) overlay->remove();
        return;
    }
    if (overlay || !ground()) return;
    auto layout = Layout::load("Image/NetworkLoading.json");
    if (!layout) return;
    layout->priority = -1;
    // Touches are held back at once; the ring is for answers that let one wait.
    layout->opacity = 0;
    layout->run(sequence(wait(.3), fadeIn(.2)));
    if (Node* ring = layout->find("Image_4")) ring->run(forever(rotateBy(2, 360)));
    layout->onScene = [this](SceneEvent event) {
        // The scene has gone and the answer has not come: on to the next one.
        if (event == SceneEvent::Cleanup && shown)
            later = Stage::current().scheduler.after(0, [this] { waiting(shown); });
    };
    overlay = ground()->add(std::move(layout), layerLoading_Tag, layerLoading_Tag);
}
