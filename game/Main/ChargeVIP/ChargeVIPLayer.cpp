// The server may confirm a payment at any time. Before the confirmation it sends the lord's new record, which
// moves the VIP bar. When the player turns a page, the state of the gifts is requested before the new page is
// shown.
#include "game/Main/ChargeVIP/ChargeVIPLayer.h"

#include <algorithm>
#include <utility>

#include <fmt/format.h>

#include "game/Base/templates.h"
#include "game/Common/amounts.h"
#include "game/Common/cornermark.h"
#include "game/Common/markup.h"
#include "game/Main/Item/GetGoodsLayer.h"
#include "game/Network/packet/vip.h"
#include "game/Rules/things.h"
#include "game/Session/payments.h"

using namespace engine;

namespace vip {

namespace {

constexpr TipId topUpFailed{1485};
constexpr int boxTag = 10;
constexpr int openedFrame = 34; ///< from this frame of Animation2 on, the gift box is open
constexpr float boxScale = 1.7f, giftSize = 77, textWidth = 536, amountRoom = 78, pictureSize = 112;

} // namespace

ChargeVIPLayer::ChargeVIPLayer(std::function<void()> returned) : Screen("VIPChargeLayer") {
    onTap("Button_return", [this, returned = std::move(returned)] {
        remove();
        callBack(returned);
    });
    onTap("Button_charge", [this] { toggle(); });

    BarStep now = progressOf(server_mainDB->vip, server_mainDB->VIPExp);
    showBar(now);
    widget<LoadingBar>("Image_43").percent = float(100 * now.fill);
    shownExperience = server_mainDB->VIPExp;
    showProducts();
    UpdateListItem();
    awaitPayment(); // a payment may be pending from an earlier visit
    life.keep(server_mainDB.changed.listen([this](Change) { followRecord(); }));
    life.keep(server_VIPRewardStatusDB.changed.listen([this](Change change) {
        if (!change.asked) widget("Panel_special").visible ? showGift(shownPage) : showProducts();
    }));
}

// The VIP bar.

void ChargeVIPLayer::showBar(const BarStep& step) {
    shownLevel = step.level;
    setNumber("Label_cueVip", step.level);
    setNumber("Label_nextVip", Count(step.level) + 1);
    setText("LabelNum", fmt::format("{}/{}", step.cur, step.need));
    setText("Label_amount", step.yuan(), amountRoom);
    for (auto name : {"Image_nextVip", "Label_chargeword", "Image_gold", "Label_word"})
        subview("Panel_top").setShown(name, !step.top);
}

void ChargeVIPLayer::runBar(std::vector<BarStep> steps) {
    if (steps.empty()) return;
    BarStep step = steps.front();
    steps.erase(steps.begin());
    showBar(step);
    auto& bar = widget<LoadingBar>("Image_43");
    if (step.fromEmpty) {
        bar.percent = 0;
        widget("Label_cueVip").run(sequence(scaleTo(.1, 1.5f), scaleTo(.2, 1)));
    }
    bar.fillTo(float(100 * step.fill), step.seconds, [this, steps] { runBar(steps); });
}

void ChargeVIPLayer::toggle() {
    Packet_VIPRewardStatus.askQuietly(life, {}, [this, back = leadsBack](ReplyId) {
        back ? showProducts() : loadTePanel(firstClaimable(*server_VIPRewardStatusDB, server_mainDB->vip));
    });
}

// The products.

void ChargeVIPLayer::showProducts() {
    setShown("Panel_charge", true);
    setShown("Panel_special", false);
    setText("Button_charge", server_VIPRewardStatusDB->GetGetVIPStatus() ? "领取" : "特权");
    leadsBack = false;
}

void ChargeVIPLayer::UpdateListItem() {
    cards.fill(
        GetReChargeData(), [this](View card, const ChargeRecord& product) { drawProduct(card, product); });
}

void ChargeVIPLayer::drawProduct(View card, const ChargeRecord& product) {
    bool monthly = product.Type != ChargeType::Gold, dragon = product.Type == ChargeType::Dragon;
    Count days = cardDaysLeft(product.Type, *server_mainDB);

    auto& shown = card.widget<Sprite>("Image_item");
    shown.setPicture(picture(product.ResImg));
    shown.scale = Vec{1, 1} * (pictureSize / std::max({1.f, shown.size.width, shown.size.height}));
    card.setText("Label_gold", product.amount());
    card.setNumber("Label_money", product.Price);
    card.setText("Label_describe", days > 0 ? fillTemplate(product.AfterText, {std::to_string(days)})
                                            : fillTemplate(product.Text, {std::to_string(product.Gold)}));
    card.setText("Label_add", fmt::format("赠送:{}", product.AddGold));
    card.setShown("Label_add", product.AddGold != 0 && days == 0);
    card.setNumber("Label_time", days);
    for (auto name : {"Label_time", "Label_39", "Label_41"}) card.setShown(name, days > 0);

    for (auto name : {"Label_word", "Image_3"}) card.setShown(name, !monthly);
    for (auto name : {"Image_name", "Image_type"}) card.setShown(name, monthly);
    card.setPicture(
        "Image_name", dragon ? "Image/imgres/VIPCharge/long.png" : "Image/imgres/VIPCharge/feng.png");
    card.setPicture("Image_type", dragon ? "Image/imgres/VIPCharge/goldCardbtom.png"
                                         : "Image/imgres/VIPCharge/silverCardBtom.png");
    showCornerMark(card, product.Tag);

    card.onTap([this, index = product.Index, listed = sdkProductOf(product)] { buy(index, listed); });
}

void ChargeVIPLayer::buy(int index, std::optional<SdkProduct> listed) {
    if (!paysThroughChannel())
        return Packet_RechargeVIP.ask(life, {index}, [this] { bought(); }, [this](int) { awaitPayment(); });
    if (!listed) return ShowCommonTips(topUpFailed);
    // A double tap must not pay twice, even if the channel and the server take a moment to answer.
    Stage::current().touches.requirePause(widget("ListView_vipItem"));
    SdkPay(listed->pProduct_Price, listed->pProduct_Id, listed->pProduct_Name, listed->Product_Count);
}

/// Called again after each result, since more payments may follow.
void ChargeVIPLayer::awaitPayment() {
    Packet_RechargeVIP.expect(life, [this] { bought(); }, 0, [this](int) { awaitPayment(); });
}

void ChargeVIPLayer::bought() {
    createTimeLayer("购买成功");
    setText("Button_charge", "领取");
    leadsBack = false;
    awaitPayment();
}

void ChargeVIPLayer::followRecord() {
    UpdateListItem(); // at midnight, the month cards have a day less
    if (std::exchange(shownExperience, server_mainDB->VIPExp) == server_mainDB->VIPExp) return;
    runBar(catchUp(shownLevel, server_mainDB->vip, server_mainDB->VIPExp));
}

// The privileges.

void ChargeVIPLayer::turnTo(int level) {
    Packet_VIPRewardStatus.askQuietly(life, {}, [this, level](ReplyId) { loadTePanel(level); });
}

void ChargeVIPLayer::loadTePanel(int level) {
    level = std::clamp(level, 1, highestLevel);
    setShown("Panel_charge", false);
    setShown("Panel_special", true);
    setText("Button_charge", "充值");
    leadsBack = true;
    shownPage = level;

    labelPage(level);
    auto& view = widget<ScrollView>("ScrollView_word");
    view.inner().removeChildren();
    auto& text = view.add(CreateRichTextLabel(
        fmt::format("|color|42,23,18||size|22|{}", GetVIPDataByIndex(level).VipText), textWidth,
        {.size = 22, .line = 1.4f}));
    view.setInnerSize({view.size.width, text.size.height});
    text.anchor = {0, 1};
    text.position = {0, view.inner().size.height};
    view.scrollTo({0, 0});

    setShown("Button_left", level > 1);
    setShown("Button_right", level < highestLevel);
    onTap("Button_left", [this, level] { turnTo(level - 1); });
    onTap("Button_right", [this, level] { turnTo(level + 1); });
    showGift(level);
}

void ChargeVIPLayer::labelPage(int level) {
    setNumber("Label_grade", level);
    setText("Label_title", fmt::format("VIP{}等级特权", level));
    setNumber("Label_left", level - 1);
    setNumber("Label_right", level + 1);
}

void ChargeVIPLayer::showGift(int level) {
    ShowRewardLayer(); // if another box is still opening, its gift appears now
    auto& list = widget<ListView>("ListView_item");
    list.clear();
    auto append = [&list](auto amount) {
        auto slot = std::make_unique<Sprite>();
        slot->size = {giftSize, giftSize};
        slot->fixed = true;
        showReward(*slot, amount);
        list.append(std::move(slot));
    };
    Gains gift = GetVIPRewardInfoByVIP(level);
    std::ranges::for_each(gift.coins, append);
    std::ranges::for_each(gift.items, append);
    list.toStart();

    // The box can be tapped in every state: the server checks whether the gift can be claimed.
    onTap("Image_37", [this, level] { claim(level); });
    widget("Image_37").removeChild(boxTag);
    auto state = GetRewardStatus(level);
    markGift(state);
    if (state == Gift::Taken) {
        Figure& box = newBox();
        box.play("Animation2");
        box.playFrom(openedFrame);
    } else if (state) {
        newBox().play(state == Gift::Ready ? "Animation1" : "Animation3");
    }
}

void ChargeVIPLayer::markGift(std::optional<Gift> state) {
    setShown("Figure_claim", state == Gift::Ready);
    setShown("Image_state", state && state != Gift::Ready);
    setPicture("Image_state", state == Gift::Taken ? "mark/已领取" : "mark/未达成");
}

void ChargeVIPLayer::claim(int level) {
    Packet_VIPReward.ask(life, {level}, [this, level] {
        // The second tap of a double tap would only show the server's refusal.
        Stage::current().touches.requirePause(widget("Image_37"));
        markGift(Gift::Taken);
        // The city's red dot depends on the cache, so the gift is marked there too. `asked` keeps this screen
        // from redrawing the box, which is about to open.
        server_VIPRewardStatusDB.update(
            [level](VIPRewardStatus& gifts) {
                if (level <= std::ssize(gifts)) gifts[level - 1] = Gift::Taken;
            },
            {.asked = true});
        claimedGift = GetVIPRewardInfoByVIP(level);
        Figure& box = newBox();
        box.onMovement = [this](MovementEvent what, const std::string&) {
            if (what == MovementEvent::Complete) ShowRewardLayer();
        };
        box.play("Animation2");
    });
}

void ChargeVIPLayer::ShowRewardLayer() { createGetGoods(life, std::exchange(claimedGift, {})); }

Figure& ChargeVIPLayer::newBox() {
    auto& box = widget("Image_37").replaceChild(std::make_unique<Figure>("VIPbox"), boxTag);
    box.scale = {boxScale, boxScale};
    return box;
}

} // namespace vip
