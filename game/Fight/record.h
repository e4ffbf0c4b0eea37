// The battle record: all fighters with their values, and the state of the battle. FightServer.h builds it,
// the battle owns it, and the rules read and change it. It does not use any nodes.
#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "game/Fight/definitions.h"
#include "game/serverDB/gains.h"

namespace fight {

/// The multipliers of a talent are already included in the fighter's values, except for the tutorial's
/// monsters. The other members are chances in percent: to dodge, crit, see through an attack, and hit. Only
/// the chance to crit has an effect.
struct TalentFactors {
    int m_id = -1;
    double m_attack = 1, m_wufang = 1, m_fafang = 1, m_hp = 1;
    double m_duoshan = 0, m_crit = 0, m_penetrate = 0, m_mingzhong = 0;
};

/// A skill, as the rules use it.
struct Skill {
    int m_skillid = -1;
    int m_skillresid = -1; ///< a row of `SkillData`, which says how the skill is shown
    int m_skill_type = -1;
    int m_power_type = -1; ///< 1 physical, any other magic
    Site_Type m_site = Site_Type::Site_Enemy_Single;
    int m_type = -1; ///< the skill's damage rule, 1 to 26
    double m_paramete = 0, m_ratio = 0;
    double m_timecd = 1; ///< seconds until the fighter's next turn
    int m_SkillRadius = 0;
    Count m_anger_back = 0, m_engine_back = 0;
    int m_bufftimes = 0; ///< number of intervals that a lasting effect takes
    double m_buffcd = 0; ///< seconds per interval
    int m_buffchace = 0; ///< chance of the skill's additional effect, in percent plus 1 (101: always)
};

enum class SkillSlot { Attack = 1, Anger = 2, Engine = 3 };

struct FighterData {
    /// Whether the slot is taken. An empty slot counts as dead.
    explicit operator bool() const { return m_TempResid >= 0; }
    bool alive() const { return *this && m_curblood > 0; }
    double share() const { return m_curblood / m_allblood; } ///< his remaining life, 0 to 1
    const Skill& skill(SkillSlot slot) const { return m_SkillData[std::size_t(slot) - 1]; }

    std::int64_t m_Serverid = -1; ///< -1: the fighter is left out of the statistics
    std::int64_t m_TempID = -1;   ///< a row of `general`, or of `monst`
    bool monster = false;
    int m_TempResid = -1; ///< a row of `AnimationData`
    std::string m_name;
    int colour = 1;  ///< colour of the portrait's frame, by quality
    float scale = 1; ///< multiplies the size of his figure
    int m_level = 1, m_star = 1, m_attribute = 0;
    FightPosType m_FightPosType = FightPosType::E_FightPos_melee;
    std::int64_t m_DropItemID = -1;

    double m_attack = 0, m_wisdom = 0, m_strength = 0; ///< might, intellect, constitution
    double m_gongji = 0, m_wufang = 0, m_fafang = 0;   ///< attack, physical and magic defence
    double m_add_gongji = 0, m_add_fangyu = 0; ///< added to hits he deals, subtracted from hits he takes
    double m_mingzhong = 0, m_power = 0;
    double m_allblood = 1, m_curblood = 0;
    double m_xishoudun = 0; ///< shield: hits use it up before they cost life
    Count m_anger = 0, m_engine = 0;
    Count m_blood_back = 0;  ///< healed after each wave, in percent of his full life
    Count m_engine_back = 0; ///< engine points gained after each wave; a guardian gains them every second
    double m_Dis = 0;        ///< reach, measured between the edges of the two figures
    DamageState m_State_immune = E_DamageState_None;
    TalentFactors m_Talent;
    std::array<Skill, 3> m_SkillData;
};

/// The client decides who wins in Campaign, Tower and Tutorial; the server has already decided the others.
enum class BattleKind { Campaign, Tower, Tutorial, Contest, Replay, Duel, CityWar };

/// The kind of a battle, and the point where it is fought. They determine how the result is reported and
/// shown.
struct Origin {
    BattleKind kind = BattleKind::Campaign;
    SceneId scene;
    PointIndex point;
};

enum class FightResult { None = -1, Lost = 0, Won = 1 };

/// The result that the server decided, and the dice rolls that led to it: one list for each position from 1
/// to 10, then one for each guardian.
struct PKData {
    FightResult result = FightResult::None;
    std::vector<std::vector<int>> rolls;
};

struct BattleData {
    Origin origin;
    PointId m_checkpointID;
    int m_SceneID = -1;       ///< a row of `SceneData`
    std::string m_Scriptfile; ///< for developers: replaces the story that the row of `SceneData` names
    Count m_Battle_ID = -1;
    /// The stars that the player has already won in this battle. If there are any, some stories are skipped
    /// or shortened. Nothing sets this at present, so it is always 0.
    int m_CopyData_Star = 0;
    RewardId m_pk_rewardID;
    /// The drops of each enemy position, starting with slot 1 of wave 1.
    std::vector<std::vector<ItemAmount>> m_dropList;
    PKData m_PKData;

    int m_curTimes = 1, m_AllTimes = 1;            ///< the current wave, and the number of waves
    bool m_bFightEnd = true;                       ///< true while no wave is being fought
    FightResult m_FightResult = FightResult::None; ///< result of the last wave that ended
    FightPos m_Team_EngineSkill_Tar;               ///< the target of the player's engine skills

    std::array<FighterData, MaxTeamPlayCount * (1 + MaxWaves)> m_TeamData;
    std::array<FighterData, HufaMaxNum> m_HufaData;

    /// Whether this is a battle between lords, which runs without the player's commands.
    bool IsPKScene() const { return origin.kind >= BattleKind::Contest; }
    bool IsCityWarScene() const { return origin.kind == BattleKind::CityWar; }
    bool IsCityWarSingleScene() const { return origin.kind == BattleKind::Duel; }
    bool IsCGScene() const { return origin.kind == BattleKind::Tutorial; }

    /// The data of the fighter or guardian at `pos`. The position has to exist, but may be empty.
    FighterData& GetTeamData(FightPos pos);
    const FighterData& GetTeamData(FightPos pos) const;
    /// Whether the position has a fighter. Any `pos` is allowed; guardians do not count.
    bool IsUser(FightPos pos) const;
    /// Whether the position has no living fighter.
    bool IsDie(FightPos pos) const;
    /// The positions of a side's living fighters, in the order of their slots.
    std::vector<FightPos> living(int side) const;
    /// The side that `pos` is fighting now.
    int opposite(FightPos pos) const { return IsNpc(pos) ? ownSide : m_curTimes; }

    /// The items that an enemy drops when he dies.
    std::span<const ItemAmount> GetFightDropList(FightPos pos) const;
    /// The stars for a victory: 3, minus 1 for each dead general, but at least 0.
    int GetBattleFight_Star() const;
    /// Adds a buff to one of a fighter's values, or undoes it if `apply` is false.
    void PalyBuffGain_TeamData(FightPos pos, BuffGainType kind, double amount, bool apply);
};

} // namespace fight
