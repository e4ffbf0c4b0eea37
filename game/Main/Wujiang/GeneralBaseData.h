// What there is to know about one general, for screens all over the client. A template (GeneralId) tells what
// all of his kind have in common; a grid, how far the lord has brought his own.
//
//     GetGeneralName(grid)                   "关羽", or the lord's name for his own general
//     GetGeneralCountryIconByTempId(id)      the path of a badge
//
// His values stand in his record, `server_generalDB->get(grid)`; his icon is generalIcon(grid). Whoever is
// not there answers 0 and "".
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/geometry.h"
#include "game/Base/kinds.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/general.h"

namespace generals {

enum class AttrType { WuLi = 1, FaShu = 2 }; ///< he strikes with weapons, or with spells

// Of a template.

inline TableRow rowOf(GeneralId general) { return table("general").getDataById(general); }
inline GeneralType GetGeneralType(GeneralId general) { return rowOf(general).id<GeneralType>("Type"); }
inline GeneralPos GetGeneralPos(GeneralId general) { return rowOf(general).id<GeneralPos>("Pos"); }
inline AttrType GetGeneralAttrType(GeneralId general) { return rowOf(general).id<AttrType>("attribute"); }
inline std::string_view GetGeneralNameByTempId(GeneralId general) { return rowOf(general).text("Name"); }
inline std::string_view GetBlogData(GeneralId general) { return rowOf(general).text("Des"); }
/// His colour, 1 to 7.
inline int GetGeneralQuality(GeneralId general) { return int(rowOf(general).number("Colour")); }
/// His figure: a row of `AnimationData`.
inline std::int64_t GegAnimationId(GeneralId general) { return rowOf(general).number("ResID"); }

std::string_view GetGeneralHeadIcon(GeneralId general);
std::string GetGeneralCountryIconByTempId(GeneralId general);
std::string_view GetGeneralTypeIconByTempId(GeneralId general);
/// An arrow in his colour.
std::string GetArrowPath(GeneralId general);

struct GeneralSkill {
    ::SkillId SkillId;
    std::string_view Name, Desc;
};
struct GeneralSkillSet {
    GeneralSkill NormalSkill, AutoSkill, EngineSkill;
};
GeneralSkillSet GetSkillData(GeneralId general);

// Of one whom the lord has.

inline GeneralId templateOf(Grid grid) { return server_generalDB->GetTempIdByGrid(grid); }
inline GeneralType GetGeneralTypeByGrid(Grid grid) { return GetGeneralType(templateOf(grid)); }
std::string GetGeneralName(Grid grid);

/// A level above the highest reads as the highest.
inline int GetGeneralLv(const GeneralRecord& general) { return std::min(general.Lv, MAX_PLAYER_LEVEL); }
inline int GetGeneralLv(Grid grid) { return GetGeneralLv(server_generalDB->get(grid)); }
inline int GetGeneralStar(Grid grid) { return server_generalDB->get(grid).Star; }
inline int GetGeneralTurnLife(Grid grid) { return server_generalDB->get(grid).Turn; }
int GetMainGeneralLv();

/// "壹" to "玖".
std::string_view ConvertNumToCNChar(int number);
/// The name of a stage of pills: "金丹叁转".
std::string GetDanYaoLvText(int stage);
inline std::string GetDanYaoLvText(Grid grid) {
    return GetDanYaoLvText(server_generalDB->get(grid).danyaoLv);
}

// Talents.

/// In the order of the chart: from the right, against the clock.
enum class TalentIdx { duoshan, fafang, wufang, attack, hp, mingzhong, crit, shipo };
using Talents = std::array<int, 8>;

inline std::int64_t GetTalentId(GeneralId general) { return rowOf(general).number("talent"); }
std::string_view GetTalentName(std::int64_t talent);
/// The grades of "生命A,攻击2S" as numbers; what is not named has 0.
Talents readTalents(std::string_view grades);
Talents GetTalentData(std::int64_t talent);
engine::Vec GetAttrPosition(double degrees, double ratio, float radius, engine::Vec centre = {});
/// The corners of the chart around 0,0. The best talent reaches the radius.
std::array<engine::Vec, 8> talentChart(const Talents& talents, float radius);

} // namespace generals
