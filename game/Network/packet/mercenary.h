// The mercenary camp: hiring, renewing and dismissing teams that fight for the lord.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/mercenary.h"

/// The mercenaries that the lord has hired.
extern Request<Gives<>> Packet_CorpsYetMercenary;
/// The candidates for hire.
extern Request<Gives<>> Packet_MercenaryRobot;
/// Replaces the candidates with new ones.
extern Request<Gives<>> Packet_MercenaryRefresh;

enum class MercenaryList { Candidates, Hired };
/// The details of one mercenary, by his position in a list.
extern Request<Gives<>, int /*position, from 1*/, MercenaryList> Packet_MercenaryCamp;
extern Request<Gives<>, int /*candidate*/> Packet_HireMercenary;
extern Request<Gives<>, int /*slot*/, int /*days*/> Packet_MercenaryRenew;
extern Request<Gives<>, int /*slot*/> Packet_MercenaryFire;
