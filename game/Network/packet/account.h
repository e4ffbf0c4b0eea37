// What the lord can change about himself: his name, his looks, his kingdom.
#pragma once

#include <string>

#include "game/Network/message.h"

extern Request<Gives<>, std::string> Packet_ChangeName;
/// Saves figure and head together; what shall stay is sent as it is.
extern Request<Gives<>, GeneralId, ImageId> Packet_SaveModel;
/// Gives the power of the kingdoms of Wei, Shu and Wu.
extern Request<Gives<Count, Count, Count>> Packet_GetCountryFight;
/// Goes over to another kingdom.
extern Request<Gives<>, int> Packet_TreasonCountry;
