// Missions: asking for their lists, claiming rewards, and what the servers report meanwhile.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/mission.h"

/// The missions of the main line, of the day or of the legion. Each kind has a callback of its own.
extern Request<Gives<>, MissionKind>& Packet_GetNormalMissionData;
/// The legion's. They also come unasked; then `server_NormalMissionCorpsDB` says so.
extern Request<Gives<>>& Packet_GetReceiveMissionCorpsData;
/// Those of the kingdoms. The three kingdoms, the levels and the trials have a callback each.
extern Request<Gives<>, E_WORLD_MISSION_TASK_TYPE>& Packet_GetReceiveMissionCWarData;

/// Draws new missions for the legion. Gives whether that was done, also when it was not.
extern Request<Gives<bool>>& Packet_GetReceiveMissionCorpsRefresh;

/// Claims a reward: of a mission of the main line or the day by its id, of another by its `Index`, and with 0
/// that of the whole set of the three kingdoms. Gives 0 when there was nothing to claim.
extern Request<Gives<int>, MissionKind, std::int64_t> Packet_GetReceiveMissionNormalData;
/// Claims one of the day's score boxes, which are counted from 0 here.
extern Request<Gives<>, int>& Packet_GetReceiveMissionBoxData;

// What the servers report. The lists in the caches stay as they are.
/// A mission has changed; `Index` names those of the legion and the kingdoms.
inline engine::Signal<MissionKind, const MissionTaskRecord&> missionChanged;
/// A list has changed so much that it is to be asked for again.
inline engine::Signal<MissionKind> missionListChanged;
/// A mission of the main line is over.
inline engine::Signal<MissionId> missionOver;
/// The day's score, and a box that has changed: 1 to 4, or 0 for none.
inline engine::Signal<Count /*score*/, int, MissionState> dailyScoreChanged;
/// Missions of a kingdom were given out, or taken back.
inline engine::Signal<E_WORLD_MISSION_TASK_TYPE> worldMissionsReleased;
