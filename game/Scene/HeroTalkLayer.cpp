// The story's dialogue box. It shows one row of `herotalk` at a time, with the speaker large and the listener
// small. It gets touches before the tutorial's layer, so that the player can tap through a dialogue while
// that layer covers the screen.

#include <fmt/format.h>

#include "game/Common/markup.h"
#include "game/Common/popup.h"

#include "game/Scene/doors.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace story {
namespace {

constexpr int talkZ = 2000, textTag = 1;
constexpr double opening = .5, closing = .5, betweenTaps = .1; ///< seconds
constexpr float listenerSize = .7f, textWidth = 900, nameRoom = 196;
constexpr Colour listenerShade{170, 170, 170};
constexpr std::string_view lordsPicture = "zhujue";

std::string portrait(std::string_view name) {
    if (name == lordsPicture)
        name = server_mainDB->gender == 2 ? "banshenxiang_nvzhu" : "banshenxiang_nanzhu";
    // The content check reads the names of all other portraits from `herotalk`. The lord's portraits:
    // {} = banshenxiang_nvzhu banshenxiang_nanzhu
    return fmt::format("Image/imgres/hero/body_img/{}.png", name);
}

class HeroTalkLayer : public Screen {
public:
    HeroTalkLayer(TableRow first, std::function<void()> done, TalkStep step)
        : Screen("Image/HeroTalkLayer.json"), done(std::move(done)), step(std::move(step)) {
        if (!hasAllWidgets()) return;
        priority = ENUM_TOUCH_LEVEL_HEROTALK;
        onTap("Image_dusk", [this] { goOn(); }, false);
        for (auto side : {"Panel_left", "Panel_right"})
            subview(side)
                .widget("Image_more")
                .run(forever(sequence(moveBy(.4, {0, -6}, easeInOut), moveBy(.4, {0, 6}, easeInOut))));
        layout->play("Animation0");
        run(sequence(wait(opening), call([this, first] { TalkLogic(first); })));
    }

    /// Closes the box, then calls `done`.
    void end() {
        auto then = std::exchange(done, {});
        remove();
        callBack(then);
    }

private:
    void TalkLogic(TableRow row) {
        shown = row;
        locked = false;
        bool left = row.number("side") == 1;
        widget("Panel_all").visible = true;
        widget("Panel_left").visible = left;
        widget("Panel_right").visible = !left;
        showPerson(widget<Sprite>("Image_Hero_left"), row.text("left_img"), left, 1);
        showPerson(widget<Sprite>("Image_Hero_right"), row.text("right_img"), !left, -1);

        View side = subview(left ? "Panel_left" : "Panel_right");
        bool lord = (left ? row.text("left_img") : row.text("right_img")) == lordsPicture;
        side.setText(
            "Label_name", lord ? std::string_view(server_mainDB->name) : row.text("hero_name"), nameRoom);
        auto text = CreateRichTextLabel(row.text("text"), textWidth, {.line = 1.6f});
        text->anchor = {0, .5f};
        side.widget("Place_text").replaceChild(std::move(text), textTag);
        callBack(step, row.id<TalkId>(), row.id<TalkId>("next_id"));
    }

    static void showPerson(Sprite& figure, std::string_view who, bool speaks, float facing) {
        float size = speaks ? 1 : listenerSize;
        figure.setPicture(portrait(who));
        figure.scale = {size * facing, size};
        figure.tint = speaks ? white : listenerShade;
    }

    void goOn() {
        if (locked) return;
        TableRow next = table("herotalk").getDataById(shown.id<TalkId>("next_id"));
        if (next) {
            TalkLogic(next);
            run(sequence(wait(betweenTaps), call([this] { locked = false; })));
        } else {
            widget("Panel_all").visible = false;
            layout->play("Animation1");
            run(sequence(wait(closing), call([this] { end(); })));
        }
        locked = true;
    }

    std::function<void()> done;
    TalkStep step;
    TableRow shown;
    bool locked = true; ///< while set, taps do nothing
};

} // namespace

void createHeroTalkUI(Life& opener, TalkId talk, std::function<void()> done, TalkStep step) {
    // Closing a box calls its `done`, which may open another one.
    while (auto* older = openScreen<HeroTalkLayer>(layerHeroTalk_Tag)) older->end();
    auto then = opener.guard([done = std::move(done)] { callBack(done); });
    TableRow first = table("herotalk").getDataById(talk);
    auto* box = first ? showScreen<HeroTalkLayer>(layerHeroTalk_Tag, first, then, std::move(step)) : nullptr;
    if (!box) return then();
    box->z = talkZ;
    removeWhenEnded(opener, *box);
}

} // namespace story
