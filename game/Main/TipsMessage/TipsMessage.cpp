// A help bubble is in front of every screen, dialog and overlay, and takes the touch that closes it.
#include "game/Main/TipsMessage/TipsMessage.h"

#include "engine/stage.h"
#include "engine/widget.h"
#include "game/Common/layers.h"
#include "game/Common/markup.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

void CreateTipsMessage(int kind, int part, int position, Vec point) {
    TableRow found;
    for (TableRow row : table("tips").getArrDataBy2Field("TipsType", kind, "TipsTypePara", part))
        if (row.number("TipsPos") == position) found = row;
    CreateByStr(found.text("TipsValuePara"), float(found.number("TipsWidth")), point);
}

void CreateByStr(std::string_view markup, float width, Vec point) {
    Stage& stage = Stage::current();
    if (!stage.scene()) return;
    // The bubble has its own window, so that a double tap that closes it does not hit what is behind it.
    auto& window = stage.scene()->add(std::make_unique<Window>(), 99999, layerTipsMessage_Tag);
    auto& catcher = window.add<Backdrop>();
    catcher.touchable = true;
    catcher.priority = ENUM_TOUCH_LEVEL_HEROTALK - 1;
    catcher.onTouch = [&window](const Touch& touch) {
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled) window.remove();
    };

    auto text = CreateRichTextLabel(markup, width, {.size = 18, .colour = {255, 244, 218}});
    auto& bubble = catcher.add<Sprite>("Image/imgres/common/tip_bk_01.png");
    bubble.size = {width + 30, text->size.height + 20};
    bubble.anchor = {0, 1};
    Rect screen = stage.visibleArea();
    bubble.position = {std::min(point.x, screen.right() - bubble.size.width - 6),
                       std::max(point.y, screen.y + bubble.size.height + 6)};
    text->position = {20 - bubble.size.width / 2, bubble.size.height / 2 - 10};
    bubble.add(std::move(text));
}
