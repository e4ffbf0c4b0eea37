// The technologies of the legion: members fund them, then research raises their level. The server pushes each
// new level.
#pragma once

#include "engine/signal.h"
#include "game/Network/message.h"
#include "game/serverDB/science.h"

extern Request<Returns<>> Packet_ScienceLevel;
/// Pays for one step towards a technology's next level.
extern Request<Returns<>, Science_Type>& Packet_CorpsASSET_INJECTION;
/// Begins the research of a technology's next level.
extern Request<Returns<>, Science_Type>& Packet_CorpsScienceUp;
extern Request<Returns<>, Science_Type, Count /*items*/> Packet_CorpsScienceSpeedUp;

/// Published when the player chooses to go to the charity, where members donate to their legion. He is
/// offered this when the lord's contribution points or the legion's silver are not enough to fund a
/// technology.
inline engine::Signal<> EnterPresentLayer;
