// Plundering fragments from other lords.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/dobk.h"

extern Request<Returns<>, DOBK_TYPE> Packet_DobkInfo;
/// Finds rivals who have this fragment.
extern Request<Returns<>, DOBK_TYPE, ItemId> Packet_DobkEnemy;
/// Raids a rival for a fragment, 1 or 10 times.
extern Request<Returns<>, DOBK_TYPE, ItemId, int, PlayerId>& Packet_GetDobkResult;
extern Request<Returns<>> Packet_OpenDobkBox;
