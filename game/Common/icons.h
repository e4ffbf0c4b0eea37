// Draws icons of things and people, with marks and a frame that shows the quality. An icon is scaled to its
// place in the layout, and replaces the icon that was there before:
//
//     MakeHeadIcon(widget<Sprite>("img_item"), ItemId(208));
//     Icon icon = equipIcon(grid);
//     icon.count = "x3";
//     MakeHeadIcon(cell, icon);
#pragma once

#include <string>

#include "engine/sprite.h"
#include "game/Rules/things.h"

/// What an icon shows. Any member may be changed before the icon is drawn.
struct Icon {
    Icon() = default; ///< an empty slot
    explicit Icon(const ThingInfo& thing);
    Icon(ItemId item);
    Icon(CoinId coin);
    Icon(GeneralId general); ///< his portrait
    Icon(MonsterId monster);
    Icon(ImageId head); ///< a player's portrait

    std::string picture;
    int quality = 1;
    bool fragment = false; ///< whether it is a fragment, whose frame has deeper notches at the corners
    bool suit = false;     ///< whether a light runs around the frame
    std::string seal;      ///< a small picture in the upper right corner
    std::string mark;      ///< a small picture in the upper left corner
    std::string level;     ///< the text in the lower left corner, such as "Lv.24"
    std::string count;     ///< the text in the lower right corner, such as "x3"
    int stars = -1;        ///< how many of the six stars below a general are lit; -1: no stars
    int starLevel = 0;     ///< the star level of a treasure; 0: not shown
};

/// One of the lord's own generals, with his level and stars, and a mark if he is in the formation.
Icon generalIcon(Grid general);
/// A piece of equipment with its level, or with `level` if that is not -1. To mark it as worn, set `mark` to
/// `wornMark`.
Icon equipIcon(Grid equip, int level = -1);
inline constexpr const char* wornMark = "Image/imgres/common/icon_equiped.png";
/// The lord's portrait.
Icon playerIcon();
/// A technology of the legion, with its level unless that is -1.
Icon scienceIcon(int technology, int level = -1);

/// Draws an icon on `place`, a node of the layout. Add counters, tips and taps to `place`, not to the icon,
/// which can be replaced.
void MakeHeadIcon(engine::Sprite& place, const Icon& icon);
