// The caches of the missions.
#include "game/serverDB/mission.h"

ServerCache<std::vector<MissionRecord>> server_NormalMissionMainLineDB;
ServerCache<DailyMissions> server_NormalMissionDB;
ServerCache<CorpsMissions> server_NormalMissionCorpsDB;
ServerCache<CWarMissions> server_NormalMissionCWarDB;
ServerCache<LevelUpMissions> server_NormalMissionCWarLevelUpDB;
ServerCache<ShiLianMissions> server_NormalMissionCWarShiLianDB;
ServerCache<CWarChanges> server_NormalMissionCWarDBByArray;
ServerCache<CWarChanges> server_NormalMissionCWarLevelUpDBByArray;
ServerCache<CWarChanges> server_NormalMissionCWarShiLianDBByArray;
ServerCache<WorldReleases> server_MissionCountryWarStateDB;
ServerCache<MissionPrompts> server_MissionPromptDB;
