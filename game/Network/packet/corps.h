// Founding, finding, joining and leaving a legion, and managing its members and settings.
#pragma once

#include <string>

#include "game/Network/message.h"
#include "game/serverDB/corps.h"

// Founding, finding and joining a legion.
extern Request<Returns<>, std::string /*name*/, ImageId /*icon*/>& Packet_CreateCorps;
/// Requests a page of the list of legions. Pages count from 1.
extern Request<Returns<>, int /*page*/> Packet_CorpsFind;
extern Request<Returns<>, CorpsId>& Packet_CorpsFindOne;
extern Request<Returns<>, CorpsId>& Packet_CorpsApply;
extern Request<Returns<>, CorpsId> Packet_CorpsApplyCanncel;

enum class Applications { Sent = 1, Received = 2 };
extern Request<Returns<>, Applications>& Packet_CorpsGetList;
/// Accepts or rejects an applicant.
extern Request<Returns<>, PlayerId, bool /*accept*/> Packet_CorpsApplyOperator;

// Requests about the lord's own legion.
extern Request<Returns<>> Packet_CorpsGetInfo;
extern Request<Returns<>> Packet_CorpsGetMemList;
extern Request<Returns<>> Packet_CorpsDynamic;
extern Request<Returns<>> Packet_CorpsPersonInfo;
extern Request<Returns<>> Packet_CorpsRecomCountry;
/// Changes a setting of the legion. Callers pass the new value as a string; a number is converted before it
/// is sent.
extern Request<Returns<>, CorpsSettingKind, std::string>& Packet_CorpsSettingInfo;
extern Request<Returns<>, CorpsOfficial, PlayerId> Packet_CorpsAppoint;
extern Request<Returns<>, PlayerId> Packet_CorpsExpel;
extern Request<Returns<>> Packet_CorpsLeave;
/// Disbands the legion.
extern Request<Returns<>> Packet_CorpsDelete;
