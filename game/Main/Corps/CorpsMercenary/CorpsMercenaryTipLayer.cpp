// Candidates and hired mercenaries are shown in the same window. The server checks whether the lord can pay.
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryTipLayer.h"

#include <fmt/format.h>

#include "game/Audio/AudioUtil.h"
#include "game/Base/times.h"
#include "game/Common/countdown.h"
#include "game/Common/popup.h"
#include "game/Common/widgets.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryData.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryLogic.h"
#include "game/Main/Corps/CorpsMercenary/cards.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Corps/price.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/mercenary.h"

using namespace engine;

namespace legion {

namespace {

using Changed = std::function<void()>;

constexpr TipId hiredNow{1461}, dismissQuestion{1463}, hiredAlready{1467};
constexpr int candidateTag = 121, hiredTag = 122, renewalTag = 123;

Price firstCost(const std::vector<MercenaryCost>& costs, Count rebate = fullPrice) {
    const MercenaryCost& cost = nthOrEmpty(costs, 1);
    return {cost.type, cost.id, afterRebate(cost.num, rebate)};
}

class MercenaryRenewLayer : public Popup {
public:
    MercenaryRenewLayer(Life& opener, const MercenaryRecord& hired, int slot, Changed changed)
        : Popup(opener, "CorpsMercenaryXufei", "Image_bg", "Button_68"),
          left(daysRoundedUp(hired.times)),
          most(mostRenewalDays(hired.times)),
          daily(priceFor(GetXuFeiConsum(hired))) {
        showPrice(subview("Panel_curMoney"), {daily.coin, daily.item, daily.held()});
        daily.count = firstCost(server_MercenaryCampInfo->hire, GetRewenRebate(slot)).count;

        days.emplace(widget<Label>("Label_day"), 1, most, [this](Count count) { showDays(count); });
        days->step(widget("Button_least"), -GetDayRebate());
        days->step(widget("Button_sun"), -1);
        days->step(widget("Button_add"), 1);
        days->step(widget("Button_most"), GetDayRebate());
        onTap("Button_xuqi1", [this, slot, changed] {
            Packet_MercenaryRenew.ask(
                life, {slot, int(days->count())},
                [this, changed] {
                    remove();
                    changed();
                    GetConteobile();
                },
                closeIfConnectionLost());
        });
    }

private:
    void showDays(Count count) {
        setText("Label_curDay", fmt::format("该佣兵剩余{}天,续费{}天", left, count));
        showPrice(subview("Panel_cost"), {daily.coin, daily.item, daily.count * count});
        setEnabled("Button_least", count > 1);
        setEnabled("Button_sun", count > 1);
        setEnabled("Button_add", count < most);
        setEnabled("Button_most", count < most);
    }

    const Count left, most;
    Price daily;
    std::optional<Stepper> days;
};

class MercenaryHero : public Popup {
protected:
    MercenaryHero(Life& opener, const MercenaryRecord& mercenary, Count rebate)
        : Popup(opener, "CorpsMercenaryHero", "Image_bg", "Button_return") {
        showLeader(*this, mercenary);
        showTeam(*this, details.team);
        showRebate(subview("Image_discount"), rebate);
        showPrice(subview("Panel_full"), firstCost(details.hire));
        showPrice(subview("Panel_rebated"), firstCost(details.hire, rebate));
    }

    const MercenaryCampRecord details = *server_MercenaryCampInfo;
};

class CandidateLayer : public MercenaryHero {
public:
    CandidateLayer(Life& opener, const MercenaryRecord& candidate, int position, Changed changed)
        : MercenaryHero(opener, candidate, GetHireRebate(position)) {
        ResetTime reset = GetResTime(secondsOfDay(Stage::current().clock.date()));
        setText("Label_time", fmt::format("{}小时{}分", reset.hours, reset.minutes));
        showPrice(subview("Panel_blood"), firstCost(details.blood));
        // The price after the rebate is shown unrounded, unlike all other prices.
        double exact = double(firstCost(details.hire).count) * double(GetHireRebate(position)) / fullPrice;
        subview("Panel_rebated").setText("Label_costNum", fmt::format("{}", exact));

        setShown("Button_cost", true);
        onTap("Button_cost", [this, id = candidate.onlyID, position, changed] {
            if (CheckWhetherOwn(id, *server_MercenaryInfoDB)) return ShowCommonTips(hiredAlready);
            Packet_HireMercenary.ask(
                life, {position}, [this, changed] { hired(changed); }, closeIfConnectionLost());
        });
    }

private:
    void hired(const Changed& changed) {
        AudioUtil::PlayBtnClick();
        remove();
        ShowCommonTips(hiredNow);
        GetConteobile();
        changed();
        Packet_CorpsPersonInfo.ask(opener, {});
    }
};

class HiredLayer : public MercenaryHero {
public:
    HiredLayer(Life& opener, const MercenaryRecord& hired, int slot, Changed changed)
        : MercenaryHero(opener, hired, GetRewenRebate(slot)) {
        showPrice(subview("Panel_blood"), firstCost(details.blood, GetRewenRebate(slot)));
        setShown("Image_end", hired.times <= 0);
        contract.start(hired.times, [this](Count left) { setText("Label_time", roughTime(left)); });

        setShown("Panel_hired", true);
        onTap("Button_fire", [this, slot, changed] {
            confirm(life, dismissQuestion, {}, [this, slot, changed] { dismiss(slot, changed); });
        });
        onTap("Button_xuqi", [this, hired, slot, changed] {
            remove();
            showPopup<MercenaryRenewLayer>(this->opener, renewalTag, hired, slot, changed);
        });
    }

private:
    void dismiss(int slot, const Changed& changed) {
        Packet_MercenaryFire.ask(
            life, {slot},
            [this, changed] {
                remove();
                changed();
            },
            closeIfConnectionLost());
    }

    Countdown contract;
};

class RefreshQuestion : public Popup {
public:
    RefreshQuestion(Life& opener, Count refreshed, std::function<void()> agreed)
        : Popup(opener, "CorpsMercenaryRefresh", "Image_bg") {
        showPrice(*this, priceFor(GetRefreshConsum()));
        setText("Label_refreshnum", fmt::format("(已刷新{}次)", refreshed));
        auto& box = widget<CheckBox>("CheckBox_18");
        box.onChange = remember;
        onTap("Button_cancel", [this] {
            remember(false);
            remove();
        });
        onTap("Button_certain", [this, &box, agreed] {
            remember(box.selected());
            if (box.selected()) SaveTimeStatus(Stage::current().clock.date());
            remove();
            agreed();
        });
    }

private:
    static void remember(bool ticked) {
        SaveCheckBoxStatus(ticked);
        SetRefreshStatus(ticked);
    }
};

} // namespace

void MercenaryInfoLayer(Life& opener, const MercenaryRecord& candidate, int position, Changed changed) {
    showPopup<CandidateLayer>(opener, candidateTag, candidate, position, std::move(changed));
}

void YYbInfo(Life& opener, const MercenaryRecord& hired, int slot, Changed changed) {
    showPopup<HiredLayer>(opener, hiredTag, hired, slot, std::move(changed));
}

void askBeforeRefresh(Life& opener, Count refreshed, std::function<void()> agreed) {
    showPopup<RefreshQuestion>(opener, layerMercenaryRefresh_tag, refreshed, std::move(agreed));
}

} // namespace legion
