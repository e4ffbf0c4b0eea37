// The lord's records are parameters, so that the built-in server can use these functions too.
#include "game/Main/UserSetting/UserSettingLogic.h"

#include "game/Base/kinds.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/serverDB/DataTable.h"

namespace profile {

namespace {

constexpr GeneralId defaultFigure = ID_MAN;
constexpr int man = 1, woman = 2;
constexpr int figureLevel = 40;

enum class HeadFor { Everybody, Men, Women }; ///< `Sex` in the table `head`: who can use a portrait
enum class Earned { ByVip = 1, ByContest = 2 };

std::vector<GeneralId> GetJiHuoDataByGID(GeneralId job) {
    TableRow reached = table("job").getDataById(job);
    std::vector<GeneralId> earlier;
    for (TableRow row :
         table("job").getArrDataBy2Field("Gender", reached.number("Gender"), "Job", reached.number("Job")))
        if (row.number("UesrLv") < reached.number("UesrLv")) earlier.push_back(row.id<GeneralId>());
    return earlier;
}

} // namespace

GeneralId GetUserModelID(const MainDataRecord& lord) { return lord.nModeID ? lord.nModeID : defaultFigure; }

std::vector<GeneralId> GetImageData(const std::vector<ZhuanJing>& jobs, const Generals& generals) {
    std::vector<GeneralId> figures;
    for (const ZhuanJing& job : jobs)
        if (job.JiHuo > 0) figures.push_back(job.GeneralID);
    for (GeneralId job : std::vector(figures))
        for (GeneralId earlier : GetJiHuoDataByGID(job)) figures.push_back(earlier);
    for (const GeneralRecord& general : generals)
        if (general.Lv >= figureLevel && !general.MainStay &&
            generals::GetGeneralType(general.ItemID) != GeneralType::HuFa)
            figures.push_back(general.ItemID);
    return figures;
}

std::array<ImageId, 3> baseHeads(const MainDataRecord& lord) {
    std::array<ImageId, 3> heads;
    int column = lord.gender == man ? 1 : 1 + int(heads.size());
    for (ImageId& head : heads) head = ImageId(globalParameter("InitialHeadportrait", column++));
    return heads;
}

std::vector<SpecialHead> GetUniqueHead(const MainDataRecord& lord) {
    HeadFor other = lord.gender == woman ? HeadFor::Men : HeadFor::Women;
    std::vector<SpecialHead> heads;
    for (TableRow row : table("head").rows()) {
        if (row.id<HeadFor>("Sex") == other) continue;
        auto earned = row.id<Earned>("Para_1");
        Count threshold = row.number("Para_2");
        heads.push_back({row.id<ImageId>("resID"), row.text("Des"),
                         (earned == Earned::ByVip && lord.vip > threshold) ||
                             (earned == Earned::ByContest && lord.historyTour == threshold)});
    }
    return heads;
}

ConsumeId renameCost(const MainDataRecord& lord) {
    return ConsumeId(lord.NameTimes > 0 ? globalParameter("RenameCons", 1) : 0);
}

std::string_view GetCountry(int country) {
    static const std::vector<std::string_view> names{"魏国", "蜀国", "吴国"};
    return nthOrEmpty(names, country);
}

ConsumeId treasonCost(int country) {
    return table("country").first("Country", country, "CounLv", 1).id<ConsumeId>("ChangeConID");
}

} // namespace profile
