// The generals and how they are trained. What a training changes is pushed before the answer.
#pragma once

#include "game/Network/message.h"

extern Request<Gives<ReplyId>> Packet_GetGeneralList;

/// 1 or 5 levels.
extern Request<Gives<>, Grid, int> Packet_GeneralUpLevel;
enum class Pill { Activate = 0, NextStage = 1 };
extern Request<Gives<>, Grid, Pill> Packet_DanYao;
/// The next destiny star.
extern Request<Gives<>, Grid> Packet_TianMing;

// The lord's jobs; a job is known by its general.
extern Request<Gives<>, Grid /*the lord's general*/, GeneralId> Packet_MainStay_JiHuo;
extern Request<Gives<>, Grid /*the lord's general*/, GeneralId> Packet_MainStay_ChangeJob;
/// From a job to the next of its line.
extern Request<Gives<>, GeneralId, GeneralId> Packet_UpraidJob;
/// Speciality 1 to 4 of a job.
extern Request<Gives<>, GeneralId, int> Packet_ZhuanJing_LvUp;
