// Relations link a general to other generals or to equipment. A relation is active while the general is in
// the formation together with all those generals, or while he is there and wears all that equipment. Once
// solidified, it is always active.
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
    ::ItemId ItemId; ///< the member's row in `item`; its row in `general` or `equipt` has the same id
    ::ItemId PieceId;
    std::string_view Name;
    /// Whether this member counts: a general must be in the formation, equipment must be worn by the
    /// relation's general.
    bool ShangZhen = false;
};

struct RelationData {
    int Idx = 0; ///< index among the general's relations, from 1
    ::RelationId RelationId;
    RelationType type = RelationType::General;
    std::string_view RelationName;
    Count attribute = 0; ///< the relation's bonus: a row of `attribute`
    Count SolidValue = 0, MaxSolidValue = 0;
    std::vector<RelationItemData> EachData;
    RelationState State = RelationState::NotActivted;

    /// The text of the relation: "与关羽，张飞同时上场，生命+10%".
    std::string Desc() const;
};

/// Everything that relations depend on.
struct Army {
    const Generals& generals;
    const Matrix& matrix;
    const Equips& equips;
};

std::vector<RelationData> GetRelationData(Grid general, const Army& army);
std::string GetStateText(const RelationData& relation);
/// The states of the active relations, solidified ones first. showRelationMarks() shows a mark for each.
std::vector<RelationState> SortRelationStateTab(const std::vector<RelationData>& relations);

} // namespace generals
