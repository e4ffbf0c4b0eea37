// The mess hall and the charity share this screen. The server does not send the new state after a meal or a
// donation, so the screen updates its own copy; after a purchase it requests the state.
#include "game/Main/Corps/CorpsWelfare/CorpsMessHallLayer.h"

#include <fmt/format.h>

#include "engine/store.h"
#include "game/Base/services.h"
#include "game/Base/times.h"
#include "game/Common/countdown.h"
#include "game/Common/icons.h"
#include "game/Main/ChargeVIP/counts.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"
#include "game/Main/Corps/CorpsTopLayer.h"
#include "game/Main/Corps/CorpsWelfare/welfare.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Corps/price.h"
#include "game/Network/packet/welfare.h"
#include "game/Rules/rewards.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace legion {

namespace {

constexpr TipId eaten{1445}, donated{1446}, usedUp{1053}, stillSomeLeft{1075}, buyQuestion{1631},
    needsVip{1634};
constexpr float wordsRoom = 140;
constexpr int somewhere = 1; ///< a purchase has to name a scene and a point, although there are none here

/// What differs between the mess hall and the charity, apart from how their offers are drawn.
struct Building {
    Science_Type type;
    std::string_view title, countCaption, takeCaption;
    TopBar bar;
    enumVIPFunction extra;
    Count MainDataRecord::* purchasesLeft;
    vip::From from;
};
constexpr Building messHall{
    E_SCIENCE_TYPE_CORPS_MESS, "食堂",          "剩余领取次数:",        "领鸡腿",
    TopBar::Stamina,           eVipFunction_17, &MainDataRecord::VipST, vip::From::MessHall};
constexpr Building charity{
    E_SCIENCE_TYPE_CORPS_DONATE,
    "捐献",
    "剩余捐献次数:",
    "捐献",
    TopBar::Funds,
    eVipFunction_16,
    &MainDataRecord::VipJT,
    vip::From::Charity};

struct Tier {
    int number;
    std::string_view panel, title, coinsPicture;
    Count WelfareRecord::* donations;
};
constexpr Tier tiers[] = {
    {1, "Image_bulebg", "Image/imgres/corps/xiaoxiaoxinyi.png", "Image/imgres/corps/money.png",
     &WelfareRecord::nIntervalTime},
    {2, "Image_yellowbg", "Image/imgres/corps/leshanghaoshi.png", "Image/imgres/corps/moreManey.png",
     &WelfareRecord::nMaxLimite},
    {3, "Image_pink", "Image/imgres/corps/gongdeiwuliang.png", "Image/imgres/corps/mostMoney.png",
     &WelfareRecord::nCurCount}};

void showLine(View line, const std::string& words, const Price& amount) {
    line.node().visible = true;
    line.setText("Label_words", words, wordsRoom);
    showPrice(line, amount);
}

void drawMeal(View panel, const Tier& tier, const WelfareOffer& offer) {
    panel.setShown("Panel_meal", true);
    panel.setText("Label_table", offer.technology.text("TechName"));
    panel.setText("Label_menu", offer.technology.text("TechDes"));
    panel.setIcon("Image_meal", scienceIcon(int(offer.technology.id())));

    Price cost = priceFor(offer.cost);
    panel.setShown("Label_free", tier.number == 1);
    if (tier.number > 1) showLine(panel.subview("Panel_line_2"), fmt::format("消耗{}:", cost.name()), cost);
    CoinAmount meal = nthOrEmpty(GetRewardTable(offer.reward).coins, 1);
    showLine(
        panel.subview("Panel_line_3"), fmt::format("{}:", infoOf(meal.id).name), {meal.id, {}, meal.count});
}

void drawDonation(View panel, const Tier& tier, const WelfareOffer& offer) {
    panel.setShown("Panel_donation", true);
    panel.setPicture("Image_top", tier.title);
    panel.setPicture("Image_content", tier.coinsPicture);

    Price cost = priceFor(offer.cost);
    showLine(panel.subview("Panel_line_1"), fmt::format("慷慨馈赠{}", cost.name()), cost);
    auto coins = GetRewardTable(offer.reward).coins;
    auto gain = [](View line, CoinAmount coin) {
        if (coin.id) showLine(line, fmt::format("增加{}", infoOf(coin.id).name), {coin.id, {}, coin.count});
    };
    gain(panel.subview("Panel_line_2"), nthOrEmpty(coins, 1));
    gain(panel.subview("Panel_line_3"), nthOrEmpty(coins, 2));
}

class CorpsMessHallLayer : public Screen {
public:
    explicit CorpsMessHallLayer(const Building& building) : Screen("CorpsMessHall"), building(building) {
        ShowTopLayer(*this, building.bar);
        onTap("Button_return", [this] { close(); });
        onTap("Image_add", [this] { offerMore(); });
        life.keep(GetScienceUpdate(building.type).changed.listen([this](Change) { loadState(); }));
        life.keep(server_mainDB.changed.listen([this](Change) { showCounts(); }));
        life.keep(server_ScienceLevelDB.changed.listen([this](Change) { UpdateData(); }));
        UpdateData();
        loadState();
    }

private:
    bool servesMeals() const { return building.type == E_SCIENCE_TYPE_CORPS_MESS; }
    int vipFor(const Tier& tier) const { return GetVIPLimit(building.type, tier.number); }
    WelfareOffer offerOf(const Tier& tier) const {
        return GetRewardConsumID(building.type, GetScienceLevel(building.type), tier.number);
    }

    void UpdateData() {
        TableRow technology = GetScienceInfo(building.type, GetScienceLevel(building.type));
        setText("Label_title", building.title);
        setIcon("Image_Corpsicon", scienceIcon(int(technology.id())));
        setText("Label_corpsLevel", fmt::format("{}:", technology.text("TechName")));
        setText("Label_info", technology.text("TechDes"));
        setText("Label_countLabel", building.countCaption);
        for (const Tier& tier : tiers) {
            View panel = subview(tier.panel);
            WelfareOffer offer = offerOf(tier);
            servesMeals() ? drawMeal(panel, tier, offer) : drawDonation(panel, tier, offer);
            panel.setText("Label_vip", fmt::format("VIP等级{}级开启", vipFor(tier)));
            panel.setText("Button_take", building.takeCaption);
            panel.onTap("Button_take", [this, &tier] { take(tier); });
        }
    }

    void loadState() {
        state = *GetScienceUpdate(building.type);
        day.start(state.nMoneyCount, [this](Count left) { setText("Label_time", GetTimeString(left)); });
        showCounts();
    }

    void showCounts() {
        Count left = timesLeft(state);
        setNumber("Label_count", left);
        setGrey("Image_add", left > 0);
        for (const Tier& tier : tiers) {
            View panel = subview(tier.panel);
            bool eatenToday = servesMeals() && state.nMoneyType == tier.number;
            panel.setShown("Button_take", left > 0);
            panel.setShown("Image_Revice", eatenToday);
            panel.setShown("Image_over", left == 0 && !eatenToday);
            panel.setShown("Image_locked", server_mainDB->vip < vipFor(tier));
            panel.setNumber("Label_given", state.*tier.donations);
        }
    }

    void take(const Tier& tier) {
        if (server_mainDB->vip < vipFor(tier))
            return confirm(life, needsVip, {vipFor(tier)}, [this] { leaveForTopUp(); });
        if (timesLeft(state) == 0) return ShowCommonTips(usedUp);
        if (servesMeals())
            Packet_CorpsMessHall.ask(life, {tier.number}, [this, &tier] {
                state.nMoneyType = tier.number;
                taken(eaten);
            });
        else
            Packet_CorpsScienceDonate.ask(life, {tier.number}, [this, &tier] {
                ++state.nMoneyType;
                ++(state.*tier.donations);
                clientStore().set("countFree", timesLeft(state));
                taken(donated);
                // A double tap must not spend the player's gold twice.
                if (priceFor(offerOf(tier).cost).coin == coins::gold)
                    Stage::current().touches.requirePause(subview(tier.panel).widget("Button_take"));
            });
    }

    void taken(TipId thanks) {
        showCounts();
        ShowCommonTips(thanks);
    }

    /// Requests the state first: if a new day has begun, the lord has free attempts again.
    void offerMore() {
        Packet_CorpsScienceUpDate.ask(life, {building.type}, [this] {
            if (timesLeft(state) > 0) return ShowCommonTips(stillSomeLeft);
            vip::CountOffer offer{
                .function = building.extra,
                .purchasesLeft = (*server_mainDB).*building.purchasesLeft,
                .scene = SceneId(somewhere),
                .point = PointIndex(somewhere),
                .gated = true,
                .question = buyQuestion,
                .tooPoor = "金币不足",
                .openTopUp = [this] { leaveForTopUp(); }};
            vip::offerCount(life, offer, [this] { Packet_CorpsScienceUpDate.ask(life, {building.type}); });
        });
    }

    void close() {
        GetConteobile(); // other members may have given to the legion meanwhile
        remove();
    }

    void leaveForTopUp() {
        close();
        vip::GoToVIPLayer(building.from);
    }

    const Building& building;
    WelfareRecord state;
    Countdown day;
};

} // namespace

std::unique_ptr<Screen> CreateMessLayer() { return std::make_unique<CorpsMessHallLayer>(messHall); }
std::unique_ptr<Screen> CreatePresentLayer() { return std::make_unique<CorpsMessHallLayer>(charity); }

} // namespace legion
