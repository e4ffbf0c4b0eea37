// The mercenary camp: hiring, keeping and dismissing teams that fight for the lord.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/mercenary.h"

/// Those who serve the lord.
extern Request<Gives<>> Packet_CorpsYetMercenary;
/// Those who would like to.
extern Request<Gives<>> Packet_MercenaryRobot;
/// The same with new ones.
extern Request<Gives<>> Packet_MercenaryRefresh;

enum class MercenaryList { Candidates, Hired };
/// One of them in detail. Places count from 1.
extern Request<Gives<>, int /*place*/, MercenaryList> Packet_MercenaryCamp;
extern Request<Gives<>, int /*candidate*/> Packet_HireMercenary;
extern Request<Gives<>, int /*slot*/, int /*days*/> Packet_MercenaryRenew;
extern Request<Gives<>, int /*slot*/> Packet_MercenaryFire;
