// The temple of the spirit beasts: tribute and blessings.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/spirit.h"

extern Request<Returns<>> Packet_AniGetPerstige;
extern Request<Returns<>, SpiritBeastIndex> Packet_AniGetInfo;

enum class TributeKind { Prestige = 1, Gold = 2 };
extern Request<Returns<>, SpiritBeastIndex, TributeKind> Packet_AniTribute;
/// Lets a beast bless a team: team 1 is the lord's own, teams 2 to 4 are his mercenaries.
extern Request<Returns<>, SpiritBeastIndex, int /*team*/> Packet_AniBless;
extern Request<Returns<>> Packet_AniBHMRobot;
/// Requests the cities that the beasts hold.
extern Request<Returns<>> Packet_AniCountryInfo;
