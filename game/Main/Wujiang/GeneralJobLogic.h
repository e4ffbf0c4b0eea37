// The lord's own general has jobs in place of levels: three lines of three tiers. A job is activated, put in
// use and advanced to the next tier; each has four specialities, which count from 1. A job is known by the
// general whose shape and skills it gives.
#pragma once

#include <vector>

#include "game/Main/Wujiang/training.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/lord.h"

namespace generals {

inline constexpr int MAX_JOB_COUNT = 18, SPECIAL_COUNT = 4;

enum class JobState { NotActivite, Activited, StartUp };

inline TableRow jobRow(GeneralId job) { return table("job").getDataById(job); }
inline std::string_view GetJobName(GeneralId job) { return jobRow(job).text("JopName"); }
inline std::string_view GetJobDesc(GeneralId job) { return jobRow(job).text("JopDes"); }
inline int GetJobNeedLv(GeneralId job) { return int(jobRow(job).number("UesrLv")); }
/// None at the top tier.
inline GeneralId GetNextGeneralID(GeneralId job) { return jobRow(job).id<GeneralId>("NextGeneralID"); }
/// The one in use has a brighter icon.
std::string GetJobIcon(GeneralId job, bool inUse);
std::string_view GetSpecialIcon(GeneralId job, int speciality);
/// It begins its line.
bool firstTier(GeneralId job);
/// The movement in which the lord leaves a tier for the next.
std::string_view advanceMovement(GeneralId job);

/// The jobs that the lord has reached, and the one in use; none while the server has named none.
std::vector<GeneralId> GetTabGeneralId();
GeneralId jobInUse();
/// What the server has told of a job; all zeros until it has.
ZhuanJing jobOf(GeneralId job);
inline JobState GetJobState(const ZhuanJing& job) { return JobState(job.JiHuo); }

/// What comes next for a job: its activation, and after that its advance.
Step CheckUpgradeState(const ZhuanJing& job, int lordLevel);
/// The lord's level that this takes.
int levelForNextStep(const ZhuanJing& job);

ZhuanJing::Attribute& specialityOf(ZhuanJing& job, int speciality);
std::string_view GetSpecialName(ZhuanJing::Attribute speciality);
Count GetSpecialValue(ZhuanJing::Attribute speciality);
/// The next level of a speciality. Order: the job is not activated; Top: its tier allows no more.
Step CheckSpecLvUp(ZhuanJing job, int speciality);
/// The star souls among its cost.
ConsumeItemData GetNeedXingHunNum(const Step& step);

} // namespace generals
