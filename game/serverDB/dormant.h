// Records that the servers can send but the game does not use yet.
#pragma once

#include <string>
#include <vector>

#include "game/serverDB/corps.h"
#include "game/serverDB/gains.h"
#include "game/serverDB/mail.h"

struct Parcel {
    Count postid = 0;
    int posttype = 0, state = 0;
    Count posttime = 0, abandontime = 0;
    std::string posttitle, postdescribe;
    std::vector<CoinAmount> coin;
    std::vector<ItemAmount> intem;
};
template <>
inline constexpr auto wire<Parcel> =
    fields<&Parcel::postid, &Parcel::posttype, &Parcel::state, &Parcel::posttime, &Parcel::abandontime,
           &Parcel::posttitle, &Parcel::postdescribe, &Parcel::coin, &Parcel::intem>;

struct Marked {
    Count id = 0;
    std::string name;
    int flag = 0;
};
template <>
inline constexpr auto wire<Marked> = fields<&Marked::id, &Marked::name, &Marked::flag>;

struct Nothing {};

extern ServerCache<std::vector<Parcel>> server_postDB;
extern ServerCache<MailDetailRecord> server_newMailDB;
extern ServerCache<CorpsPage> server_VIPRewardDB;
extern ServerCache<Marked> server_PrisonDB, server_PrisonUseDB, server_RewardGetDB;
extern ServerCache<Nothing> server_AniMercenary, server_CorpsDB, server_CorpsMessHallDB,
    server_SignInLuxuryDB;
