// The fight record: who stands in a battle, with what, and how far it has come. A builder fills it
// (FightServer.h), the battle owns it, and the rules read and change it. It knows no node.
#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "game/Fight/definitions.h"
#include "game/serverDB/gains.h"

namespace fight {

/// Factors that a fighter's values hold already, and chances in percent.
struct TalentFactors {
    int m_id = -1;
    double m_attack = 1, m_wufang = 1, m_fafang = 1, m_hp = 1;
    double m_duoshan = 0, m_crit = 0, m_penetrate = 0, m_mingzhong = 0;
};

/// A skill as the rules read it.
struct Skill {
    int m_skillid = -1;
    int m_skillresid = -1; ///< how it looks: a row of `SkillData`
    int m_skill_type = -1;
    int m_power_type = -1; ///< 1 physical, any other magic
    Site_Type m_site = Site_Type::Site_Enemy_Single;
    int m_type = -1; ///< its damage rule, 1 to 26
    double m_paramete = 0, m_ratio = 0;
    double m_timecd = 1; ///< seconds until its user's next turn
    int m_SkillRadius = 0;
    Count m_anger_back = 0, m_engine_back = 0;
    int m_bufftimes = 0; ///< what it leaves lasts so many counts,
    double m_buffcd = 0; ///< of so many seconds,
    int m_buffchace = 0; ///< with this chance in percent
};

enum class SkillSlot { Attack = 1, Anger = 2, Engine = 3 };

struct FighterData {
    /// Somebody stands here. An empty place counts as dead.
    explicit operator bool() const { return m_TempResid >= 0; }
    bool alive() const { return *this && m_curblood > 0; }
    double share() const { return m_curblood / m_allblood; } ///< of his life, 0 to 1
    const Skill& skill(SkillSlot slot) const { return m_SkillData[std::size_t(slot) - 1]; }

    std::int64_t m_Serverid = -1; ///< without one he is left out of the statistics
    std::int64_t m_TempID = -1;   ///< a row of `general`, or of `monst`
    bool monster = false;
    int m_TempResid = -1; ///< a row of `AnimationData`
    std::string m_name;
    int colour = 1;  ///< of his quality
    float scale = 1; ///< of his figure
    int m_level = 1, m_star = 1, m_attribute = 0;
    FightPosType m_FightPosType = FightPosType::E_FightPos_melee;
    std::int64_t m_DropItemID = -1;

    double m_attack = 0, m_wisdom = 0, m_strength = 0; ///< might, intellect, constitution
    double m_gongji = 0, m_wufang = 0, m_fafang = 0;   ///< attack, physical and magic defence
    double m_add_gongji = 0, m_add_fangyu = 0;         ///< added to each hit he deals, taken off each he gets
    double m_mingzhong = 0, m_power = 0;
    double m_allblood = 1, m_curblood = 0;
    double m_xishoudun = 0; ///< shield: hits use it up first
    Count m_anger = 0, m_engine = 0;
    Count m_blood_back = 0;  ///< percent of his life after each wave
    Count m_engine_back = 0; ///< after each wave; a guardian's each second
    double m_Dis = 0;        ///< reach, between the edges of two figures
    DamageState m_State_immune = E_DamageState_None;
    TalentFactors m_Talent;
    std::array<Skill, 3> m_SkillData;
};

/// Campaign, tower and tutorial are fought on the device; the server has decided the others.
enum class BattleKind { Campaign, Tower, Tutorial, Contest, Replay, Duel, CityWar };

/// Where a battle comes from: its result is reported and shown by this.
struct Origin {
    BattleKind kind = BattleKind::Campaign;
    SceneId scene;
    PointIndex point;
};

enum class FightResult { None = -1, Lost = 0, Won = 1 };

/// What the server has decided, and with which rolls: those of positions 1 to 10, then of both guardians.
struct PKData {
    FightResult result = FightResult::None;
    std::vector<std::vector<int>> rolls;
};

struct BattleData {
    Origin origin;
    PointId m_checkpointID;
    int m_SceneID = -1;       ///< a row of `SceneData`
    std::string m_Scriptfile; ///< for developers: a story in place of that row's
    Count m_Battle_ID = -1;
    int m_CopyData_Star = 0; ///< stories play only without stars
    RewardId m_pk_rewardID;
    std::vector<std::vector<ItemAmount>> m_dropList; ///< from the first enemy of wave 1
    PKData m_PKData;

    int m_curTimes = 1, m_AllTimes = 1;            ///< this wave, and how many there are
    bool m_bFightEnd = true;                       ///< no wave is being fought
    FightResult m_FightResult = FightResult::None; ///< of the last wave that ended
    FightPos m_Team_EngineSkill_Tar;               ///< at whom the player's engine skills aim

    std::array<FighterData, MaxTeamPlayCount*(1 + MaxWaves)> m_TeamData;
    std::array<FighterData, HufaMaxNum> m_HufaData;

    /// A fight between lords: it runs by itself, and takes no commands.
    bool IsPKScene() const { return origin.kind >= BattleKind::Contest; }
    bool IsCityWarScene() const { return origin.kind == BattleKind::CityWar; }
    bool IsCityWarSingleScene() const { return origin.kind == BattleKind::Duel; }
    bool IsCGScene() const { return origin.kind == BattleKind::Tutorial; }

    /// The entry of a position or a guardian; there has to be such a place.
    FighterData& GetTeamData(FightPos pos);
    const FighterData& GetTeamData(FightPos pos) const;
    /// Of any position. To these two a guardian is nobody.
    bool IsUser(FightPos pos) const;
    bool IsDie(FightPos pos) const;
    /// The living of a side, in the order of their slots.
    std::vector<FightPos> living(int side) const;
    /// The side that faces somebody now.
    int opposite(FightPos pos) const { return IsNpc(pos) ? ownSide : m_curTimes; }

    /// What an enemy leaves when he falls.
    std::span<const ItemAmount> GetFightDropList(FightPos pos) const;
    /// Three, less one for each fallen general.
    int GetBattleFight_Star() const;
    /// Raises a value, or takes that back.
    void PalyBuffGain_TeamData(FightPos pos, BuffGainType kind, double amount, bool apply);
};

} // namespace fight
