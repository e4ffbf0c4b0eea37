// The ranked contest: rivals, challenges and their records.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/battle.h"

extern Request<Gives<>> Packet_GetCompetitionData;
/// Challenges a rival of this rank, in point 1 of the contest's scene.
extern Request<Gives<ServerBattle>, SceneId, PointIndex, PlayerId, Count>& Packet_GetPvpInfo;
extern Request<Gives<>> Packet_GetPvPRecord;
/// Fetches a recorded fight.
extern Request<Gives<ServerBattle>, std::string>& Packet_GetPerRecordData;
