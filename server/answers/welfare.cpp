// The legion's welfare: the divine tree, the mess hall and donations.
#include "game/Network/packet/welfare.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "game/Base/times.h"
#include "game/Main/Corps/CorpsWelfare/welfare.h"
#include "game/Network/PacketCmd.h"
#include "game/Rules/things.h"
#include "server/answers.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/missionsets.h"
#include "server/world/progress.h"

namespace {

struct Welfare {
    static constexpr auto name = "welfare";
    Count planted = 0; ///< when the tree began to grow
    Count day = 0;     ///< the day to which the members below refer
    int meal = 0;      ///< number of the dining table at which the lord has eaten, or 0
    std::array<Count, legion::bestTier> donations{};
    Count forgiven = 0; ///< donations that no longer count, because the lord paid to donate again

    static Welfare& of(Player& player) {
        auto& welfare = player.stored<Welfare>();
        if (dayChanged(player, welfare.day)) welfare.meal = 0, welfare.donations = {}, welfare.forgiven = 0;
        if (!welfare.planted || welfare.planted > player.clock.now())
            welfare.planted = player.clock.now() - 6 * anHour;
        return welfare;
    }
    Count donated() const { return std::accumulate(donations.begin(), donations.end(), -forgiven); }
};

} // namespace

template <>
inline constexpr auto wire<Welfare> =
    fields<&Welfare::planted, &Welfare::day, &Welfare::meal, &Welfare::donations, &Welfare::forgiven>;

namespace {

WelfareRecord tree(Player& player, const Legion& legion) {
    auto effect = [&](int value) { return legion.effect(E_SCIENCE_TYPE_CORPS_TREE, value); };
    // Each level of the tree has its own reward. The technology gives the reward's id for level 1; the ids
    // for the next levels follow without gaps.
    RewardId reward(effect(5) + legion.level(E_SCIENCE_TYPE_CORPS_TREE) - 1);
    WelfareRecord state{E_SCIENCE_TYPE_CORPS_TREE, effect(2), effect(3), effect(1), effect(4), 0, reward};
    Count step = std::max<Count>(1, state.nIntervalTime * 60);
    Count grown = player.clock.now() - Welfare::of(player).planted;
    // The client assumes that the tree is ripe after a whole number of steps, each worth `nMoneyCount`. If
    // `nMaxLimite` is not a multiple of this, the first step also adds the remainder.
    Count spare = grown < step ? 0 : state.nMaxLimite % std::max<Count>(1, state.nMoneyCount);
    state.nCurCount = std::min(state.nMaxLimite, spare + grown / step * state.nMoneyCount);
    state.nNextTime = state.nCurCount < state.nMaxLimite ? step - grown % step : 0;
    return state;
}

WelfareRecord stateOf(Player& player, const Legion& legion, Science_Type building) {
    const Welfare& welfare = Welfare::of(player);
    switch (building) {
        case E_SCIENCE_TYPE_CORPS_TREE: return tree(player, legion);
        case E_SCIENCE_TYPE_CORPS_MESS: return {building, welfare.meal, untilTomorrow(player)};
        case E_SCIENCE_TYPE_CORPS_DONATE:
            return {building,
                    welfare.donated(),
                    untilTomorrow(player),
                    welfare.donations[0],
                    welfare.donations[1],
                    welfare.donations[2]};
        default: return {};
    }
}

/// Takes the price of a meal or a donation and gives its reward. `tier` is the number of the dining table in
/// the mess hall, or the size of the donation, from 1 to 3. Returns why the lord cannot have it, or 0.
Reason buyWelfare(Player& player, const Legion& legion, Science_Type building, int tier) {
    if (player.main.vip < legion::GetVIPLimit(building, tier)) return VipTooLow;
    legion::WelfareOffer offer = legion::GetRewardConsumID(building, legion.level(building), tier);
    if (Reason why = pay(player, price(offer.cost))) return why;
    give(player, reward(offer.reward));
    return {};
}

} // namespace

bool usedWelfare(Player& player, int function) {
    const Welfare& welfare = Welfare::of(player);
    return function == eVipFunction_17 ? welfare.meal > 0 : welfare.donated() > 0;
}

void allowWelfareAgain(Player& player, int function) {
    Welfare& welfare = Welfare::of(player);
    if (function == eVipFunction_17) welfare.meal = 0;
    if (function == eVipFunction_16) welfare.forgiven += welfare.donated();
}

static const Feature welfareAnswers([](Answers& answers) {
    onMember(answers, Packet_CorpsScienceUpDate, [](Player& player, Legion& legion, Science_Type building) {
        WelfareRecord state = stateOf(player, legion, building);
        return state.t_type ? replyFields(state) : refuse(NoSuchBuilding);
    });

    onMember(answers, Packet_CorpsTreeGet, [](Player& player, Legion& legion) {
        WelfareRecord ripe = tree(player, legion);
        if (ripe.nCurCount < 1) return refuse(NotYet);
        Count percent = purchasesAllowed(player, eVipFunction_18);
        TreeHarvestRecord harvest{CoinId(ripe.nMoneyType), ripe.nCurCount,
                                  ripe.nCurCount * std::max<Count>(0, percent - 100) / 100, ripe.nRewardID};
        give(player, harvest.nMoneyType, harvest.nMoneyNum + harvest.nVIPNum);
        Welfare::of(player).planted = player.clock.now();
        return replyFields(harvest);
    });

    onMember(answers, Packet_CorpsMessHall, [](Player& player, Legion& legion, int where) {
        Welfare& welfare = Welfare::of(player);
        if (where < 1 || where > legion::bestTier || welfare.meal) return refuse(NotYet);
        if (Reason why = buyWelfare(player, legion, E_SCIENCE_TYPE_CORPS_MESS, where)) return refuse(why);
        welfare.meal = where;
        return reply();
    });

    onMember(answers, Packet_CorpsScienceDonate, [](Player& player, Legion& legion, int tier) {
        Welfare& welfare = Welfare::of(player);
        if (tier < 1 || tier > legion::bestTier || welfare.donated() >= legion::GetDonateNum())
            return refuse(DoneForToday);
        const Count& contribution = *player.balanceOf(coins::contribution);
        Count before = contribution;
        if (Reason why = buyWelfare(player, legion, E_SCIENCE_TYPE_CORPS_DONATE, tier)) return refuse(why);
        countDeed(player, Deed::Donation, {}, contribution - before);
        ++welfare.donations[tier - 1];
        return reply(tier, welfare.donated());
    });

    // The lord may be looking at the mess hall or the charity at midnight, when he can eat and donate again.
    answers.eachSecond([](Player& player) {
        Count known = player.stored<Welfare>().day;
        const Legion& legion = Legion::of(player);
        if (!legion || !known || known == today(player)) return;
        for (Science_Type building : {E_SCIENCE_TYPE_CORPS_MESS, E_SCIENCE_TYPE_CORPS_DONATE})
            player.pushBody(MS_C_CORPS_SCIENCE_UPDATE, replyFields(stateOf(player, legion, building)).body);
    });
});
