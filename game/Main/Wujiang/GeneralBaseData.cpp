// Facts about generals are not stored here: each call reads the caches and the tables.
#include "game/Main/Wujiang/GeneralBaseData.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include <fmt/format.h>

#include "game/Rules/things.h"
#include "game/serverDB/lord.h"

namespace generals {

std::string_view GetGeneralHeadIcon(GeneralId general) { return infoOf(general).picture; }

std::string GetGeneralCountryIconByTempId(GeneralId general) {
    switch (GetGeneralType(general)) {
        case GeneralType::General:
            // {} = 1 2 3 4 5 8
            return fmt::format(
                "Image/imgres/common/country/country_{}.png", rowOf(general).number("countries"));
        case GeneralType::Main: return "Image/imgres/common/country/zhu.png";
        case GeneralType::HuFa: return "Image/imgres/common/country/hu.png";
    }
    return "";
}

std::string_view GetGeneralTypeIconByTempId(GeneralId general) {
    switch (GetGeneralAttrType(general)) {
        case AttrType::WuLi: return "Image/imgres/wujiang/attribute_1.png";
        case AttrType::FaShu: return "Image/imgres/wujiang/attribute_2.png";
    }
    return "";
}

std::string GetArrowPath(GeneralId general) {
    return fmt::format("Image/imgres/common/color/arrow_pz{}.png", infoOf(general).quality); // {} = 1..7
}

GeneralSkillSet GetSkillData(GeneralId general) {
    auto skill = [](SkillId id) {
        TableRow row = table("skill").getDataById(id);
        return GeneralSkill{id, row.text("Name"), row.text("Des")};
    };
    TableRow own = rowOf(general);
    return {skill(own.id<SkillId>("attack_ID")), skill(own.id<SkillId>("skill_ID")),
            skill(own.id<SkillId>("Engine_ID"))};
}

std::string GetGeneralName(Grid grid) {
    if (GetGeneralTypeByGrid(grid) == GeneralType::Main) return server_mainDB->name;
    return std::string(GetGeneralNameByTempId(templateOf(grid)));
}

int GetMainGeneralLv() { return server_mainDB->level; }

std::string_view ConvertNumToCNChar(int number) {
    constexpr std::string_view numerals[] = {"壹", "贰", "叁", "肆", "伍", "陆", "柒", "捌", "玖"};
    return number >= 1 && number <= std::ssize(numerals) ? numerals[number - 1] : "";
}

std::string GetDanYaoLvText(int stage) {
    if (stage == 0) return "凝神成丹";
    std::string_view numeral = ConvertNumToCNChar(stage);
    return numeral.empty() ? "鸿蒙待诏" : fmt::format("金丹{}转", numeral);
}

std::string_view GetTalentName(std::int64_t talent) {
    return table("talent").getDataById(talent).text("talentName");
}

Talents readTalents(std::string_view grades) {
    constexpr std::string_view names[] = {"物闪", "法防", "物防", "攻击", "生命", "命中", "暴击", "法破"};
    Talents talents{};
    while (!grades.empty()) {
        std::string_view one = grades.substr(0, grades.find(','));
        grades.remove_prefix(std::min(one.size() + 1, grades.size()));
        for (std::size_t i = 0; i < talents.size(); ++i)
            if (one.starts_with(names[i]))
                talents[i] = int(
                    table("talentrate").first("talentrate", one.substr(names[i].size())).number("numerical"));
    }
    return talents;
}

Talents GetTalentData(std::int64_t talent) {
    return readTalents(table("talent").getDataById(talent).text("talentDes"));
}

engine::Vec GetAttrPosition(double degrees, double ratio, float radius, engine::Vec centre) {
    constexpr double slack = 1e-9; // the computed cosine of a right angle is not quite 0
    double angle = degrees * std::numbers::pi / 180, reach = radius * ratio;
    return {float(std::floor(centre.x + std::cos(angle) * reach + slack)),
            float(std::floor(centre.y + std::sin(angle) * reach + slack))};
}

std::array<engine::Vec, 8> talentChart(const Talents& talents, float radius) {
    double best = std::max(1, std::ranges::max(talents));
    std::array<engine::Vec, 8> corners;
    for (std::size_t i = 0; i < corners.size(); ++i)
        corners[i] = GetAttrPosition(45. * double(i), talents[i] / best, radius);
    return corners;
}

} // namespace generals
