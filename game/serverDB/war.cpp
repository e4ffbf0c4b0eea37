// The caches of the country war, and the packed form in which its cities are sent.
#include "game/serverDB/war.h"

WarMapFlag g_IsUnlockCountryWar{ClearOn::AnotherWar};
ServerCache<WarCities> server_CountryWarAllMesDB{ClearOn::AnotherWar};
ServerCache<FogSlots> server_CountryWarMistyMesDB{ClearOn::AnotherWar};
ServerCache<GridList<ExpeditionEvent>> server_CountryWarExpeditionMesDB{ClearOn::AnotherWar};
ServerCache<CountryPattern> server_CountryPattern{ClearOn::AnotherWar};
ServerCache<Blessings> server_CountryAnimalBuffDB{ClearOn::AnotherWar};
ServerCache<WarTeams> server_CountryWarTeamMesDB{ClearOn::AnotherWar};
ServerCache<TeamContracts> server_CountryWarTeamLifeDB{ClearOn::AnotherWar};
ServerCache<std::array<CityId, warTeams>> server_CountryWarTeamOrderDB{ClearOn::AnotherWar};
ServerCache<WarPlayerRecord> server_CountryWarPalyerInfoDB{ClearOn::AnotherWar};
ServerCache<CountryLevelRecord> server_countryLevelUpDB{ClearOn::AnotherWar};

static constexpr std::size_t bits = 32, spare = 2;
static constexpr std::int64_t firstMissing = 168, missing = 2;

std::optional<WarCities> WarCities::unpack(const PackedCities& packed) {
    std::size_t count = packed.owners.size();
    if (packed.flags.size() != count || packed.states.size() * bits != count + spare) return {};
    WarCities cities;
    for (std::size_t i = 0; i < count; ++i) {
        // The server may send `states` as signed numbers, so they are made unsigned before the shift.
        bool burns = std::uint32_t(packed.states[i / bits]) >> i % bits & 1;
        cities.push_back({burns ? COUNTRYWAR_CITY_BURN : COUNTRYWAR_CITY_PEACE, packed.owners[i]});
        cities.back().setFlags(int(packed.flags[i]));
    }
    return cities;
}

PackedCities WarCities::pack() const {
    PackedCities packed;
    packed.states.resize((size() + spare) / bits);
    for (std::size_t i = 0; i < size(); ++i) {
        const WarCity& city = (*this)[i];
        if (city.State == COUNTRYWAR_CITY_BURN) packed.states[i / bits] |= std::int64_t(1) << i % bits;
        packed.flags.push_back(city.flags());
        packed.owners.push_back(city.Country);
    }
    return packed;
}

const WarCity* WarCities::find(CityId city) const {
    if (city.value >= firstMissing && city.value < firstMissing + missing) return nullptr;
    std::int64_t position = city.value < firstMissing ? city.value : city.value - missing;
    return position < 1 || position > std::ssize(*this) ? nullptr : &(*this)[position - 1];
}

void UpdateCityMistyState(FogId region) {
    if (exists(region)) server_CountryWarMistyMesDB.edit()[region.value].MistyIndex = -1;
}

const TeamRecord* WarTeams::find(TeamId team) const {
    auto found = std::ranges::find(*this, team, &TeamRecord::TeamIndex);
    return found == end() ? nullptr : &*found;
}

void WarTeams::put(TeamRecord team) {
    auto place = std::ranges::lower_bound(*this, team.TeamIndex, {}, &TeamRecord::TeamIndex);
    if (place == end() || place->TeamIndex != team.TeamIndex) place = insert(place, TeamRecord());
    *place = std::move(team);
}
