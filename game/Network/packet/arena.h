// The ranked contest: rivals, challenges and their records.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/battle.h"

extern Request<Gives<>> Packet_GetCompetitionData;
/// Challenges a rival. Arguments: the contest's scene, its point (always 1), the rival's id and rank.
extern Request<Gives<ServerBattle>, SceneId, PointIndex, PlayerId, Count>& Packet_GetPvpInfo;
extern Request<Gives<>> Packet_GetPvPRecord;
/// Fetches a recorded fight by its id.
extern Request<Gives<ServerBattle>, std::string>& Packet_GetPerRecordData;
