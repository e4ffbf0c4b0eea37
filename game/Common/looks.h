// Greys out widgets, and converts the numbers that the tables use for the looks of figures.
#pragma once

#include "engine/figure.h"

/// Greys a node and every picture and figure below it, or restores their colours. Texts are not changed, nor
/// are nodes that are added later, so call this last.
void SpriteSetGray(engine::Node& node, bool grey);

/// The looks of a figure, with the numbers that the tables use. engine::Look numbers them differently.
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
/// Unknown keys give the normal look.
engine::Look lookOf(std::int64_t sharderKey);
inline void SetSkeletonShader(engine::Figure& figure, std::int64_t sharderKey) {
    figure.setLook(lookOf(sharderKey));
}
