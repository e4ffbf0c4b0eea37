// Grey for what is locked or gone, and the looks that tables name by number.
#pragma once

#include "engine/figure.h"

/// Greys every picture and figure on a node, or brings the colours back. Texts stay as they are, and so does
/// what is hung there later: draw first, then grey.
void SpriteSetGray(engine::Node& node, bool grey);

/// The looks of a figure as tables know them; these are not the numbers of engine::Look.
enum SharderKey {
    E_SharderKey_Normal,
    E_SharderKey_Banish,
    E_SharderKey_Blur,
    E_SharderKey_Frozen,
    E_SharderKey_GrayScaling,
    E_SharderKey_Ice,
    E_SharderKey_Invisible,
    E_SharderKey_Poison,
    E_SharderKey_SpriteGray,
    E_SharderKey_Stone,
    E_SharderKey_RounIcon,
    E_SharderKey_RounIcon_Gray,
    E_SharderKey_Color_R,
};
/// A key that there is not looks normal.
engine::Look lookOf(std::int64_t sharderKey);
inline void SetSkeletonShader(engine::Figure& figure, std::int64_t sharderKey) {
    figure.setLook(lookOf(sharderKey));
}
