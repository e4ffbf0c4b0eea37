// Facts about a general, for all screens. A template (GeneralId) has what all generals of a kind share; a
// grid is one general whom the lord owns.
//
//     GetGeneralName(grid)                   "关羽", or the lord's name for his own general
//     GetGeneralCountryIconByTempId(id)      the path of a badge
//
// A general's attributes are in his record, `server_generalDB->get(grid)`; his icon is generalIcon(grid). For
// unknown generals, most functions return 0 or "".
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/geometry.h"
#include "game/Base/kinds.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/general.h"

namespace generals {

enum class AttrType { WuLi = 1, FaShu = 2 }; ///< whether a general attacks with weapons or with spells

// These functions take a template. The lord need not own such a general.

inline TableRow rowOf(GeneralId general) { return table("general").getDataById(general); }
inline GeneralType GetGeneralType(GeneralId general) { return rowOf(general).id<GeneralType>("Type"); }
inline GeneralPos GetGeneralPos(GeneralId general) { return rowOf(general).id<GeneralPos>("Pos"); }
inline AttrType GetGeneralAttrType(GeneralId general) { return rowOf(general).id<AttrType>("attribute"); }
inline std::string_view GetGeneralNameByTempId(GeneralId general) { return rowOf(general).text("Name"); }
inline std::string_view GetBlogData(GeneralId general) { return rowOf(general).text("Des"); }
/// The general's colour, 1 to 7.
inline int GetGeneralQuality(GeneralId general) { return int(rowOf(general).number("Colour")); }
/// The general's figure: a row of `AnimationData`.
inline std::int64_t GegAnimationId(GeneralId general) { return rowOf(general).number("ResID"); }

std::string_view GetGeneralHeadIcon(GeneralId general);
std::string GetGeneralCountryIconByTempId(GeneralId general);
std::string_view GetGeneralTypeIconByTempId(GeneralId general);
/// The picture of an arrow in the general's colour.
std::string GetArrowPath(GeneralId general);

struct GeneralSkill {
    ::SkillId SkillId;
    std::string_view Name, Desc;
};
struct GeneralSkillSet {
    GeneralSkill NormalSkill, AutoSkill, EngineSkill;
};
GeneralSkillSet GetSkillData(GeneralId general);

// These functions take a general whom the lord owns.

inline GeneralId templateOf(Grid grid) { return server_generalDB->GetTempIdByGrid(grid); }
inline GeneralType GetGeneralTypeByGrid(Grid grid) { return GetGeneralType(templateOf(grid)); }
std::string GetGeneralName(Grid grid);

/// The general's level, at most MAX_PLAYER_LEVEL.
inline int GetGeneralLv(const GeneralRecord& general) { return std::min(general.Lv, MAX_PLAYER_LEVEL); }
inline int GetGeneralLv(Grid grid) { return GetGeneralLv(server_generalDB->get(grid)); }
inline int GetGeneralStar(Grid grid) { return server_generalDB->get(grid).Star; }
inline int GetGeneralTurnLife(Grid grid) { return server_generalDB->get(grid).Turn; }
int GetMainGeneralLv();

/// The numbers 1 to 9 as "壹" to "玖"; "" for any other number.
std::string_view ConvertNumToCNChar(int number);
/// The name of the stage that a general's pills have reached, such as "金丹叁转".
std::string GetDanYaoLvText(int stage);
inline std::string GetDanYaoLvText(Grid grid) {
    return GetDanYaoLvText(server_generalDB->get(grid).danyaoLv);
}

// The talents.

/// The talents in the order in which their chart shows them: counter-clockwise from the right.
enum class TalentIdx { duoshan, fafang, wufang, attack, hp, mingzhong, crit, shipo };
using Talents = std::array<int, 8>;

inline std::int64_t GetTalentId(GeneralId general) { return rowOf(general).number("talent"); }
std::string_view GetTalentName(std::int64_t talent);
/// Parses the grades of "生命A,攻击2S" into numbers. Talents that are not named get 0.
Talents readTalents(std::string_view grades);
Talents GetTalentData(std::int64_t talent);
engine::Vec GetAttrPosition(double degrees, double ratio, float radius, engine::Vec centre = {});
/// The corners of the talent chart around 0,0. The best talent reaches the full radius.
std::array<engine::Vec, 8> talentChart(const Talents& talents, float radius);

} // namespace generals
