// Functions of the equipment's screens and rules that no screen uses at present.
#pragma once

#include <optional>
#include <string_view>

#include "game/Base/modes.h"
#include "game/Main/Equip/EquipPropertyData.h"

/// The tab with this caption, or nullopt.
constexpr std::optional<ENUM_TYPE_BOX> GetBoxTypeByName(std::string_view caption) {
    for (int tab = ENUM_TYPE_BOX_EQUIPED; tab <= ENUM_TYPE_BOX_JH; ++tab)
        if (caption == ENUM_STRING[tab]) return ENUM_TYPE_BOX(tab);
    return {};
}

namespace equipment {

/// Opens a list of all the lord's equipment, just to look at it.
bool ShowEquipList();
/// The lowest level above `level` that unlocks something for this piece; MAX_PLAYER_LEVEL if there is none.
int GetUnlockLvNow(Piece piece, int level);

} // namespace equipment
