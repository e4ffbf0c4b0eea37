// Caches that no screen uses yet.
#include "game/serverDB/dormant.h"

ServerCache<std::vector<Parcel>> server_postDB;
ServerCache<MailDetailRecord> server_newMailDB;
ServerCache<CorpsPage> server_VIPRewardDB;
ServerCache<Marked> server_PrisonDB, server_PrisonUseDB, server_RewardGetDB;
ServerCache<Nothing> server_AniMercenary, server_CorpsDB, server_CorpsMessHallDB, server_SignInLuxuryDB;
