// The temple of the spirit beasts. Tributes raise a beast's prestige, which pays for its blessings.
#include "game/Network/packet/spirit.h"

#include "game/Main/Corps/CorpsSpirit/CorpsSpiritLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/Rules/things.h"
#include "server/answers.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/others.h"
#include "server/world/war.h"

namespace {

struct Temple {
    static constexpr auto name = "temple";
    struct Beast {
        Count prestige = 0, tributes = 0, blessings = 0;
    };
    std::vector<Beast> beasts;
    Count day = 0;

    static Temple& of(Player& player);
};

} // namespace

template <>
inline constexpr auto wire<Temple::Beast> =
    fields<&Temple::Beast::prestige, &Temple::Beast::tributes, &Temple::Beast::blessings>;
template <>
inline constexpr auto wire<Temple> = fields<&Temple::beasts, &Temple::day>;

namespace {

Temple& Temple::of(Player& player) {
    auto& temple = player.stored<Temple>();
    if (temple.beasts.empty()) temple.beasts = {{20}, {35}, {0}, {43}, {120}};
    if (dayChanged(player, temple.day))
        for (Beast& beast : temple.beasts) beast.tributes = beast.blessings = 0;
    return temple;
}

bool exists(SpiritBeastIndex beast) { return beast >= SpiritBeast_QingLong && beast <= SpiritBeast_Corps; }

/// The table's row for a beast at the level of the legion's temple.
TableRow rowOf(const Legion& legion, int beast) {
    return legion::GetSpiritInfoByLevel(SpiritBeastIndex(beast), legion.level(E_SCIENCE_TYPE_CORPS_ANIMAL));
}

std::vector<BeastPrestige> prestige(Player& player, const Legion& legion) {
    std::vector<BeastPrestige> all;
    for (const Temple::Beast& beast : Temple::of(player).beasts)
        all.push_back(
            {beast.prestige, beast.prestige >= rowOf(legion, int(all.size()) + 1).number("ReputCost")});
    return all;
}

Reply tribute(Player& player, Legion& legion, SpiritBeastIndex which, TributeKind kind) {
    if (!exists(which)) return refuse();
    Temple::Beast& beast = Temple::of(player).beasts[which - 1];
    Count missing = rowOf(legion, which).number("ReputCost") - beast.prestige;
    if (missing <= 0) return refuse(TributeComplete);
    if (kind == TributeKind::Gold) {
        // The lord would pay for a blessing that he cannot get today.
        if (beast.blessings >= rowOf(legion, which).number("ContributeTimes")) return refuse(AlreadyBlessed);
        Count gold = legion::Tribute(rowOf(legion, which), beast.prestige).gold();
        if (gold < 1 || !player.pay(coins::gold, gold)) return refuse(TributeTooExpensive);
        beast.prestige += missing;
    } else {
        if (beast.tributes >= rowOf(legion, which).number("ContributeTimes")) return refuse(NoTributeLeft);
        ++beast.tributes;
        beast.prestige += std::min(missing, rowOf(legion, which).number("ReputExchange"));
    }
    player.push(MS_C_ANIMAL_GET_PRESTIGE, prestige(player, legion));
    return reply(beast.prestige);
}

/// Only existing teams can be blessed: the lord's own and his mercenaries'.
Reply bless(Player& player, Legion& legion, SpiritBeastIndex which, int team) {
    if (!exists(which)) return refuse(NotYet);
    Temple::Beast& beast = Temple::of(player).beasts[which - 1];
    Count cost = rowOf(legion, which).number("ReputCost");
    if (beast.prestige < cost) return refuse(NotYet);
    if (beast.blessings >= rowOf(legion, which).number("ContributeTimes")) return refuse(AlreadyBlessed);
    if (team != 1 && !hasMercenary(player, team - 1)) return refuse(NoSuchTeam);
    beast.prestige -= cost;
    ++beast.blessings;
    give(player, reward(RewardId(rowOf(legion, which).number("MosterRewardID"))));
    player.push(MS_C_ANIMAL_GET_PRESTIGE, prestige(player, legion));
    return reply();
}

/// Every hour, each beast sets out for a city and arrives there after half an hour; only the first arrives at
/// once. The beasts do not all set out at the same moment.
std::vector<GarrisonEntry> garrisons(Player& player) {
    constexpr Count period = 1800, cycle = 2 * period, ranks = 997;
    const std::vector<CityId> towns = homeTowns(player, countryOf(player));
    std::vector<GarrisonEntry> cities;
    for (int beast = 1; beast <= SpiritBeast_Corps && !towns.empty(); ++beast) {
        Count moment = player.clock.now() + beast * cycle / SpiritBeast_Corps, passed = moment % cycle;
        // The client counts a beast as arrived if the time left equals `period`.
        Count left = beast == 1 || passed >= period ? period : period - 1 - passed;
        // Each beast ranks the towns differently, and is in the one with the highest rank. So it usually
        // stays there when the kingdom gains or loses other towns.
        auto rank = [&](CityId town) {
            return (town.value * 617 + moment / cycle * 31 + beast * ranks / SpiritBeast_Corps) % ranks;
        };
        cities.push_back({SpiritBeastIndex(beast), *std::ranges::max_element(towns, {}, rank), left, period});
    }
    return cities;
}

} // namespace

void addBeastPrestige(Player& player, int beast, Count points) {
    if (exists(SpiritBeastIndex(beast))) Temple::of(player).beasts[beast - 1].prestige += points;
}

static const Feature spiritAnswers([](Answers& answers) {
    onMember(answers, Packet_AniGetPerstige,
             [](Player& player, Legion& legion) { return reply(prestige(player, legion)); });
    onMember(answers, Packet_AniGetInfo, [](Player& player, Legion& legion, SpiritBeastIndex which) {
        if (!exists(which)) return refuse(NoSuchBeast);
        const Temple::Beast& beast = Temple::of(player).beasts[which - 1];
        return replyFields(BeastInfoRecord{
            which, rowOf(legion, which).number("ContributeTimes"), beast.blessings, beast.prestige});
    });
    onMember(answers, Packet_AniTribute, tribute);
    onMember(answers, Packet_AniBless, bless);
    onMember(answers, Packet_AniBHMRobot, [](Player&, Legion& legion) {
        std::vector<RankMatrixEntry> team;
        for (GeneralId general : otherLord(Count(1)).generals)
            team.push_back({general, 40 + 10 * legion.level(E_SCIENCE_TYPE_CORPS_ANIMAL), 5});
        return reply(team);
    });
    onMember(
        answers, Packet_AniCountryInfo, [](Player& player, Legion&) { return reply(garrisons(player)); });
});
