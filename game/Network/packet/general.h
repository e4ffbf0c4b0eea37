// The generals and their training. The server pushes the changed generals before it replies.
#pragma once

#include "game/Network/message.h"

extern Request<Returns<ReplyId>> Packet_GetGeneralList;

/// Raises a general by 1 or 5 levels.
extern Request<Returns<>, Grid, int> Packet_GeneralUpLevel;
enum class Pill { Activate = 0, NextStage = 1 };
extern Request<Returns<>, Grid, Pill> Packet_DanYao;
/// Lights the next destiny star of a general.
extern Request<Returns<>, Grid> Packet_TianMing;

// The lord's jobs. Each job is identified by the id of a general.
extern Request<Returns<>, Grid /*the lord's general*/, GeneralId> Packet_MainStay_JiHuo;
extern Request<Returns<>, Grid /*the lord's general*/, GeneralId> Packet_MainStay_ChangeJob;
/// Advances a job. Arguments: the job, and the job that it becomes.
extern Request<Returns<>, GeneralId, GeneralId> Packet_UpraidJob;
/// Raises one of a job's four specialities. Arguments: the job, and the speciality from 1 to 4.
extern Request<Returns<>, GeneralId, int> Packet_ZhuanJing_LvUp;
