// The lengths below are in bytes, as the servers count them.
#include "game/Main/Corps/CorpsLogic.h"

#include <algorithm>

#include "game/Rules/names.h"
#include "game/serverDB/DataTable.h"

namespace legion {

namespace {

constexpr TipId wrongLength{1409}, nameTaken{1410}, noName{1416};
constexpr std::size_t shortestText = 3, longestName = 24, longestNotice = 90;
constexpr int levelStep = 10, highestLevel = 100;
constexpr int kingdoms = 3;

} // namespace

TipId CheckNameIsSuit(std::string_view name) {
    constexpr int shortest = 0; // an empty name passes here, since checkFoundingName() reports it
    return faultOfName(name, shortest);
}

TipId checkFoundingName(std::string_view name, const std::vector<CorpsSummary>& others) {
    if (std::ranges::count(others, name, &CorpsSummary::name)) return nameTaken;
    if (name.empty()) return noName;
    return name.size() < shortestText || name.size() > longestName ? wrongLength : TipId();
}

std::string CheckSentText(std::string text) {
    std::erase(text, ' ');
    return text;
}

bool CheckCountryPower(int country, Count wei, Count shu, Count wu) {
    const Count powers[] = {wei, shu, wu};
    if (country < 1 || country > std::ssize(powers)) return false;
    double ratio = double(globalParameter("CorpsCamp", 4)) / 100;
    for (int other = 1; other <= std::ssize(powers); ++other)
        if (other != country && double(powers[country - 1]) >= ratio * double(powers[other - 1])) return true;
    return false;
}

bool fitsAsNotice(std::string_view text) {
    return text.size() >= shortestText && text.size() <= longestNotice;
}

CorpsAdmission stepped(CorpsAdmission admission, Step step) {
    auto inside = [](CorpsAdmission one) {
        return std::clamp(one, CorpsAdmission::Open, CorpsAdmission::Closed);
    };
    return inside(CorpsAdmission(int(inside(admission)) + int(step)));
}

int steppedLevel(int needLevel, Step step) {
    needLevel = std::clamp(needLevel, 0, highestLevel);
    int next = needLevel + int(step) * levelStep;
    return next < 0 || next > highestLevel ? needLevel : next;
}

std::string_view textOf(CorpsAdmission admission) {
    switch (admission) {
        case CorpsAdmission::Open: return "无条件加入";
        case CorpsAdmission::Approval: return "需要验证才可加入";
        case CorpsAdmission::Closed: return "不接受申请";
    }
    return "";
}

bool apply(const CorpsSetting& setting, CorpsInfoRecord& corps) {
    Count number = toNumber(setting.contetnt, -1);
    switch (setting.alterID) {
        case CorpsSettingKind::Icon:
            if (!table("legioicon").first("iconid", number)) return false;
            corps.flag = ImageId(number);
            return true;
        case CorpsSettingKind::Admission:
            if (number < 0 || number > Count(CorpsAdmission::Closed)) return false;
            corps.limitType = CorpsAdmission(number);
            return true;
        case CorpsSettingKind::NeedLevel:
            if (number < 0 || number > highestLevel) return false;
            corps.needLevel = int(number);
            return true;
        case CorpsSettingKind::Camp:
            if (number < 1 || number > kingdoms) return false;
            corps.country = int(number);
            return true;
        case CorpsSettingKind::Name: corps.name = setting.contetnt; return true;
        case CorpsSettingKind::Brief: corps.brief = setting.contetnt; return true;
        case CorpsSettingKind::Notice: corps.m_notice = setting.contetnt; return true;
    }
    return false;
}

} // namespace legion
