// What the lord can change about himself: his name, his looks, his kingdom.
#pragma once

#include <string>

#include "game/Network/message.h"

extern Request<Returns<>, std::string> Packet_ChangeName;
/// Saves the lord's figure and portrait. Both are always sent, even if only one has changed.
extern Request<Returns<>, GeneralId, ImageId> Packet_SaveModel;
/// Returns the power of the kingdoms of Wei, Shu and Wu.
extern Request<Returns<Count, Count, Count>> Packet_GetCountryFight;
/// Moves the lord to another kingdom.
extern Request<Returns<>, int> Packet_TreasonCountry;
