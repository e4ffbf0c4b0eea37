// The caches of battles in the country war.
#include "game/serverDB/siege.h"

ServerCache<CityWatch> server_getCountryWarInfo;
ServerCache<WatchedTeams> server_CityWarTeamNum;
ServerCache<std::vector<ListedTeam>> server_FogWarTeam;
ServerCache<CityForces> server_getCityFightCountryInfo;
ServerCache<WarList> server_getWarList;
ServerCache<std::vector<ListedTeam>> server_getWarTCDB;
ServerCache<WarResult> server_countrywarResultDB;
ServerCache<WarResult> server_SingleResultDB;
ServerCache<WarResult> server_BloorOrDefenseResultDB;
ServerCache<std::vector<WarReward>> server_RewardDB;
