// The legion's technologies: members fund them, then research raises them. The server pushes what has risen.
#pragma once

#include "engine/signal.h"
#include "game/Network/message.h"
#include "game/serverDB/science.h"

extern Request<Gives<>> Packet_ScienceLevel;
/// Pays for one step towards the next level.
extern Request<Gives<>, Science_Type>& Packet_CorpsASSET_INJECTION;
/// Begins the research of the next level.
extern Request<Gives<>, Science_Type>& Packet_CorpsScienceUp;
extern Request<Gives<>, Science_Type, Count /*items*/> Packet_CorpsScienceSpeedUp;

/// The legion is too poor for a funding, and the player wants to do something about it: open the charity.
inline engine::Signal<> EnterPresentLayer;
