// The lord's own general always has the lord's level, so the player trains his jobs instead: three lines with
// three tiers each. A job is activated, put in use and advanced to the next tier. It has four specialities
// (1 to 4), and is identified by the GeneralId whose figure and skills it gives.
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
/// The job of the next tier; empty at the top tier.
inline GeneralId GetNextGeneralID(GeneralId job) { return jobRow(job).id<GeneralId>("NextGeneralID"); }
/// The icon of a job; the job in use has a brighter one.
std::string GetJobIcon(GeneralId job, bool inUse);
std::string_view GetSpecialIcon(GeneralId job, int speciality);
/// Whether a job is the first tier of its line.
bool firstTier(GeneralId job);
/// The name of the movement in which the lord's figure changes from this tier to the next.
std::string_view advanceMovement(GeneralId job);

/// The lord's job in each line, activated or not; empty until the server has sent them.
std::vector<GeneralId> GetTabGeneralId();
/// The job in use; an empty id until the server has sent it.
GeneralId jobInUse();
/// What the server has sent about a job; if nothing, a record with only the job's id.
ZhuanJing jobOf(GeneralId job);
inline JobState GetJobState(const ZhuanJing& job) { return JobState(job.JiHuo); }

/// The next step of a job: to activate it, or else to advance it.
Step CheckUpgradeState(const ZhuanJing& job, int lordLevel);
/// The lord's level that the job's next step requires.
int levelForNextStep(const ZhuanJing& job);

ZhuanJing::Attribute& specialityOf(ZhuanJing& job, int speciality);
std::string_view GetSpecialName(ZhuanJing::Attribute speciality);
Count GetSpecialValue(ZhuanJing::Attribute speciality);
/// The step that raises a speciality by one level. The step's obstacle is Order if the job is not activated,
/// and Top if the job's tier allows no higher level.
Step CheckSpecLvUp(ZhuanJing job, int speciality);
/// The star souls in the cost of a step.
ConsumeItemData GetNeedXingHunNum(const Step& step);

} // namespace generals
