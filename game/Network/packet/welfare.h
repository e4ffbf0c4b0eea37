// What members get from their legion: fruit of the divine tree, a daily meal, and rewards for donations.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/welfare.h"

/// Requests the state of the tree, the mess hall or the charity: E_SCIENCE_TYPE_CORPS_TREE, _MESS or _DONATE.
extern Request<Returns<>, Science_Type> Packet_CorpsScienceUpDate;
extern Request<Returns<>> Packet_CorpsTreeGet;
extern Request<Returns<>, int /*dining table, 1 to 3*/> Packet_CorpsMessHall;
extern Request<Returns<>, int /*tier, 1 to 3*/> Packet_CorpsScienceDonate;
