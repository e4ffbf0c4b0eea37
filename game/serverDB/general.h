// The lord's generals, as the server last told them.
#pragma once

#include <array>
#include <vector>

#include "game/Network/wire.h"
#include "game/serverDB/cache.h"

/// The world-wide id of an owned object; nobody reads it.
using ObjectUID = std::array<Count, 3>;

struct GeneralRecord {
    ::Grid Grid;
    ObjectUID Info01{};
    GeneralId ItemID;

    /// A fighter's values. The battle's arrays have the same order.
    struct Values {
        int MainStay = 0; ///< 1: the lord's own general, who never leaves the formation
        int GoOut = 0;    ///< 1: placed in the formation
        ImageId TempID;
        int PoweType = 0; ///< kind of attack
        int Quality = 0;  ///< aptitude
        Count HitDis = 0;
        Count Init_Lift = 0, Init_gongji = 0, Init_wufang = 0, Init_fafang = 0, Init_duoshan = 0, Init_crit = 0;
        Count Init_shipo = 0, Init_anger = 0, Init_engine = 0;
        Count back_Lift = 0, back_engine = 0;
        Count add_gongji = 0, add_fangyu = 0;
        Count WuLi = 0, ZhiLi = 0, TiLi = 0;
        int Star = 0, Colour = 0, Turn = 0, Lv = 0;
        int danyaoLv = 0;    ///< pill stage: 1 to 9, 10 and above the final one
        int danyaoindex = 0; ///< pill within the stage
        bool operator==(const Values&) const = default;
    } Info02;

    struct Talent {
        int TalentID = 0;
        Count HurtRatio = 0, PyhDefRatio = 0, MagicDefRatio = 0, BloodRatio = 0, DodgeRatio = 0, FatalRatio = 0;
        Count MagicDiscovery = 0, HitRatio = 0;
        bool operator==(const Talent&) const = default;
    } Info03;

    struct Skill {
        int ID = 0, ResID = 0;
        int Skill_hurt_type = 0, Skill_power_type = 0, Skill_site = 0, Skill_type = 0;
        Count Skill_paramete = 0, Skill_ratio = 0, Skill_timecd = 0, Skill_anger_back = 0, Skill_engine_back = 0;
        Count Skill_dis = 0, Skill_buff_times = 0, Skill_buff_cd = 0, Skill_buff_chance = 0;
        bool operator==(const Skill&) const = default;
    } Info04;

    /// How far each of the five relations is solidified, in the first value of each.
    std::array<std::array<Count, 1>, 5> Info05{};

    bool operator==(const GeneralRecord&) const = default;
};

template <>
inline constexpr auto wire<GeneralRecord::Values> = [] {
    using V = GeneralRecord::Values;
    return std::tuple{&V::MainStay, &V::GoOut, &V::TempID, &V::PoweType, &V::Quality, &V::HitDis, &V::Init_Lift,
                      &V::Init_gongji, &V::Init_wufang, &V::Init_fafang, &V::Init_duoshan, &V::Init_crit, &V::Init_shipo,
                      &V::Init_anger, &V::Init_engine, &V::back_Lift, &V::back_engine, &V::add_gongji, &V::add_fangyu,
                      &V::WuLi, &V::ZhiLi, &V::TiLi, &V::Star, &V::Colour, &V::Turn, &V::Lv, &V::danyaoLv, &V::danyaoindex};
}();
template <>
inline constexpr auto wire<GeneralRecord::Talent> = [] {
    using T = GeneralRecord::Talent;
    return std::tuple{&T::TalentID, &T::HurtRatio, &T::PyhDefRatio, &T::MagicDefRatio, &T::BloodRatio,
                      &T::DodgeRatio, &T::FatalRatio, &T::MagicDiscovery, &T::HitRatio};
}();
template <>
inline constexpr auto wire<GeneralRecord::Skill> = [] {
    using S = GeneralRecord::Skill;
    return std::tuple{&S::ID, &S::ResID, &S::Skill_hurt_type, &S::Skill_power_type, &S::Skill_site, &S::Skill_type,
                      &S::Skill_paramete, &S::Skill_ratio, &S::Skill_timecd, &S::Skill_anger_back, &S::Skill_engine_back,
                      &S::Skill_dis, &S::Skill_buff_times, &S::Skill_buff_cd, &S::Skill_buff_chance};
}();
template <>
inline constexpr auto wire<GeneralRecord> =
    std::tuple{&GeneralRecord::Grid, &GeneralRecord::Info01, &GeneralRecord::ItemID, &GeneralRecord::Info02,
               &GeneralRecord::Info03, &GeneralRecord::Info04, &GeneralRecord::Info05};

extern ServerCache<GridList<GeneralRecord>> server_generalDB;
