// The animations of a draw's results. Each one starts the next when it ends. All of them run on nodes of the
// results screen, so they stop when it is closed or replaced.
#include "game/Main/LuckyDraw/LuckyDrawItemLayer.h"

#include <fmt/format.h>

#include "game/Audio/AudioUtil.h"
#include "game/Common/colors.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Common/itemtip.h"
#include "game/Main/Item/ItemData.h"
#include "game/Main/LuckyDraw/LuckyDrawLogic.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"

using namespace engine;

namespace tavern {

namespace {

constexpr Vec middle{570, 320}, doorAbove{570, 553}, doorway{570, 560};
constexpr double doorRises = .5, flight = .3, raysTurn = 40;
constexpr float doorAboveScale = .44f, landedScale = .68f, heroScale = 1.8f, nameRoom = 168, raysOpacity = 56;
constexpr int blue = 3, purple = 4, orange = 5; ///< values of an item's `quality`
constexpr int lightZ = 55;                      ///< z-order: in front of the icon, behind its count

std::string_view lightOf(int quality) {
    return quality <= blue     ? "wujiangchouqubeijin_l"
           : quality == purple ? "wujiangchouqubeijin_z"
                               : "wujiangchouqubeijin_c";
}

Colour nameColour(int quality) {
    switch (quality) {
        case blue: return kit::blue;
        case purple: return kit::purple;
        case orange: return kit::orange;
    }
    return kit::light;
}

} // namespace

LuckyDrawItemLayer::LuckyDrawItemLayer(PubType type, int count, Generals before, std::function<void()> again)
    : Screen("BuyCardItemLayer"),
      type(type),
      count(count),
      before(std::move(before)),
      cards(cardsOf(*server_LuckyDrawItemDB)) {
    onTap("Button_Confirm", [this] { remove(); });
    onTap("Button_BuyTen", std::move(again));
    setPicture("Image_Success", type == PubType::Gold ? "Image/imgres/luckydraw/success_gold.png"
                                                      : "Image/imgres/luckydraw/success_sliver.png");
    setPicture("Image_Coin", smallIcon(drawFieldsOf(type).coin));
    life.keep(server_mainDB.changed.listen([this](Change) { showOffer(); }));
    showOffer();
    playDoorAnimation();
}

void LuckyDrawItemLayer::showOffer() {
    const MainDataRecord& lord = *server_mainDB;
    bool free = isFree(type, count, lord);
    Price price = GetConsumeResult(type, count, lord);
    setText("Button_BuyTen", count != oneDraw ? "再买十次" : free ? "免费" : "买一次");
    setText("Label_Cost", fmt::format("{}", price.price));
    setColour("Label_Cost", price.enough ? kit::light : kit::red);
    setText("Label_FreeTimes", fmt::format("免费次数:{}", lord.*drawFieldsOf(type).free));
    setShown("Image_NumBg", !free);
    setShown("Label_FreeTimes", free);
}

void LuckyDrawItemLayer::playDoorAnimation() {
    AudioUtil::current().playEffect("sound/door-open");
    GetAnimationByName(
        widget("Panel_Effect"), "chouka_men", type == PubType::Gold ? "Animation3" : "Animation1", middle,
        [this] { beginDealing(); });
}

void LuckyDrawItemLayer::beginDealing() {
    auto& door = widget("Panel_Effect").add<Figure>("chouka_men");
    door.position = middle;
    door.play(type == PubType::Gold ? "Animation4" : "Animation2");
    door.run(together(moveTo(doorRises, doorAbove, easeOut), scaleTo(doorRises, doorAboveScale, easeOut)));
    Node& rays = widget("Image_Rays");
    rays.run(fadeTo(doorRises, raysOpacity));
    rays.run(forever(rotateBy(raysTurn, 360)));
    Node& board = widget("Image_Success");
    board.visible = true;
    board.scale = {};
    board.run(scaleTo(doorRises, 1, easeOut));
    RunItemActiion(1);
}

void LuckyDrawItemLayer::RunItemActiion(int number) {
    auto made = number <= std::ssize(cards) ? Layout::load("BuyCardItem") : nullptr;
    if (!made) return showButtons();

    auto [item, units] = nthOrEmpty(cards, number);
    View card(widget("Panel_Item").add(std::move(made)));
    card.setIcon("Image_Icon", item);
    card.setText("Label_Num", fmt::format("x{}", units));
    card.setText("Label_Name", infoOf(item).name, nameRoom);
    explain(card.widget("Image_Icon"), item);

    auto [place, scale] = placeOf(number, int(cards.size()));
    Node& node = card.node();
    node.name = fmt::format("Item_{}", number);
    node.position = doorway;
    node.scale = {};
    node.run(sequence(together(moveTo(flight, {middle.x + place.x, place.y}),
                               scaleTo(flight, landedScale * scale), rotateBy(flight, 360)),
                      call([this, number, &node] { landed(number, node); })));
    AudioUtil::current().playEffect("sound/card");
}

void LuckyDrawItemLayer::showButtons() {
    setShown("Panel_Btns", true);
    // A player who is still tapping the generals away must not pay for another draw, or close these results.
    for (auto name : {"Button_BuyTen", "Button_Confirm"}) Stage::current().touches.requirePause(widget(name));
}

void LuckyDrawItemLayer::landed(int number, Node& card) {
    ItemId item = nthOrEmpty(cards, number).id;
    GeneralId general = generalOn(item);
    // Generals and the best items keep a light around them.
    if (general || infoOf(item).quality >= orange)
        View(card)
            .widget("Image_Icon")
            .add(std::make_unique<Figure>("shoucitongguan_jiangli"), lightZ, -1)
            .play("duobao_suipian");
    auto goOn = [this, number] { RunItemActiion(number + 1); };
    general ? reveal(general, goOn) : goOn();
}

void LuckyDrawItemLayer::reveal(GeneralId general, std::function<void()> dismissed) {
    auto made = Layout::load("BuyCardShow");
    if (!made) return dismissed();
    setShown("Panel_Show", true);
    Layout& page = widget("Panel_Show").add(std::move(made));
    View show(page);
    int quality = generals::GetGeneralQuality(general);
    show.widget("place_light").add<Figure>("wujiangchouqubeijing").play(lightOf(quality));
    if (generals::GetGeneralType(general) == GeneralType::HuFa)
        show.setPicture("Image_Kind", "Image/imgres/luckydraw/tip_hufa.png");
    show.setText("Label_Name", plateText(generals::GetGeneralNameByTempId(general)));
    show.setColour("Label_Name", nameColour(quality));
    generals::PlayGeneralAnimationByGeneralId(
        general, show.widget("Panel_General"), fight::Ani_attack, heroScale);

    bool owned = before.GetIsHaveWJ(general);
    show.setShown("BtnOk", !owned);
    show.setShown("Panel_Souls", owned);
    show.setText("Label_Souls", fmt::format("已拥有此英雄，为你转换成将魂{}个",
                                            bag::GetItemEventParaC(ItemId(general.value))));
    auto HideWJShow = [this, &page, dismissed] {
        page.remove();
        setShown("Panel_Show", false);
        dismissed();
    };
    owned ? show.onTap("Panel_Ground", HideWJShow, false) : show.onTap("BtnOk", HideWJShow);
    page.play("enter");
    AudioUtil::current().playEffect("sound/reward");
}

} // namespace tavern
