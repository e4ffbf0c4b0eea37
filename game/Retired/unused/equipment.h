// What the equipment's screens and rules can do and nothing asks for so far.
#pragma once

#include <optional>
#include <string_view>

#include "game/Base/modes.h"
#include "game/Main/Equip/EquipPropertyData.h"

/// The tab with a caption.
constexpr std::optional<ENUM_TYPE_BOX> GetBoxTypeByName(std::string_view caption) {
    for (int tab = ENUM_TYPE_BOX_EQUIPED; tab <= ENUM_TYPE_BOX_JH; ++tab)
        if (caption == ENUM_STRING[tab]) return ENUM_TYPE_BOX(tab);
    return {};
}

namespace equipment {

/// All pieces, to look through.
bool ShowEquipList();
/// The level of the next unlock after a level; the highest level of all when none is left.
int GetUnlockLvNow(Piece piece, int level);

} // namespace equipment
