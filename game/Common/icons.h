// Icons of things and people, with their frame by quality and their marks. An icon takes the size of the
// place that a layout has for it, and the place of the icon that was there before:
//
//     MakeHeadIcon(widget<Sprite>("img_item"), ItemId(208));
//     Icon icon = equipIcon(grid);
//     icon.count = "x3";
//     MakeHeadIcon(cell, icon);
#pragma once

#include <string>

#include "engine/sprite.h"
#include "game/Rules/things.h"

/// What an icon shows. Change what you like before it is drawn.
struct Icon {
    Icon() = default; ///< an empty slot
    explicit Icon(const Thing& thing);
    Icon(ItemId item);
    Icon(CoinId coin);
    Icon(GeneralId general); ///< his head
    Icon(MonsterId monster);
    Icon(ImageId head); ///< of a player

    std::string picture;
    int quality = 1;
    bool piece = false; ///< its frame has deep corners
    bool suit = false;  ///< a light runs around it
    std::string seal;   ///< a small picture in the upper right corner
    std::string note;   ///< one in the upper left corner
    std::string level;  ///< in the lower left corner: "Lv.24"
    std::string count;  ///< in the lower right corner
    int stars = -1;     ///< so many of six are lit below a general; -1: he has none
    int starLevel = 0;  ///< of a treasure
};

/// One of the lord's own generals, with his level and stars, and a mark if he is in the formation.
Icon generalIcon(Grid general);
/// A piece of equipment with its level, or the one given. Where it matters who wears it, `note` is
/// `wornMark`.
Icon equipIcon(Grid equip, int level = -1);
inline constexpr const char* wornMark = "Image/imgres/common/icon_equiped.png";
/// The lord's own head.
Icon playerIcon();
/// A technology of the legion.
Icon scienceIcon(int technology, int level = -1);

/// Draws an icon on a place. Hang a counter, a tip or a tap on the place itself.
void MakeHeadIcon(engine::Sprite& place, const Icon& icon);
