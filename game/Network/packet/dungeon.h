// Campaign and tower: progress, battles, sweeps, more attempts.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/dungeon.h"

/// The progress of a copy type; each type has a callback of its own.
extern Request<Gives<ReplyId, DungeonsType>, DungeonsType>& Packet_GetFuBenInfo;
