// The mercenary camp: hiring, renewing and dismissing teams that fight for the lord.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/mercenary.h"

/// The mercenaries that the lord has hired.
extern Request<Returns<>> Packet_CorpsYetMercenary;
/// The candidates for hire.
extern Request<Returns<>> Packet_MercenaryRobot;
/// Replaces the candidates with new ones.
extern Request<Returns<>> Packet_MercenaryRefresh;

enum class MercenaryList { Candidates, Hired };
/// The details of one mercenary, by his position in a list.
extern Request<Returns<>, int /*position, from 1*/, MercenaryList> Packet_MercenaryCamp;
extern Request<Returns<>, int /*candidate*/> Packet_HireMercenary;
extern Request<Returns<>, int /*slot*/, int /*days*/> Packet_MercenaryRenew;
extern Request<Returns<>, int /*slot*/> Packet_MercenaryFire;
