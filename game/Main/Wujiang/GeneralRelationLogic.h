// Relations tie a general to others, or to what he wears. One is active while he stands in the formation with
// all its members; once it is solidified it holds wherever they are.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/serverDB/equip.h"
#include "game/serverDB/general.h"
#include "game/serverDB/matrix.h"

namespace generals {

inline constexpr int MAX_RELATION_COUNT = 5, MAX_RELATION_ITEM_COUNT = 4;

enum class RelationType { General = 1, Equip = 2 };
enum class RelationState { NotActivted, Solidifying, Solidified };

struct RelationItemData {
    ::ItemId ItemId; ///< generals and equipment have rows among the items, under their own ids
    ::ItemId PieceId;
    std::string_view Name;
    bool ShangZhen = false; ///< it is there
};

struct RelationData {
    int Idx = 0; ///< the general's slot, from 1
    ::RelationId RelationId;
    RelationType type = RelationType::General;
    std::string_view RelationName;
    Count attribute = 0; ///< its bonus: a row of `attribute`
    Count SolidValue = 0, MaxSolidValue = 0;
    std::vector<RelationItemData> EachData;
    RelationState State = RelationState::NotActivted;

    /// "与关羽，张飞同时上场，生命+10%"
    std::string Desc() const;
};

/// All that relations hang on: the lord's, unless the server names somebody's.
struct Army {
    const Generals& generals = *server_generalDB;
    const Matrix& matrix = *server_matrixDB;
    const Equips& equips = *server_equipDB;
};

std::vector<RelationData> GetRelationData(Grid general, const Army& army = {});
std::string GetStateText(const RelationData& relation);
/// The states of those that hold, the solidified ones first: a mark is lit for each.
std::vector<RelationState> SortRelationStateTab(const std::vector<RelationData>& relations);

} // namespace generals
