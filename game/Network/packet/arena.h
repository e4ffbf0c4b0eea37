// The ranked contest: rivals, challenges and their records.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/battle.h"

extern Request<Returns<>> Packet_GetCompetitionData;
/// Challenges a rival. Arguments: the contest's scene, its point (always 1), the rival's id and rank.
extern Request<Returns<ServerBattle>, SceneId, PointIndex, PlayerId, Count>& Packet_GetPvpInfo;
extern Request<Returns<>> Packet_GetPvPRecord;
/// Fetches a recorded fight by its id.
extern Request<Returns<ServerBattle>, std::string>& Packet_GetPerRecordData;
