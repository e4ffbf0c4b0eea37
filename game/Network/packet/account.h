// What the lord can change about himself: his name, his looks, his kingdom.
#pragma once

#include <string>

#include "game/Network/message.h"

extern Request<Gives<>, std::string> Packet_ChangeName;
/// Saves the lord's figure and portrait. Both are always sent, even if only one has changed.
extern Request<Gives<>, GeneralId, ImageId> Packet_SaveModel;
/// Gives the power of the kingdoms of Wei, Shu and Wu.
extern Request<Gives<Count, Count, Count>> Packet_GetCountryFight;
/// Moves the lord to another kingdom.
extern Request<Gives<>, int> Packet_TreasonCountry;
