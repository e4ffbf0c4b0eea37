// Founding, finding, joining and leaving a legion, and managing its members and settings.
#pragma once

#include <string>

#include "game/Network/message.h"
#include "game/serverDB/corps.h"

// Founding, finding and joining a legion.
extern Request<Gives<>, std::string /*name*/, ImageId /*icon*/>& Packet_CreateCorps;
/// Requests a page of the list of legions. Pages count from 1.
extern Request<Gives<>, int /*page*/> Packet_CorpsFind;
extern Request<Gives<>, CorpsId>& Packet_CorpsFindOne;
extern Request<Gives<>, CorpsId>& Packet_CorpsApply;
extern Request<Gives<>, CorpsId> Packet_CorpsApplyCanncel;

enum class Applications { Sent = 1, Received = 2 };
extern Request<Gives<>, Applications>& Packet_CorpsGetList;
/// Accepts or rejects an applicant.
extern Request<Gives<>, PlayerId, bool /*accept*/> Packet_CorpsApplyOperator;

// Requests about the lord's own legion.
extern Request<Gives<>> Packet_CorpsGetInfo;
extern Request<Gives<>> Packet_CorpsGetMemList;
extern Request<Gives<>> Packet_CorpsDynamic;
extern Request<Gives<>> Packet_CorpsPersonInfo;
extern Request<Gives<>> Packet_CorpsRecomCountry;
/// Changes a setting of the legion. The new value is always given as a string, even if it is a number.
extern Request<Gives<>, CorpsSettingKind, std::string>& Packet_CorpsSettingInfo;
extern Request<Gives<>, CorpsOfficial, PlayerId> Packet_CorpsAppoint;
extern Request<Gives<>, PlayerId> Packet_CorpsExpel;
extern Request<Gives<>> Packet_CorpsLeave;
/// Disbands the legion.
extern Request<Gives<>> Packet_CorpsDelete;
