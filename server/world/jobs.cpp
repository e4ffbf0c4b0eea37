// A new lord is a warrior. The first tiers of the other lines of jobs are listed too, but he still has to
// activate them.
#include "server/world/jobs.h"

#include "game/Main/Wujiang/GeneralJobLogic.h"

using generals::JobState;

namespace {

struct Jobs {
    static constexpr auto name = "jobs";
    std::vector<ZhuanJing> list;
};

} // namespace

template <>
inline constexpr auto wire<Jobs> = fields<&Jobs::list>;

std::vector<ZhuanJing>& jobsOf(Player& player) {
    auto& jobs = player.stored<Jobs>().list;
    if (!jobs.empty()) return jobs;
    for (TableRow row : table("job").getArrDataByField("Gender", player.main.gender == 2 ? 2 : 1)) {
        ZhuanJing job;
        job.GeneralID = row.id<GeneralId>();
        if (!generals::firstTier(job.GeneralID)) continue;
        job.JiHuo =
            int(job.GeneralID == player.main.JobGeneralID ? JobState::StartUp : JobState::NotActivite);
        for (int number = 1; number <= generals::SPECIAL_COUNT; ++number)
            generals::specialityOf(job, number).ZhuanJingAttributeID =
                int(row.number({"ZhuanJAttID_#", number}));
        jobs.push_back(job);
    }
    return jobs;
}

ZhuanJing* findJob(Player& player, GeneralId job) {
    auto& jobs = jobsOf(player);
    auto found = std::ranges::find(jobs, job, &ZhuanJing::GeneralID);
    return found == jobs.end() ? nullptr : &*found;
}
