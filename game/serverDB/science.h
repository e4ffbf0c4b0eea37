// The legion's technologies: their levels, and the latest change to one of them.
#pragma once

#include <string_view>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

enum Science_Type : int {
    E_SCIENCE_TYPE_CORPS_TREE = 1, ///< the headquarters, with the divine tree
    E_SCIENCE_TYPE_CORPS_MEMBER,
    E_SCIENCE_TYPE_CORPS_OFFICER,
    E_SCIENCE_TYPE_CORPS_MESS,
    E_SCIENCE_TYPE_CORPS_DONATE,
    E_SCIENCE_TYPE_CORPS_SHOP,
    E_SCIENCE_TYPE_CORPS_MERCENARY,
    E_SCIENCE_TYPE_CORPS_ANIMAL,
    E_SCIENCE_TYPE_CORPS_TASK,
    E_SCIENCE_TYPE_CORPS_EVENT,
    E_SCIENCE_TYPE_CORPS_STORAGE, ///< the prison, despite the name
    E_SCIENCE_TYPE_CORPS_BATTLE,
};

struct ScienceRecord {
    Science_Type m_nType{};
    int m_nLevel = 0;
    int m_bValid = 0;
    Count m_time = 0;      ///< seconds of research left when the reply came
    Count m_CurAmount = 0; ///< payments made towards the next level
};
template <>
inline constexpr auto wire<ScienceRecord> =
    fields<&ScienceRecord::m_nType, &ScienceRecord::m_nLevel, &ScienceRecord::m_bValid,
           &ScienceRecord::m_time, &ScienceRecord::m_CurAmount>;

struct ScienceLevelUp {
    Science_Type type{};
    int level = 0;
};
template <>
inline constexpr auto wire<ScienceLevelUp> = fields<&ScienceLevelUp::type, &ScienceLevelUp::level>;

struct ScienceAsset {
    Science_Type type{};
    Count amount = 0; ///< payments made towards the next level
};
template <>
inline constexpr auto wire<ScienceAsset> = fields<&ScienceAsset::type, &ScienceAsset::amount>;

/// The technologies by type: `nthOrEmpty(*server_ScienceLevelDB, E_SCIENCE_TYPE_CORPS_MESS).m_nLevel`.
extern ServerCache<std::vector<ScienceRecord>> server_ScienceLevelDB;
/// The technology that has just reached a new level. `server_ScienceLevelDB` is updated first.
extern ServerCache<ScienceLevelUp> server_ScienceLevelUpDB;
extern ServerCache<ScienceAsset> server_ScienceAssetDB;
extern ServerCache<Count> server_CorpsScienceUpDB; ///< duration of the latest research, in seconds
extern ServerCache<Count> server_ScienceSpeedUp;   ///< seconds left after a research was sped up

/// A technology's name; "" if it has none.
std::string_view GetScienceUpFailedName(Science_Type type);
