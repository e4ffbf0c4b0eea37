// Generals: levels, pills, destiny stars, and the lord's own jobs. The client's rules decide whether a step
// is possible.
#include "game/Network/packet/general.h"

#include "game/Main/Wujiang/GeneralDanYaoLogic.h"
#include "game/Main/Wujiang/GeneralFateLogic.h"
#include "game/Main/Wujiang/GeneralJobLogic.h"
#include "game/Main/Wujiang/GeneralLvUpData.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/login.h"
#include "server/answers.h"
#include "server/world/army.h"
#include "server/world/goods.h"
#include "server/world/jobs.h"

using namespace generals;

namespace {

/// Makes the lord pay for a training step. Returns why he cannot, or 0.
Reason payFor(Player& player, const Step& step, Reason tooLow) {
    if (step.obstacle == Obstacle::None) return pay(player, price(step.cost, step.done));
    return step.obstacle == Obstacle::Level ? tooLow : CannotStrengthen;
}

Reply raiseLevel(Player& player, Grid grid, int levels) {
    constexpr int mostAtOnce = 5;
    GeneralRecord* general = player.generals.find(grid);
    if (!general || general->MainStay || levels < 1 || levels > mostAtOnce) return refuse(NotFound);
    switch (CheckNeed(general->Lv, levels, player.main)) {
        case Obstacle::None: break;
        case Obstacle::Level: return refuse(LevelTooLow);
        case Obstacle::Cost: return refuse(TooLittleExperience);
        default: return refuse(NotFound);
    }
    player.main.GeneralExpPool -= CalcNeedExpByIncLv(general->Lv, levels - 1);
    general->Lv = std::min(MAX_PLAYER_LEVEL, general->Lv + levels);
    return reply();
}

Reply takePill(Player& player, Grid grid, Pill kind) {
    GeneralRecord* general = player.generals.find(grid);
    if (!general) return refuse(NotFound);
    if (kind == Pill::NextStage) {
        if (checkAdvance(*general) != Obstacle::None) return refuse(CannotStrengthen);
        ++general->danyaoLv;
        general->danyaoindex = 0;
        return reply();
    }
    if (general->danyaoindex >= MAX_DANYAO_COUNT) return refuse(CannotStrengthen);
    if (Reason why = payFor(player, GetDanYaoItemData(*general, general->danyaoindex + 1).step, NotOpenYet))
        return refuse(why);
    ++general->danyaoindex;
    return reply();
}

Reply lightStar(Player& player, Grid grid) {
    GeneralRecord* general = player.generals.find(grid);
    if (!general || general->Star >= MAX_STAR_COUNT) return refuse(NotFound);
    if (Reason why = payFor(player, CheckFateUpgrade(*general), NotOpenYet)) return refuse(why);
    ++general->Star;
    return reply();
}

/// How far the relations of the lord's jobs are solidified. Jobs can have relations in common: all tiers of a
/// line have the same ones, and one relation belongs to every line. So the progress is stored for each
/// relation, identified by its first member, and not for each job.
struct JobRelations {
    static constexpr auto name = "jobRelations";
    std::vector<std::pair<ItemId, Count>> solid;
};

} // namespace

template <>
inline constexpr auto wire<JobRelations> = fields<&JobRelations::solid>;

namespace {

Count& progressOf(Player& player, const RelationData& relation) {
    auto& solid = player.stored<JobRelations>().solid;
    ItemId member = nthOrEmpty(relation.EachData, 1).ItemId;
    auto found = std::ranges::find(solid, member, &std::pair<ItemId, Count>::first);
    return found == solid.end() ? solid.emplace_back(member, 0).second : found->second;
}

void storeRelations(Player& player, const GeneralRecord& lord) {
    for (const RelationData& one : relationsOf(player, lord.Grid)) progressOf(player, one) = one.SolidValue;
}

/// Changes the job of the lord's general, and with it his relations.
void changeJob(Player& player, GeneralRecord& lord, GeneralId job) {
    storeRelations(player, lord);
    lord.ItemID = job;
    for (const RelationData& one : relationsOf(player, lord.Grid))
        lord.fate[std::size_t(one.Idx - 1)][0] = progressOf(player, one);
}

/// In older saves, the lord's jobs share the progress of all relations. Each job that he has activated keeps
/// this progress.
void separateJobs(Player& player) {
    if (!player.stored<JobRelations>().solid.empty()) return;
    for (GeneralRecord& lord : player.generals) {
        if (!lord.MainStay) continue;
        for (const ZhuanJing& job : jobsOf(player)) {
            if (GetJobState(job) == JobState::NotActivite) continue;
            lord.ItemID = job.GeneralID;
            storeRelations(player, lord);
        }
        lord.ItemID = player.main.JobGeneralID;
    }
}

/// Call this after changing the lord's jobs: it gives him the figure of the job in use, unless he has chosen
/// another one, pushes all his jobs and returns the reply.
Reply changedJobs(Player& player) {
    MainDataRecord& main = player.main;
    for (const ZhuanJing& job : jobsOf(player)) {
        if (GetJobState(job) != JobState::StartUp) continue;
        if (main.nModeID == main.JobGeneralID) main.nModeID = job.GeneralID;
        main.JobGeneralID = job.GeneralID;
        for (GeneralRecord& general : player.generals)
            if (general.MainStay) changeJob(player, general, job.GeneralID);
    }
    updateGenerals(player);
    player.push(MS_C_GETZHUANJIANG_RETURN, jobsOf(player));
    return reply(engine::Json::List{});
}

ZhuanJing* activated(Player& player, GeneralId id) {
    ZhuanJing* job = findJob(player, id);
    return job && GetJobState(*job) != JobState::NotActivite ? job : nullptr;
}

Reply activate(Player& player, Grid, GeneralId id) {
    ZhuanJing* job = findJob(player, id);
    if (!job || activated(player, id)) return refuse(WrongJob);
    if (Reason why = payFor(player, CheckUpgradeState(*job, player.main.level), LevelTooLow))
        return refuse(why);
    job->JiHuo = int(JobState::Activited);
    return changedJobs(player);
}

Reply enable(Player& player, Grid, GeneralId id) {
    ZhuanJing* job = activated(player, id);
    if (!job) return refuse(WrongJob);
    for (ZhuanJing& one : jobsOf(player))
        if (GetJobState(one) == JobState::StartUp) one.JiHuo = int(JobState::Activited);
    job->JiHuo = int(JobState::StartUp);
    return changedJobs(player);
}

Reply advance(Player& player, GeneralId id, GeneralId next) {
    ZhuanJing* job = activated(player, id);
    if (!job || GetNextGeneralID(id) != next) return refuse(WrongJob);
    if (Reason why = payFor(player, CheckUpgradeState(*job, player.main.level), LevelTooLow))
        return refuse(why);
    job->GeneralID = next;
    return changedJobs(player);
}

Reply specialise(Player& player, GeneralId id, int speciality) {
    ZhuanJing* job = activated(player, id);
    if (!job || speciality < 1 || speciality > SPECIAL_COUNT) return refuse(WrongJob);
    if (Reason why = payFor(player, CheckSpecLvUp(*job, speciality), LevelTooLow)) return refuse(why);
    ++specialityOf(*job, speciality).ZhuanJingAttributeLV;
    return changedJobs(player);
}

} // namespace

static const Feature generalAnswers([](Answers& answers) {
    answers.on(Packet_GetGeneralList, [](Player& player) { return reply(player.generals); });
    answers.on(Packet_GeneralUpLevel, raiseLevel);
    answers.on(Packet_DanYao, takePill);
    answers.on(Packet_TianMing, lightStar);

    answers.on(Packet_GetZhuanJing, [](Player& player) { return reply(jobsOf(player)); });
    answers.on(Packet_MainStay_JiHuo, activate);
    answers.on(Packet_MainStay_ChangeJob, enable);
    answers.on(Packet_UpraidJob, advance);
    answers.on(Packet_ZhuanJing_LvUp, specialise);
    answers.after(Packet_GetBaseData, separateJobs);
});
