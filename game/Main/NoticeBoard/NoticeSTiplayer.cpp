// The strip behind a notice's text is a child of the text, so both move together.
#include "game/Main/NoticeBoard/NoticeSTiplayer.h"

using namespace engine;

namespace notices {

static constexpr float room = 960;
static constexpr Size stripMargins{160, 16};

NoticeSTiplayer::NoticeSTiplayer(const std::string& text, double lingers) : Screen("NoticeCentre") {
    label.setText(text);
    fitStrip();
    label.scale = {.5f, .5f};
    auto leave = [this, lingers] { run(sequence(wait(lingers), removeSelf())); };
    label.run(sequence(
        scaleTo(.25, 1.2f), scaleTo(.25, 1), moveBy(1, {0, 200}), wait(2.5), call(leave), fadeOut(1)));
}

void NoticeSTiplayer::fitStrip() {
    if (label.size.width > room) label.setWrap(room, Align::Middle);
    Node& strip = widget("Image_Strip");
    strip.size = {label.size.width + stripMargins.width, label.size.height + stripMargins.height};
    strip.position = label.area().middle();
}

} // namespace notices
