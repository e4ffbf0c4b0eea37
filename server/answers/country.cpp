// The three kingdoms of the war: their size, level and power.
#include "game/Main/CountryLevel/CountryLevelLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/war.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/answers/war.h"
#include "server/world/legion.h"
#include "server/world/others.h"

namespace {

Reply describeCountry(Player& player, COUNTRY_TYPE country) {
    if (!war::isKingdom(country)) return refuse(0);
    const auto& all = War::of(player).countries;
    CountryLevelRecord record;
    static_cast<CountryStanding&>(record) = all[country - 1];
    record.Power = 2'500'000 + record.Exp * 100;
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

/// Raises the level of the kingdom that the lord's legion belongs to. The lord himself may belong to another.
Reply raiseCountry(Player& player, Legion& legion, COUNTRY_TYPE country) {
    if (!war::isKingdom(country) || country != legion.info.country) return refuse(0);
    CountryStanding& standing = War::of(player).countries[country - 1];
    if (country::mayRise(standing) != country::Rise::Allowed) return refuse(0);
    standing.Exp -= country::GetLevelUpMax(standing);
    ++standing.Level;
    player.push(MS_C_BS_WAR_COUNTRY_STATE, patternOf(player));
    return reply();
}

} // namespace

std::string_view nameOf(COUNTRY_TYPE country) {
    auto rows = table("country").getArrDataByField("Country", country);
    return rows.empty() ? "边民" : rows[0].text("CounName");
}

void creditCountry(Player& player, Count exp) {
    if (war::isKingdom(countryOf(player))) War::of(player).countries[countryOf(player) - 1].Exp += exp;
}

CountryPattern patternOf(Player& player) {
    War& war = War::of(player);
    auto country = countryOf(player);
    return {1, std::ranges::count(war.cities, country, &WarCity::Country),
            war::isKingdom(country) ? war.countries[country - 1].Level : 1};
}

static const Feature countryAnswers([](Answers& answers) {
    answers.on(Packet_GetCountryLevelUpData, describeCountry);
    onMember(answers, Packet_CountryLevelUpOrder, raiseCountry);
});
