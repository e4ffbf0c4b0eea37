// The lord's legion with its members, applicants and log, and other legions that he finds in a search.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

enum class CorpsOfficial { Leader, Deputy, Protector, Saintess, Member };

enum class CorpsAdmission { Open, Approval, Closed };

/// A legion as shown in lists.
struct CorpsSummary {
    CorpsId id;
    std::string name;
    int level = 0;
    int people = 0; ///< maximum number of members
    int needLevel = 0;
    ImageId flag;
    int country = 1;
    std::string brief;
    CorpsAdmission limitType = CorpsAdmission::Open;
    int cur_num = 0; ///< current number of members
    int is_tag = 0;  ///< how the player found it: 1 in the list, 2 by its id, 0 among his applications
};
template <>
inline constexpr auto wire<CorpsSummary> =
    fields<&CorpsSummary::id, &CorpsSummary::name, &CorpsSummary::level, &CorpsSummary::people,
           &CorpsSummary::needLevel, &CorpsSummary::flag, &CorpsSummary::country, &CorpsSummary::brief,
           &CorpsSummary::limitType, &CorpsSummary::cur_num>;

/// The lord's own legion.
struct CorpsInfoRecord : CorpsSummary {
    Count m_uContribute = 0;
    Count m_uCorpsMoney = 0; ///< the legion's silver, row 13 of `coin`
    std::string m_notice;
    Count CorpsPower = 0;
};
template <>
inline constexpr auto wire<CorpsInfoRecord> =
    fields<&CorpsInfoRecord::id, &CorpsInfoRecord::name, &CorpsInfoRecord::level, &CorpsInfoRecord::people,
           &CorpsInfoRecord::needLevel, &CorpsInfoRecord::flag, &CorpsInfoRecord::country,
           &CorpsInfoRecord::brief, &CorpsInfoRecord::limitType, &CorpsInfoRecord::m_uContribute,
           &CorpsInfoRecord::m_uCorpsMoney, &CorpsInfoRecord::m_notice, &CorpsInfoRecord::CorpsPower,
           &CorpsInfoRecord::cur_num>;

/// A page of the list of all legions.
struct CorpsPage {
    int page = 1, pages = 1;
    std::vector<CorpsSummary> list;
};
template <>
inline constexpr auto wire<CorpsPage> = fields<&CorpsPage::page, &CorpsPage::pages, &CorpsPage::list>;

struct CorpsApplicant {
    PlayerId userID;
    ImageId faceID; ///< 0: the default portrait
    int level = 0;
    std::string name;
    Count power = 0;
    bool operator==(const CorpsApplicant&) const = default;
};
template <>
inline constexpr auto wire<CorpsApplicant> =
    fields<&CorpsApplicant::userID, &CorpsApplicant::faceID, &CorpsApplicant::level, &CorpsApplicant::name,
           &CorpsApplicant::power>;

/// The pending applications that the lord has sent to legions, and those that his own legion has received.
/// Only the list that was requested last is filled.
struct CorpsApplications {
    std::vector<CorpsSummary> sent;
    std::vector<CorpsApplicant> received;
};

struct CorpsMemberRecord {
    PlayerId userID;
    ImageId faceID; ///< 0: the default portrait
    int level = 0;
    Count power = 0;
    CorpsOfficial position = CorpsOfficial::Member;
    Count lastTime = 0; ///< last seen, in seconds since 1970
    Count seven = 0;    ///< contribution of the last seven days
    Count totalContibute = 0;
    std::string name;
};
template <>
inline constexpr auto wire<CorpsMemberRecord> =
    fields<&CorpsMemberRecord::userID, &CorpsMemberRecord::faceID, &CorpsMemberRecord::level,
           &CorpsMemberRecord::power, &CorpsMemberRecord::position, &CorpsMemberRecord::lastTime,
           &CorpsMemberRecord::seven, &CorpsMemberRecord::totalContibute, &CorpsMemberRecord::name>;

enum class CorpsEvent {
    Joined = 1,
    Left = 2,
    LevelUp = 3,
    Appointed = 4,   ///< `eventParam1` is the new post, a CorpsOfficial
    Removed = 5,     ///< dismissed from a post
    Contributed = 6, ///< `eventParam1` is an amount: above 0 it was donated, otherwise spent
    Founded = 8,
};

/// A line of the legion's log.
struct CorpsEventRecord {
    CorpsEvent eventID{};
    std::string playerName;
    Count eventParam1 = 0; ///< followed by two unused parameters in the message
    Count time = 0;        ///< in seconds since 1970
};
template <>
inline constexpr auto wire<CorpsEventRecord> =
    fields<&CorpsEventRecord::eventID, &CorpsEventRecord::playerName, &CorpsEventRecord::eventParam1, nullptr,
           nullptr, &CorpsEventRecord::time>;

/// The lord as a member of his legion.
struct CorpsPersonRecord {
    PlayerId m_uPlayerID;
    int m_nLevel = 0;
    Count m_nPower = 0;
    ImageId m_nFace;
    CorpsOfficial m_nOfficial = CorpsOfficial::Member;
    Count m_nContributeRecent = 0, m_nContribute = 0;
    Count m_tLastTime = 0;
    std::string m_szName;
    Count m_nLegioCoin = 0;
};
template <>
inline constexpr auto wire<CorpsPersonRecord> =
    fields<&CorpsPersonRecord::m_uPlayerID, &CorpsPersonRecord::m_nLevel, &CorpsPersonRecord::m_nPower,
           &CorpsPersonRecord::m_nFace, &CorpsPersonRecord::m_nOfficial,
           &CorpsPersonRecord::m_nContributeRecent, &CorpsPersonRecord::m_nContribute,
           &CorpsPersonRecord::m_tLastTime, &CorpsPersonRecord::m_szName, &CorpsPersonRecord::m_nLegioCoin>;

enum class CorpsSettingKind {
    Icon = 1,
    Name,
    Admission,
    NeedLevel, ///< the level that new members need: 0 to 100, in steps of 10
    Camp,
    Brief, ///< 3 to 90 bytes, like the notice
    Notice,
};

/// The setting that was changed last, with its new value.
struct CorpsSetting {
    CorpsSettingKind alterID{};
    std::string contetnt;
};
template <>
inline constexpr auto wire<CorpsSetting> = fields<&CorpsSetting::alterID, &CorpsSetting::contetnt>;

/// The kingdom recommended for a new legion, and the power of all three.
struct RecommendedCountry {
    int country = 1;
    Count wei = 1, shu = 1, wu = 1;
};
template <>
inline constexpr auto wire<RecommendedCountry> =
    fields<&RecommendedCountry::country, &RecommendedCountry::wei, &RecommendedCountry::shu,
           &RecommendedCountry::wu>;

extern ServerCache<CorpsInfoRecord> server_CorpsGetInfoDB;
extern ServerCache<CorpsPage> server_CorpsInfoDB;
extern ServerCache<CorpsApplications> server_CorpsGetListDB;
extern ServerCache<CorpsSummary> server_CorpsGetOneInfo; ///< the legion that was last searched for by its id
extern ServerCache<std::vector<CorpsMemberRecord>> server_CorpsMember;
extern ServerCache<std::vector<CorpsEventRecord>> server_CorpsDynamicDB;
extern ServerCache<CorpsPersonRecord> server_CorpsPersonInfo;
extern ServerCache<CorpsSetting> server_CorpsSettingDB;
extern ServerCache<RecommendedCountry> server_GetRecomCountryDB;

/// The name of the coin or item that founding a legion costs.
std::string_view GetCreateCorpsConsumName();
