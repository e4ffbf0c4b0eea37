// The reply to a sign-in does not contain the reward, so the client works out what the popup shows. The
// calendar and the luxury sign-in follow the cache, which is requested again after each sign-in.
#include "game/Main/SignIn/SignInLayer.h"

#include <utility>
#include <variant>

#include <fmt/format.h>

#include "game/Base/services.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Main/ChargeVIP/doors.h"
#include "game/Main/Item/GetGoodsLayer.h"
#include "game/Network/packet/signin.h"
#include "game/Rules/rewards.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/general.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace signin {

namespace {

using Prize = std::variant<ItemAmount, CoinAmount>;

/// The prizes of a reward, currencies first.
std::vector<Prize> prizesOf(const Gains& gains) {
    std::vector<Prize> prizes(gains.coins.begin(), gains.coins.end());
    prizes.insert(prizes.end(), gains.items.begin(), gains.items.end());
    return prizes;
}

Icon iconOf(const Prize& prize) {
    return std::visit(
        [](auto amount) {
            Icon icon(amount.id);
            icon.count = fmt::format("X{}", amount.count);
            return icon;
        },
        prize);
}

Count owned(CoinId coin) { return GetCoinNum(coin); }
Count owned(ItemId item) {
    constexpr int givesGeneral = 6;
    if (table("item").getDataById(item).number("event_type") == givesGeneral)
        return server_generalDB->GetIsHaveWJ(GeneralId(item.value));
    return server_itemDB->GetItemNumberByTempId(item);
}

/// The details of a prize, from a day of the calendar or from the luxury sign-in.
class PrizeDetail : public Popup {
public:
    PrizeDetail(Life& opener, const Prize& prize, std::optional<Day> day = {})
        : Popup(opener, "SignInData", "Image_Detail") {
        onTap("Panel_79", [this] { remove(); }, false);
        std::visit([this](auto amount) { showPrize(amount); }, prize);
        if (std::holds_alternative<CoinAmount>(prize)) setText("Label_content", "获得一定量的货币");
        setShown("Label_Word2", day.has_value());
        setShown("Panel_Vip", day && day->Multi_Require > 0);
        if (!day) return;
        setText("Label_Word2", fmt::format("本月第{}次签到可以领取此次奖励", day->Sign_Times));
        setNumber("Image_42", day->Multi_Require);
        setText("Label_vipreward", fmt::format("可以领取{}倍奖励)", GetVIPStr(day->Multi_Times)));
    }

private:
    template <class Kind>
    void showPrize(Amount<Kind> amount) {
        setIcon("Image_icon", amount.id);
        setText("Label_num", fmt::format("X{}", amount.count));
        setText("Label_name", infoOf(amount.id).name);
        setText("Label_content", infoOf(amount.id).description);
        setMarkup("Label_curNum",
                  fmt::format("|color|233,180,114|当前拥有:|color|25,254,235|{}|color|233,180,114|个",
                              owned(amount.id)));
    }
};

} // namespace

SignInLayer::SignInLayer() : Screen("SignInLayer") {
    onTap("Panel_1", [this] { remove(); }, false);
    onTap("Button_return", [this] { remove(); });
    onTap("Button_daliy", [this] { signDaily(); });
    onTap("Image_button", [this] { signLuxury(); });
    onTap("Button_charge", [this] {
        remove();
        vip::GoToVIPLayer(vip::From::Main);
    });
    life.keep(server_SignInReward.changed.listen([this](Change) { showDaily(), showLuxury(); }));
    // At the end of a month, the new state may arrive while the client's clock still shows the old month.
    run(every(1, [this] {
        if (server_SignInReward->SignInNum == 0 && GetCurDate().month != month) showDaily();
    }));
    showDaily();
    showLuxury();
}

void SignInLayer::showDaily() {
    const SignIn& state = *server_SignInReward;
    Date today = GetCurDate();
    bool newMonth = std::exchange(month, today.month) != today.month;
    auto days = GetMonthNum(today);
    bool open = state.DailyStatus != 1 && state.SignInNum < std::ssize(days);
    setText("Label_already", fmt::format("本月已经签到{}天", state.SignInNum));
    setShown("Button_daliy", open);
    setShown("Label_10", !open);
    calendar.fill(std::move(days), [this](View cell, const Day& day) { drawDay(cell, day); });
    if (newMonth) calendar.scrollTo(state.SignInNum);
}

void SignInLayer::drawDay(View cell, const Day& day) {
    auto prizes = prizesOf(GetRewardTable(day.NPointRewID));
    if (prizes.empty()) return;
    const SignIn& state = *server_SignInReward;
    bool taken = day.Sign_Times <= state.SignInNum;
    cell.setIcon("Image_Prize", iconOf(prizes.front()));
    cell.setShown("Image_Badge", day.Multi_Require != -1);
    cell.setText("Label_Badge", fmt::format("V{}{}倍", day.Multi_Require, GetVIPStr(day.Multi_Times)));
    cell.setShown("Image_Next", state.DailyStatus != 1 && day.Sign_Times - 1 == state.SignInNum);
    cell.setGrey(taken);
    cell.setGrey("Image_Stamp", false);
    cell.setShown("Image_Stamp", taken);
    cell.onTap([this, day, prize = prizes.front()] {
        showPopup<PrizeDetail>(life, layerSignInData_tag, prize, day);
    });
}

void SignInLayer::showLuxury() {
    bool taken = server_SignInReward->LuxStatus == 1, allowed = server_mainDB->vip >= GetVIPLimitLevel();
    setNumber("Label_VIP", GetVIPLimitLevel());
    setShown("Image_button", !taken && allowed);
    setShown("Button_charge", !taken && !allowed);
    setShown("Label_lux", taken);
    luxury.fill(prizesOf(luxuryGains(server_SignInReward->luxury)), [this](View cell, const Prize& prize) {
        MakeHeadIcon(static_cast<Sprite&>(cell.node()), iconOf(prize));
        cell.onTap([this, prize] { showPopup<PrizeDetail>(life, layerSignInData_tag, prize); });
    });
}

void SignInLayer::signDaily() {
    // If a new month began while the screen was open, the new month has no sign-ins yet.
    Date today = GetCurDate();
    int signedDays = today.month == month ? server_SignInReward->SignInNum : 0;
    auto gains = nextReward(today, signedDays, server_mainDB->vip);
    Packet_SignInDaily.ask(life, {}, [this, gains] { received(gains.value_or(Gains{})); });
}

void SignInLayer::signLuxury() {
    Packet_SignInLuxury.ask(life, {}, [this] { received(luxuryGains(server_SignInReward->luxury)); });
}

void SignInLayer::received(const Gains& gains) {
    createGetGoods(life, gains);
    Packet_SignInReward.send({});
}

} // namespace signin
