// The tavern's prices and free draws are updated from the lord's record. The results of a draw are a child of
// this screen. If the player presses "draw again" there, this screen sends the request and replaces the old
// results.
#include "game/Main/LuckyDraw/LuckyDrawLayer.h"

#include <fmt/format.h>

#include "engine/figure.h"
#include "game/Base/times.h"
#include "game/Common/colors.h"
#include "game/Common/finger.h"
#include "game/Common/tips.h"
#include "game/Common/tutorial.h"
#include "game/Common/widgets.h"
#include "game/Main/ChargeVIP/doors.h"
#include "game/Main/LuckyDraw/LuckyDrawItemLayer.h"
#include "game/Main/LuckyDraw/LuckyDrawLogic.h"
#include "game/Network/packet/luckydraw.h"

using namespace engine;

namespace tavern {

namespace {

constexpr TipId tooLittleGold{1002}, tooLittleSilver{1003};
constexpr int resultsTag = 10;
constexpr double turnSeconds = 3;
constexpr int doorShut = 16; ///< frame of the opening animation that shows the whole door, still closed

void showPrice(Label& label, Price price) {
    label.setText(fmt::format("{}", price.price));
    label.setColour(price.enough ? kit::light : kit::red);
}

} // namespace

LuckyDrawLayer::LuckyDrawLayer(std::optional<PubType> pointedAt)
    : Screen("BuyCardLayer"),
      silver{PubType::Sliver,
             widget("Button_Sliver_One"),
             widget("Button_Sliver_Ten"),
             widget("Image_SliverBg"),
             widget("Figure_SliverDoor"),
             widget<Label>("Label_SliverOneCost"),
             widget<Label>("Label_SliverTenCost"),
             widget<Label>("Label_SliverFreeTimes")},
      gold{PubType::Gold,
           widget("Button_Gold_One"),
           widget("Button_Gold_Ten"),
           widget("Image_GoldBg"),
           widget("Figure_GoldDoor"),
           widget<Label>("Label_GoldOneCost"),
           widget<Label>("Label_GoldTenCost"),
           widget<Label>("Label_GoldFreeTimes")} {
    onTap("Button_Back", [this] { remove(); });
    open(silver);
    open(gold);
    if (pointedAt) GotoManagerCallFuncByJiuGuan(*pointedAt);
}

void LuckyDrawLayer::GotoManagerCallFuncByJiuGuan(PubType type) {
    pointAt(type == PubType::Gold ? gold.one : silver.one);
}

void LuckyDrawLayer::open(Draw& draw) {
    ::onTap(draw.one, [this, &draw] { askDraw(draw.type, oneDraw); });
    ::onTap(draw.ten, [this, &draw] { askDraw(draw.type, tenDraws); });
    draw.rays.run(forever(rotateBy(turnSeconds, 360)));
    if (auto* door = dynamic_cast<Figure*>(&draw.door)) door->stopAt(doorShut);
    life.keep(server_mainDB.changed.listen([this, &draw](Change) { show(draw); }));
    show(draw);
}

void LuckyDrawLayer::show(Draw& draw) {
    const MainDataRecord& lord = *server_mainDB;
    DrawFields fields = drawFieldsOf(draw.type);
    bool free = isFree(draw.type, oneDraw, lord);
    showPrice(draw.oneCost, GetConsumeResult(draw.type, oneDraw, lord));
    showPrice(draw.tenCost, GetConsumeResult(draw.type, tenDraws, lord));
    setCaption(draw.one, free ? "免费" : "买一次");

    if (free) {
        draw.wait.stop();
        draw.waitsFrom.reset();
        return draw.freeTimes.setText(fmt::format("免费次数：{}", lord.*fields.free));
    }
    // The lord's record does not count down: it holds the seconds that the server sent last. If this number
    // has not changed, the countdown continues: restarting it would begin again at the old number.
    Count seconds = lord.*fields.countDown;
    if (std::exchange(draw.waitsFrom, seconds) == seconds) return;
    // When the time is up, the countdown shows 1 second instead of 0 until the server grants the free draw.
    draw.wait.start(seconds, [&draw, least = Count(seconds > 0)](Count left) {
        draw.freeTimes.setText("免费倒计时：" + GetTimeString(std::max(left, least)));
    });
}

void LuckyDrawLayer::askDraw(PubType type, int count) {
    DeleteGuide();
    if (!isFree(type, count, *server_mainDB) && !GetConsumeResult(type, count, *server_mainDB).enough)
        return HandleTipLayer(type);

    // If the connection breaks, the lord may have paid without seeing the results. This screen does not show
    // his balance, so he has to be told, or he might pay again. The tutorial needs no such dialog: it
    // continues by itself, and its finger cannot point at the dialog's button.
    auto lost = [this](int code) {
        if (code == connectionLost && !GetBGuide())
            createOkTipLayer(life, "连接中断，抽取结果未能送达。\n若已抽取，所得在武将与背包中。");
    };
    // `before` is a copy, because the cache already contains the newly drawn generals when the reply arrives.
    Packet_LuckyDraw.ask(
        life, {type, count},
        [this, type, count, before = *server_generalDB] {
            auto results = std::make_unique<LuckyDrawItemLayer>(
                type, count, before, [this, type, count] { askDraw(type, count); });
            if (!results->hasAllWidgets()) return;
            // The results cover the whole screen, so nothing behind them needs to be drawn.
            replaceChild(std::move(results), resultsTag).onScene = [this](SceneEvent event) {
                if (event == SceneEvent::Cleanup) layout->visible = true;
            };
            layout->visible = false;
        },
        lost);
}

void LuckyDrawLayer::HandleTipLayer(PubType type) {
    if (type == PubType::Sliver) return ShowCommonTips(tooLittleSilver);
    confirm(life, tooLittleGold, {}, [] { vip::GoToVIPLayer(vip::From::Tip); });
}

} // namespace tavern
