// Missions: requesting their lists, claiming rewards, and changes that the servers push.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/mission.h"

/// Requests the main-line, daily or legion missions. Each kind has its own callback.
extern Request<Returns<>, MissionKind>& Packet_GetNormalMissionData;
/// Requests the legion missions. The server also sends them unasked. In that case, `Change::asked` is false
/// for the listeners of `server_NormalMissionCorpsDB`.
extern Request<Returns<>>& Packet_GetReceiveMissionCorpsData;
/// Requests one type of kingdom missions. There are three callbacks: one for the missions of the three
/// kingdoms, one for those that raise a kingdom's level, and one for the trials.
extern Request<Returns<>, E_WORLD_MISSION_TASK_TYPE>& Packet_GetReceiveMissionCWarData;

/// Replaces the legion missions with new ones. Returns whether the server did so; but if there was nothing to
/// replace, `refused` is called instead.
extern Request<Returns<bool>>& Packet_GetReceiveMissionCorpsRefresh;

/// Claims the reward of a mission. The number is its id for main-line and daily missions, otherwise its
/// `Index`. 0 claims the extra reward for completing all three-kingdoms missions. Returns 0 if the reward was
/// not given.
extern Request<Returns<int>, MissionKind, std::int64_t> Packet_GetReceiveMissionNormalData;
/// Claims a score box of the daily missions, by its index from 0.
extern Request<Returns<>, int>& Packet_GetReceiveMissionBoxData;

// These signals are published when the server changes missions. The lists in the caches are not updated.
/// A mission has changed. `Index` identifies legion and kingdom missions, `TaskID` the others.
inline engine::Signal<MissionKind, const MissionTaskRecord&> missionChanged;
/// The list of missions of this kind is outdated and has to be requested again.
inline engine::Signal<MissionKind> missionListChanged;
/// A main-line mission has ended.
inline engine::Signal<MissionId> missionOver;
/// The score of the daily missions, the score box that has changed (1 to 4, or 0 for none), and the state of
/// that box.
inline engine::Signal<Count /*score*/, int, MissionState> dailyScoreChanged;
/// Kingdom missions were released or withdrawn.
inline engine::Signal<E_WORLD_MISSION_TASK_TYPE> worldMissionsReleased;
