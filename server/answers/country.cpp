// The three kingdoms of the war: their size, level and power.
#include <algorithm>

#include "game/Main/CountryLevel/CountryLevelLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/war.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/world/legion.h"
#include "server/world/others.h"
#include "server/world/war.h"

namespace {

std::array<Count, 3> citiesOf(const War& war) {
    std::array<Count, 3> cities{};
    for (COUNTRY_TYPE country : war::kingdoms)
        cities[country - 1] = std::ranges::count(war.cities, country, &WarCity::Country);
    return cities;
}

/// The state of the war, a row of `countrystate`. 1: the kingdoms are about equal. 2 to 4: Wei, Shu or Wu is
/// weak, and the other two are rivals. 5 to 7: Wei, Shu or Wu is strong, and the other two are allies.
int situationOf(const War& war) {
    auto cities = citiesOf(war);
    Count all = cities[0] + cities[1] + cities[2];
    std::array order{0, 1, 2};
    std::ranges::sort(order, {}, [&](int country) { return cities[country]; });
    auto [weakest, middle, strongest] = order;

    std::array<Count, 8> weights{};
    weights[1] = all / 12;
    weights[2 + weakest] = cities[middle] - cities[weakest];
    weights[5 + strongest] = cities[strongest] - cities[middle];
    weights.at(war.situation) += all / 24; // otherwise a few cities could change it back and forth
    return int(std::ranges::max_element(weights) - weights.begin());
}

void rise(Player& player, CountryStanding& country) {
    country.Exp -= country::GetLevelUpMax(country);
    ++country.Level;
    player.push(MS_C_BS_WAR_COUNTRY_STATE, patternOf(player));
}

Reply describeCountry(Player& player, COUNTRY_TYPE country) {
    if (!war::isKingdom(country)) return refuse();
    const auto& all = War::of(player).countries;
    CountryLevelRecord record;
    static_cast<CountryStanding&>(record) = all[country - 1];
    record.Power = powersOf(player)[country - 1];
    auto army = [&](const char* column, GeneralId& general, std::string& name, int& level) {
        // The table gives only the ids of Wei's armies. The ids of other kingdoms' armies differ only in the
        // ten-thousands digit.
        auto id = war::GetIdByInfo(country, record.Level).number(column) % 10000 + 10000 * country;
        general = otherLord(Count(id + country)).generals.at(0);
        name = table("countryarmy").getDataById(id).text("ArmyName");
        level = int(table("countryarmy").getDataById(id).number("ArmyLv"));
    };
    army("OArmyID", record.NormalId, record.NormalArmyName, record.NormalArmyLv);
    army("EArmyID", record.EliteId, record.ElitedArmyName, record.ElitedArmyLv);
    record.Enemy_1 = all[country % 3];
    record.Enemy_2 = all[(country + 1) % 3];
    return replyFields(record);
}

/// Raises the level of the lord's kingdom.
Reply raiseCountry(Player& player, Legion&, COUNTRY_TYPE country) {
    if (!war::isKingdom(country) || country != countryOf(player)) return refuse();
    CountryStanding& standing = War::of(player).countries[country - 1];
    if (country::mayRise(standing) != country::Rise::Allowed) return refuse();
    rise(player, standing);
    return reply();
}

} // namespace

std::string_view nameOf(COUNTRY_TYPE country) {
    auto rows = table("country").getArrDataByField("Country", country);
    if (!rows.empty()) return rows[0].text("CounName");
    // Only the kingdoms have rows. The other names are those on the client's radar.
    return country == COUNTRY_TYPE_QUN ? "群雄" : country == COUNTRY_TYPE_HUANG ? "黄巾" : "蛮族";
}

void creditCountry(Player& player, Count exp) {
    if (war::isKingdom(countryOf(player))) War::of(player).countries[countryOf(player) - 1].Exp += exp;
}

void growOtherCountries(Player& player) {
    constexpr Count expOfDay = 500; // about as much as the lord earns for his kingdom with a day's missions
    for (CountryStanding& other : War::of(player).countries) {
        if (other.Country == countryOf(player)) continue;
        other.Exp += expOfDay;
        if (country::mayRise(other) == country::Rise::Allowed) rise(player, other);
    }
}

std::array<Count, 3> powersOf(Player& player) {
    constexpr Count ofCity = 45'000;
    auto powers = citiesOf(War::of(player));
    for (Count& power : powers) power *= ofCity;
    if (war::isKingdom(countryOf(player))) powers[countryOf(player) - 1] += player.main.power;
    return powers;
}

CountryPattern patternOf(Player& player) {
    War& war = War::of(player);
    auto country = countryOf(player);
    war.situation = situationOf(war);
    return {war.situation, std::ranges::count(war.cities, country, &WarCity::Country),
            war::isKingdom(country) ? war.countries[country - 1].Level : 1};
}

static const Feature countryAnswers([](Answers& answers) {
    answers.on(Packet_GetCountryLevelUpData, describeCountry);
    onMember(answers, Packet_CountryLevelUpOrder, raiseCountry);
});
