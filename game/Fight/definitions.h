// The constants and enums of a battle: positions, distances, times, and the kinds of hits, buffs and
// movements. Tables and servers use the same numbers.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "engine/geometry.h"
#include "game/Base/ids.h"

namespace fight {

// Positions. The player's fighters have the positions 1 to 5, the enemies 5 * wave + slot. Slot 1 is the
// nearest to the other side. The player's guardian has the position 30001, and the guardian of each wave
// 30001 + wave.

using FightPos = Id<struct FightPosKind>; ///< the default value means no position, and converts to false

inline constexpr int MaxTeamPlayCount = 5, MaxWaves = 3, HufaMaxNum = 1 + MaxWaves;
inline constexpr int Fight_hufa_TagID_Root = 30000;
inline constexpr int ownSide = 0; ///< the player's side; the enemies' sides are the wave numbers

constexpr FightPos fighterAt(int side, int slot) { return FightPos(MaxTeamPlayCount * side + slot); }
constexpr FightPos guardianOf(int side) { return FightPos(Fight_hufa_TagID_Root + 1 + side); }
constexpr bool IsHufa(FightPos pos) { return pos.value > Fight_hufa_TagID_Root; }
constexpr int sideOf(FightPos pos) {
    return int(IsHufa(pos) ? pos.value - guardianOf(ownSide).value : (pos.value - 1) / MaxTeamPlayCount);
}
constexpr int slotOf(FightPos pos) { return int(pos.value - 1) % MaxTeamPlayCount + 1; }
constexpr bool IsNpc(FightPos pos) { return sideOf(pos) != ownSide; }
/// The five positions of a side, in the order of their slots.
constexpr std::array<FightPos, MaxTeamPlayCount> positionsOf(int side) {
    return {
        fighterAt(side, 1), fighterAt(side, 2), fighterAt(side, 3), fighterAt(side, 4), fighterAt(side, 5)};
}

// The field, in design units. It has the same size on every screen, because otherwise replays would end
// differently.

inline constexpr float MaxMoveDistance = 960; ///< distance between the fields of two successive waves
inline constexpr float DefineWidth = 960;     ///< width of the field; some projectiles fly from edge to edge
inline constexpr float MaxPlayMoveSpeed = 180;
/// A fighter steps aside if another one behind him is closer than this.
inline constexpr float MaxOverlap = 50;
inline constexpr float defpointy_1 = 320, defpointy_2 = 235;   ///< y of the back row and of the front row
inline constexpr float fieldBottom = defpointy_2 - MaxOverlap; ///< lowest y of a fighter; the cards are below
inline constexpr std::array<engine::Vec, MaxTeamPlayCount> PlayBirthPoint{
    {{500, defpointy_1}, {405, defpointy_2}, {350, defpointy_1}, {255, defpointy_2}, {200, defpointy_1}}},
    EnemyBirthPoint{
        {{640, defpointy_1}, {735, defpointy_2}, {790, defpointy_1}, {885, defpointy_2}, {940, defpointy_1}}};
/// The start coordinates of a position, relative to the offset waveOffset(wave).
constexpr engine::Vec GetiPosPosition(FightPos pos) {
    return (IsNpc(pos) ? EnemyBirthPoint : PlayBirthPoint)[std::size_t(slotOf(pos) - 1)];
}
/// The offset of a wave's part of the field from that of wave 1.
constexpr engine::Vec waveOffset(int wave) { return {MaxMoveDistance * float(wave - 1), 0}; }

inline constexpr float Ani_fly_Dis = 150, Ani_fly_Damage_Dis = 200; ///< knock-back: distance, splash radius
inline constexpr float Off_Effect_head = 20;
inline constexpr int Play_Effect_Z = 200, Fight_hufa_Z = 1000;
inline constexpr engine::Colour BlackLayerColour4{0, 0, 0, 200}, BlackLayerColour3{55, 55, 55},
    BlackLayerColourNor3{255, 255, 255};

// Times, in seconds.

/// Duration of the march to the next wave.
inline constexpr double SceneEnterTime = double(MaxMoveDistance) / MaxPlayMoveSpeed;
inline constexpr double FightStarTimeinterval = 0;
inline constexpr double ApplyFightTime = 1.5; ///< pause between a won wave and the march
/// Seconds from the end of the battle to the cheers, and to the result screen.
inline constexpr double ShowCheersTime = 1, ShowFightResoutTime = 3;
inline constexpr int FightTimeMax = 90; ///< time limit of each wave
inline constexpr double Fight_hufa_Time = 1, G_Fight_BUff_Tick_Time = .5, Ani_fly_Time = .5;

// The second skill costs anger points. The third, the engine skill, costs engine points.

inline constexpr Count UseAnger = 6, MaxEngine = 100, UseMaxEngine = 300, Fight_hufa_EngMax = 100;
inline constexpr Count Kill_Engine_Back = 20;

/// Tags of a fighter's actions: the wait for his next turn, his walk, and being knocked back.
inline constexpr int FightTimeIagID = 66666, FightMoveIagID = 999999, Fight_jifeiMoveTagID = 199999;

/// The state that a hit causes.
enum DamageState : int {
    E_DamageState_None,
    E_DamageState_BaoJi,    ///< critical
    E_DamageState_ShanBi,   ///< dodged
    E_DamageState_ShiPo,    ///< the target saw through the attack
    E_DamageState_xuanyun,  ///< stunned
    E_DamageState_bingdong, ///< frozen
    E_DamageState_jifei,    ///< knocked back
    E_DamageState_Dot,      ///< damage over time
};

/// The value that a buff raises. Functions with "gain" in their names handle buffs.
enum BuffGainType : int {
    E_BuffGainType_gongji,    ///< attack
    E_BuffGainType_wufang,    ///< physical defence
    E_BuffGainType_fafang,    ///< magic defence
    E_BuffGainType_mingzhong, ///< accuracy
    E_BuffGainType_baoji,     ///< critical hits
    E_BuffGainType_duoshan,   ///< dodge
    E_BuffGainType_shipo,     ///< insight
    E_GainType_engine,
    E_BuffGainType_xishoudun,    ///< absorbing shield
    E_BuffGainType_jueduifangyu, ///< absolute defence: subtracted from each hit
    E_BuffGainType_zhili,        ///< wisdom
};

/// Whom a skill hits.
enum class Site_Type {
    Site_Enemy_Single_Param,
    Site_Enemy_Single,
    Site_Enemy_Line,
    Site_Enemy_Column,
    Site_Enemy_All,
    Site_Enemy_Scope,
    Site_Self_Self,
    Site_Self_All,
    Site_Self_Single,
};
enum class Site_Single_Param { Type_Random = 1, Type_Blood_Min = 2 };
enum class FightPosType { E_FightPos_melee, E_FightPos_middle, E_FightPos_remote };

// Figures.

namespace BoneName {
/// The bones for the feet, the body and the life bar.
inline constexpr std::string_view bone_jiaoxia = "jiaoxia", bone_shenshang = "shenshang",
                                  bone_xuetiao = "xuetiao";
}
/// Events in the frames of a movement. Event_attack marks the attack frame, when an attack takes effect.
namespace FrameEvent_Key {
inline constexpr std::string_view Event_attack = "attact_effect", Event_Vibration = "VibrationSceen",
                                  Event_Blur = "effect_blur", Event_Normal = "effect_normal",
                                  Event_shownpc = "shownpc";
}

/// The movements (animations) of a figure. Their names may differ, and some figures lack a few of them.
enum Ani_Def_Key {
    Ani_stand,
    Ani_run,
    Ani_die,
    Ani_hitted,
    Ani_cheers,
    Ani_attack,
    Ani_skill,
    Ani_manual_skill,
    Ani_fly,
    Ani_vertigo,
};
/// The default name of a movement.
std::string_view GetAniName_Def(Ani_Def_Key key);
/// The name of a movement in one figure; `resource` is the figure's row of `AnimationData`.
std::string_view GetAniName_Res_ID(std::int64_t resource, Ani_Def_Key key);

} // namespace fight
