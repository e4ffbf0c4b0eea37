// The generals and their training. The server pushes the changed generals before it replies.
#pragma once

#include "game/Network/message.h"

extern Request<Gives<ReplyId>> Packet_GetGeneralList;

/// Raises a general by 1 or 5 levels.
extern Request<Gives<>, Grid, int> Packet_GeneralUpLevel;
enum class Pill { Activate = 0, NextStage = 1 };
extern Request<Gives<>, Grid, Pill> Packet_DanYao;
/// Lights the next destiny star of a general.
extern Request<Gives<>, Grid> Packet_TianMing;

// The lord's jobs. Each job is identified by the id of a general.
extern Request<Gives<>, Grid /*the lord's general*/, GeneralId> Packet_MainStay_JiHuo;
extern Request<Gives<>, Grid /*the lord's general*/, GeneralId> Packet_MainStay_ChangeJob;
/// Advances a job. Arguments: the job, and the job that it becomes.
extern Request<Gives<>, GeneralId, GeneralId> Packet_UpraidJob;
/// Raises one of a job's four specialities. Arguments: the job, and the speciality from 1 to 4.
extern Request<Gives<>, GeneralId, int> Packet_ZhuanJing_LvUp;
