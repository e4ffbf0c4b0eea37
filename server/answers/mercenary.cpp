// The mercenary camp has new candidates every day. A new contract ends early in the morning; renewing it adds
// whole days.
#include "game/Network/packet/mercenary.h"

#include <array>

#include "game/Base/times.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryData.h"
#include "game/Network/PacketCmd.h"
#include "server/answers.h"
#include "server/world/army.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/others.h"
#include "server/world/progress.h"

namespace {

constexpr int slots = legion::hiredSlots;

/// For hired mercenaries, `times` is the moment when the contract ends.
struct Camp {
    static constexpr auto name = "camp";
    std::array<MercenaryRecord, slots> hired;
    MercenaryCandidates candidates;
    Count day = 0;
};

} // namespace

OtherLord teamOf(const MercenaryRecord& one) {
    OtherLord team = otherLord(one.onlyID.value);
    team.level = one.level;
    return team;
}

template <>
inline constexpr auto wire<Camp> = fields<&Camp::hired, &Camp::candidates, &Camp::day>;

namespace {

Gains discounted(Gains price, Count rebate) {
    for (CoinAmount& coin : price.coins) coin.count = legion::afterRebate(coin.count, rebate);
    return price;
}

MercenaryRecord recruit(Player& player, Count group) {
    TableRow row = table("mercenarydropgruop").getDataById(group);
    Count sum = 0, kind = 0;
    auto weight = [&](int i) { return std::max<Count>(0, row.number({"Weight_#", i})); };
    for (int i = 1; i <= 20; ++i) sum += weight(i);
    Count roll = player.dice.roll(1, sum);
    for (int i = 1; i <= 20 && roll > 0; ++i)
        if ((roll -= weight(i)) <= 0) kind = row.number({"MercenaryID_#", i});
    MercenaryRecord one;
    one.id = int(table("mercenary").getDataById(kind).number("RobType"));
    one.nColorID = int(table("mercenary").getDataById(kind).number("MercQuality"));
    one.level = std::clamp(player.main.level + 2 * (one.nColorID - 3), 1, 100);
    one.onlyID = MercenaryId(player.newGrid().value);
    OtherLord team = teamOf(one);
    one.iconID = team.generals.at(0);
    one.name = std::string(table("general").getDataById(one.iconID).text("Name")) + "部";
    one.power = power(team.lineUp());
    return one;
}

void recruitAll(Player& player, Legion& legion, Camp& camp) {
    camp.candidates.list.clear();
    for (int i = 1; i <= legion::candidatePositions; ++i)
        if (Count group = legion.effect(E_SCIENCE_TYPE_CORPS_MERCENARY, i))
            camp.candidates.list.push_back(recruit(player, group));
}

/// The camp with today's candidates. The first call of the day replaces yesterday's. Call this only to show
/// the candidates to the lord, not when he hires one: he must get the one he saw.
Camp& campOfToday(Player& player, Legion& legion) {
    Camp& camp = player.stored<Camp>();
    if (dayChanged(player, camp.day)) {
        camp.candidates.refreshed = 0;
        recruitAll(player, legion, camp);
    }
    return camp;
}

bool isOpen(const Player& player, int slot) { return legion::slotIsOpen(slot, player.main); }

Count endOfNight(const Player& player) {
    return player.clock.now() + legion::GetResTime(secondsOfDay(player.clock.date())).seconds;
}

Reply hire(Player& player, Legion&, int place) {
    Camp& camp = player.stored<Camp>();
    MercenaryRecord one = nthOrEmpty(camp.candidates.list, place);
    if (!one.id) return refuse();
    if (!isOpen(player, 1)) return refuse(CampClosed);
    if (std::ranges::count(camp.hired, one.onlyID, &MercenaryRecord::onlyID)) return refuse(AlreadyHired);
    for (int slot = 1; slot <= slots; ++slot) {
        if (camp.hired[slot - 1].id || !isOpen(player, slot)) continue;
        if (pay(player, discounted(price(legion::GetMercenaryHireConsum(one)), legion::GetHireRebate(place))))
            return refuse(CannotPay);
        one.times = endOfNight(player);
        camp.hired[slot - 1] = one;
        return reply();
    }
    return refuse(CampFull);
}

/// The mercenary of a slot, or nullptr.
MercenaryRecord* inSlot(Player& player, int slot) {
    Camp& camp = player.stored<Camp>();
    return slot >= 1 && slot <= slots && camp.hired[slot - 1].id ? &camp.hired[slot - 1] : nullptr;
}

Reply renew(Player& player, Legion&, int slot, int days) {
    MercenaryRecord* one = inSlot(player, slot);
    if (!one) return refuse(MercenaryGone);
    // All contracts end at the same time of day. So if this one is over, the new days count from the last
    // time when contracts ended, not from now.
    Count begin = std::max(one->times, endOfNight(player) - aDay);
    if (days < 1 || days > legion::mostRenewalDays(begin - player.clock.now()))
        return refuse(ContractTooLong);
    if (pay(player, discounted(price(legion::GetXuFeiConsum(*one)), legion::GetRewenRebate(slot)), days))
        return refuse(CannotPay);
    one->times = begin + days * aDay;
    return reply();
}

Reply describe(Player& player, Legion&, int place, MercenaryList list) {
    MercenaryRecord one = nthOrEmpty(player.stored<Camp>().candidates.list, place);
    if (list == MercenaryList::Hired) {
        MercenaryRecord* hired = inSlot(player, place);
        one = hired ? *hired : MercenaryRecord();
    }
    if (!one.id) return refuse(MercenaryGone);
    auto costs = [](const Gains& gains) {
        std::vector<MercenaryCost> out;
        for (const CoinAmount& coin : gains.coins) out.push_back({coin.id, {}, coin.count});
        for (const ItemAmount& item : gains.items) out.push_back({{}, item.id, item.count});
        return out;
    };
    ConsumeId day =
        list == MercenaryList::Hired ? legion::GetXuFeiConsum(one) : legion::GetMercenaryHireConsum(one);
    auto blood = legion::kindOf(one).id<ConsumeId>("BloodCostID");
    MercenaryCampRecord record{costs(price(blood)), costs(price(day)), {}};
    for (const Fighter& fighter : teamOf(one).lineUp())
        record.team.push_back({fighter.ItemID, one.level, one.nColorID});
    return replyFields(record);
}

} // namespace

const MercenaryRecord* mercenary(Player& player, int slot) { return inSlot(player, slot); }

bool hasMercenary(Player& player, int slot) {
    const MercenaryRecord* one = mercenary(player, slot);
    return one && one->times > player.clock.now();
}

void grantMercenary(Player& player, int days) {
    Camp& camp = campOfToday(player, Legion::of(player));
    camp.hired[0] = nthOrEmpty(camp.candidates.list, 1);
    camp.hired[0].times = endOfNight(player) + (days - 1) * aDay;
}

static const Feature mercenaryAnswers([](Answers& answers) {
    onMember(answers, Packet_CorpsYetMercenary, [](Player& player, Legion&) {
        engine::Json::List hired;
        for (MercenaryRecord one : player.stored<Camp>().hired) {
            one.times = std::max<Count>(0, one.times - player.clock.now());
            hired.push_back(one.id ? codec::write(one) : engine::Json::List());
        }
        return reply(engine::Json(hired));
    });
    onMember(answers, Packet_MercenaryRobot, [](Player& player, Legion& legion) {
        return replyFields(campOfToday(player, legion).candidates);
    });
    onMember(answers, Packet_MercenaryRefresh, [](Player& player, Legion& legion) {
        Camp& camp = campOfToday(player, legion);
        if (!isOpen(player, 1)) return refuse(CampClosed);
        bool free = camp.candidates.refreshed < legion::GetFreeRefreshNum();
        if (!free && pay(player, price(legion::GetRefreshConsum()))) return refuse(CampRefreshTooExpensive);
        ++camp.candidates.refreshed;
        recruitAll(player, legion, camp);
        return replyFields(camp.candidates);
    });
    onMember(answers, Packet_MercenaryCamp, describe);
    onMember(answers, Packet_HireMercenary, hire);
    onMember(answers, Packet_MercenaryRenew, renew);
    onMember(answers, Packet_MercenaryFire, [](Player& player, Legion&, int slot) {
        MercenaryRecord* one = inSlot(player, slot);
        if (!one) return refuse();
        *one = {};
        return reply();
    });

    // The lord may be looking at the camp at midnight, when refreshes are free again. Its candidates stay
    // until he asks for new ones, since he may be about to hire one of them.
    answers.eachSecond([](Player& player) {
        Camp& camp = player.stored<Camp>();
        if (!camp.candidates.refreshed || camp.day == today(player)) return;
        camp.candidates.refreshed = 0;
        player.pushBody(MS_C_MERCENARY_RESERVE, replyFields(camp.candidates).body);
    });
});
