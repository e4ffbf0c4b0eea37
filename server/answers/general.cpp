// The generals: levels, pills, destiny stars, and the lord's own jobs.
#include "game/Network/packet/general.h"

#include "game/Network/packet/login.h"
#include "game/serverDB/DataTable.h"
#include "server/answers/all.h"
#include "server/world/goods.h"

namespace {

/// The jobs of the lord: one a line, the one that he has reached.
struct Jobs {
    static constexpr auto name = "jobs";
    std::vector<ZhuanJing> list;
};
enum JobState { NotActivite, Activited, StartUp };

} // namespace

template <>
inline constexpr auto wire<Jobs> = std::tuple{&Jobs::list};

namespace {

std::vector<ZhuanJing>& jobsOf(Player& player) {
    auto& jobs = player.kept<Jobs>().list;
    if (jobs.empty())
        for (TableRow row : table("job").getArrDataByField("Gender", player.main.gender == 2 ? 2 : 1)) {
            // The first tier of each line is nobody's next one.
            if (!table("job").getArrDataByField("NextGeneralID", row.key()).empty()) continue;
            ZhuanJing job{row.id<GeneralId>(),
                          row.id<GeneralId>() == player.main.JobGeneralID ? StartUp : NotActivite};
            int k = 0;
            for (auto* one : {&job.Info01, &job.Info02, &job.Info03, &job.Info04})
                one->ZhuanJingAttributeID = int(row.number({"ZhuanJAttID_#", ++k}));
            jobs.push_back(job);
        }
    return jobs;
}

ZhuanJing* jobOf(Player& player, GeneralId id) {
    auto& jobs = jobsOf(player);
    auto found = std::find_if(jobs.begin(), jobs.end(), [&](auto& one) { return one.GeneralID == id; });
    return found == jobs.end() ? nullptr : &*found;
}

/// The lord takes the shape of the job in use; all jobs are told before the answer.
Reply changedJobs(Player& player) {
    for (const ZhuanJing& job : jobsOf(player)) {
        if (job.JiHuo != StartUp) continue;
        player.main.JobGeneralID = player.main.nModeID = job.GeneralID;
        for (GeneralRecord& general : player.generals)
            if (general.MainStay) general.ItemID = job.GeneralID;
    }
    player.push(MS_C_GETZHUANJIANG_RETURN, jobsOf(player));
    return reply(engine::Json::List{});
}

int takeJob(Player& player, const ZhuanJing& job, GeneralId reached) {
    if (player.main.level < table("job").getDataById(reached).number("UesrLv")) return 1009;
    return pay(player, price(table("job").getDataById(job.GeneralID).id<ConsumeId>("JobCon")));
}

} // namespace

void answerGeneral(Answers& answers) {
    answers.on(Packet_GetGeneralList, [](Player& player) { return reply(player.generals); });

    answers.on(Packet_GeneralUpLevel, [](Player& player, Grid grid, int levels) {
        GeneralRecord* general = player.generals.find(grid);
        if (!general || general->MainStay || levels < 1 || levels > 5 || general->Lv >= 100)
            return refuse(1013);
        int reached = std::min(100, general->Lv + levels);
        Count need = 0;
        for (int i = 0; i < levels; ++i)
            need += table("expand").getDataById(std::min(100, general->Lv + i)).number("Exp");
        if (player.main.level < reached) return refuse(1009);
        if (!player.pay(CoinId(6), need)) return refuse(1021);
        general->Lv = reached;
        return reply();
    });

    answers.on(Packet_DanYao, [](Player& player, Grid grid, Pill kind) {
        GeneralRecord* general = player.generals.find(grid);
        if (!general) return refuse(1013);
        if (kind == Pill::NextStage) {
            if (general->danyaoindex < 9 || general->danyaoLv >= 10) return refuse(1030);
            ++general->danyaoLv;
            general->danyaoindex = 0;
            return reply();
        }
        if (general->danyaoindex >= 9) return refuse(1030);
        TableRow stage = table("danyao").getDataById(general->danyaoLv + 1);
        int pill = general->danyaoindex + 1;
        if (general->Lv < stage.number({"Dan#Lv", pill})) return refuse(1010);
        if (int code = pay(player, price(ConsumeId(stage.number({"Dan#ConsumeID", pill})))))
            return refuse(code);
        ++general->danyaoindex;
        return reply();
    });

    answers.on(Packet_TianMing, [](Player& player, Grid grid) {
        GeneralRecord* general = player.generals.find(grid);
        if (!general || general->Star >= 6) return refuse(1013);
        TableRow stars =
            table("tianming").getDataById(table("general").getDataById(general->ItemID).number("TianmingID"));
        int next = general->Star + 1;
        if (general->Lv < stars.number({"TMingLv_#", next})) return refuse(1010);
        if (int code = pay(player, price(stars.id<ConsumeId>({"Consume_Tian#", next})))) return refuse(code);
        ++general->Star;
        return reply();
    });

    answers.on(Packet_GetZhuanJing, [](Player& player) { return reply(jobsOf(player)); });

    answers.on(Packet_MainStay_JiHuo, [](Player& player, Grid, GeneralId id) {
        ZhuanJing* job = jobOf(player, id);
        if (!job || job->JiHuo != NotActivite) return refuse(1016);
        if (int code = takeJob(player, *job, id)) return refuse(code);
        job->JiHuo = Activited;
        return changedJobs(player);
    });

    answers.on(Packet_MainStay_ChangeJob, [](Player& player, Grid, GeneralId id) {
        ZhuanJing* job = jobOf(player, id);
        if (!job || job->JiHuo == NotActivite) return refuse(1016);
        for (ZhuanJing& one : jobsOf(player))
            if (one.JiHuo == StartUp) one.JiHuo = Activited;
        job->JiHuo = StartUp;
        return changedJobs(player);
    });

    answers.on(Packet_UpraidJob, [](Player& player, GeneralId id, GeneralId next) {
        ZhuanJing* job = jobOf(player, id);
        if (!job || job->JiHuo == NotActivite ||
            table("job").getDataById(id).number("NextGeneralID") != next.value)
            return refuse(1016);
        if (int code = takeJob(player, *job, next)) return refuse(code);
        job->GeneralID = next;
        return changedJobs(player);
    });

    answers.on(Packet_ZhuanJing_LvUp, [](Player& player, GeneralId id, int slot) {
        ZhuanJing* job = jobOf(player, id);
        if (!job || job->JiHuo == NotActivite || slot < 1 || slot > 4) return refuse(1016);
        ZhuanJing::Attribute* slots[] = {&job->Info01, &job->Info02, &job->Info03, &job->Info04};
        int& level = slots[slot - 1]->ZhuanJingAttributeLV;
        if (level >= table("job").getDataById(id).number({"ZhuanJLv_#", slot})) return refuse(1030);
        ConsumeId cost(table("job").getDataById(id).number({"ZhuanJCon_#", slot}));
        if (int code = pay(player, price(cost, level))) return refuse(code);
        ++level;
        return changedJobs(player);
    });
}
