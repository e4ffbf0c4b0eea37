// Activating a job costs as much as advancing it to the second tier.
#include "game/Main/Wujiang/GeneralJobLogic.h"

#include "game/Rules/things.h"

namespace generals {

std::string GetJobIcon(GeneralId job, bool inUse) {
    std::string path(picture(jobRow(job).id<ImageId>("JobImgID")));
    if (auto ending = path.rfind(".png"); inUse && ending != path.npos) path.insert(ending, "_sel");
    return path;
}

std::string_view GetSpecialIcon(GeneralId job, int speciality) {
    return picture(jobRow(job).id<ImageId>({"ZhuanJImgID_#", speciality}));
}

bool firstTier(GeneralId job) { return !table("job").first("NextGeneralID", job); }

std::string_view advanceMovement(GeneralId job) {
    // Indexed by the column `Job`: warrior, strategist, archer.
    static const std::vector<std::string_view> fromFirst{"shengji_zs", "shengji_ms", "shengji_gs"},
        fromSecond{"shengji_mj", "shengji_cs", "shengji_fy"};
    return nthOrEmpty(firstTier(job) ? fromFirst : fromSecond, jobRow(job).number("Job"));
}

std::vector<GeneralId> GetTabGeneralId() {
    std::vector<GeneralId> jobs;
    for (int place = 1; place <= MAX_JOB_COUNT; ++place)
        if (GeneralId job = nthOrEmpty(*g_MainZhuanJingTable, place).GeneralID) jobs.push_back(job);
    return jobs;
}

GeneralId jobInUse() {
    for (GeneralId job : GetTabGeneralId())
        if (GetJobState(jobOf(job)) == JobState::StartUp) return job;
    return {};
}

ZhuanJing jobOf(GeneralId job) {
    for (const ZhuanJing& one : *g_MainZhuanJingTable)
        if (one.GeneralID == job) return one;
    ZhuanJing unknown;
    unknown.GeneralID = job;
    return unknown;
}

int levelForNextStep(const ZhuanJing& job) {
    bool activated = GetJobState(job) != JobState::NotActivite;
    return GetJobNeedLv(activated ? GetNextGeneralID(job.GeneralID) : job.GeneralID);
}

Step CheckUpgradeState(const ZhuanJing& job, int lordLevel) {
    if (GetJobState(job) != JobState::NotActivite && !GetNextGeneralID(job.GeneralID)) return {Obstacle::Top};
    return {lordLevel < levelForNextStep(job) ? Obstacle::Level : Obstacle::None,
            jobRow(job.GeneralID).id<ConsumeId>("JobCon")};
}

ZhuanJing::Attribute& specialityOf(ZhuanJing& job, int speciality) {
    std::array all{&job.Info01, &job.Info02, &job.Info03, &job.Info04};
    return *all[std::size_t(std::clamp(speciality, 1, SPECIAL_COUNT) - 1)];
}

std::string_view GetSpecialName(ZhuanJing::Attribute speciality) {
    return table("attribute").getDataById(speciality.ZhuanJingAttributeID).text("name");
}

Count GetSpecialValue(ZhuanJing::Attribute speciality) {
    int level = std::min(speciality.ZhuanJingAttributeLV, MAX_PLAYER_LEVEL);
    if (level < 1) return 0;
    return table("attributincremental")
        .getDataById(speciality.ZhuanJingAttributeID)
        .number({"Inc_Att_#", level});
}

Step CheckSpecLvUp(ZhuanJing job, int speciality) {
    if (GetJobState(job) == JobState::NotActivite) return {Obstacle::Order};
    TableRow row = jobRow(job.GeneralID);
    int level = std::max(0, specialityOf(job, speciality).ZhuanJingAttributeLV);
    if (level >= row.number({"ZhuanJLv_#", speciality})) return {Obstacle::Top};
    return {Obstacle::None, row.id<ConsumeId>({"ZhuanJCon_#", speciality}), level};
}

ConsumeItemData GetNeedXingHunNum(const Step& step) {
    for (const ConsumeItemData& cost : step.costs())
        if (cost.ConsumeType == ConsumeType::XingHun) return cost;
    return {};
}

} // namespace generals
