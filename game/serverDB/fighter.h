// A fighter's values, as the servers compute them: for the lord's generals, and for everybody in a battle
// that a server has prepared.
#pragma once

#include <array>
#include <cmath>

#include "game/Base/ids.h"
#include "game/Base/wire.h"

struct FighterValues {
    bool MainStay = false;  ///< whether this is the lord himself
    bool GoOut = false;     ///< whether he is in the formation
    int TempID = 0;         ///< his figure, a row of `AnimationData`
    int PoweType = 0;       ///< kind of attack
    int Quality = 0;        ///< aptitude
    double HitDis = 0;      ///< attack range
    double Init_Lift = 0;   ///< maximum life
    double Init_gongji = 0; ///< attack
    double Init_wufang = 0; ///< physical defence
    double Init_fafang = 0; ///< spell defence
    Count Init_duoshan = 0; ///< dodge
    Count Init_crit = 0;
    Count Init_shipo = 0; ///< insight
    Count Init_anger = 0;
    Count Init_engine = 0;
    Count back_Lift = 0; ///< healed after each wave, in percent of his full life
    Count back_engine = 0;
    Count add_gongji = 0; ///< penetration
    Count add_fangyu = 0; ///< damage reduction
    int WuLi = 0;         ///< might
    int ZhiLi = 0;        ///< intellect
    int TiLi = 0;         ///< constitution
    int Star = 0;         ///< destiny stars
    int Colour = 0;
    int Turn = 0; ///< rebirths
    int Lv = 0;
    int danyaoLv = 0;    ///< pill stage: 0 (none) to 10 (the last); higher values count as 10
    int danyaoindex = 0; ///< pills taken in this stage

    bool operator==(const FighterValues&) const = default;
};
template <>
inline constexpr auto wire<FighterValues> =
    fields<&FighterValues::MainStay, &FighterValues::GoOut, &FighterValues::TempID, &FighterValues::PoweType,
           &FighterValues::Quality, &FighterValues::HitDis, &FighterValues::Init_Lift,
           &FighterValues::Init_gongji, &FighterValues::Init_wufang, &FighterValues::Init_fafang,
           &FighterValues::Init_duoshan, &FighterValues::Init_crit, &FighterValues::Init_shipo,
           &FighterValues::Init_anger, &FighterValues::Init_engine, &FighterValues::back_Lift,
           &FighterValues::back_engine, &FighterValues::add_gongji, &FighterValues::add_fangyu,
           &FighterValues::WuLi, &FighterValues::ZhiLi, &FighterValues::TiLi, &FighterValues::Star,
           &FighterValues::Colour, &FighterValues::Turn, &FighterValues::Lv, &FighterValues::danyaoLv,
           &FighterValues::danyaoindex>;

/// The effects of a fighter's talent: factors (1 = unchanged), and chances in percent.
struct FighterTalent {
    int TalentID = 0;
    double HurtRatio = 1, PyhDefRatio = 1, MagicDefRatio = 1, BloodRatio = 1;
    double DodgeRatio = 0, FatalRatio = 0, MagicDiscovery = 0, HitRatio = 0;

    bool operator==(const FighterTalent&) const = default;
};
template <>
inline constexpr auto wire<FighterTalent> =
    fields<&FighterTalent::TalentID, &FighterTalent::HurtRatio, &FighterTalent::PyhDefRatio,
           &FighterTalent::MagicDefRatio, &FighterTalent::BloodRatio, &FighterTalent::DodgeRatio,
           &FighterTalent::FatalRatio, &FighterTalent::MagicDiscovery, &FighterTalent::HitRatio>;

/// A skill: `Skill_type` is the column `type` of the table `skill`, and so on. game/Fight/record.h explains
/// most of the values.
struct FighterSkill {
    int ID = 0;
    int ResID = 0;
    int Skill_hurt_type = 0;
    int Skill_power_type = 0;
    int Skill_site = 0;
    int Skill_type = 0;
    double Skill_paramete = 0;
    double Skill_ratio = 0;
    double Skill_timecd = 0;
    int Skill_anger_back = 0;
    int Skill_engine_back = 0;
    int Skill_dis = 0;
    int Skill_buff_times = 0;
    double Skill_buff_cd = 0;
    int Skill_buff_chance = 0;

    bool operator==(const FighterSkill&) const = default;
};
template <>
inline constexpr auto wire<FighterSkill> =
    fields<&FighterSkill::ID, &FighterSkill::ResID, &FighterSkill::Skill_hurt_type,
           &FighterSkill::Skill_power_type, &FighterSkill::Skill_site, &FighterSkill::Skill_type,
           &FighterSkill::Skill_paramete, &FighterSkill::Skill_ratio, &FighterSkill::Skill_timecd,
           &FighterSkill::Skill_anger_back, &FighterSkill::Skill_engine_back, &FighterSkill::Skill_dis,
           &FighterSkill::Skill_buff_times, &FighterSkill::Skill_buff_cd, &FighterSkill::Skill_buff_chance>;

/// A fighter in a battle that a server has prepared. `ItemID` is 0 in an empty position.
struct Fighter : FighterValues {
    static constexpr bool requiresAllEntries = true; ///< codec.h rejects line-ups with missing entries

    std::int64_t Serial = 0; ///< the number by which the server identifies the fighter
    GeneralId ItemID;
    double curBlood = INFINITY; ///< remaining life; full if the server sends none
    FighterTalent talent;
    std::array<FighterSkill, 3> skills; ///< normal attack, anger skill, engine skill

    bool operator==(const Fighter&) const = default;
};
template <>
inline constexpr auto wire<Fighter> =
    fields<nullptr, fields<&Fighter::Serial>, &Fighter::ItemID,
           wire<FighterValues> + fields<&Fighter::curBlood>, &Fighter::talent, &Fighter::skills>;
