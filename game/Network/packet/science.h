// The technologies of the legion: members fund them, then research raises their level. The server pushes each
// new level.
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

/// The lord's contribution or the legion's silver was not enough to fund a technology, and the player chose
/// to open the charity.
inline engine::Signal<> EnterPresentLayer;
