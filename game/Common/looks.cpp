// Unlike a tint, a look is not inherited by child nodes. So SpriteSetGray() changes each of them.
#include "game/Common/looks.h"

#include "engine/sprite.h"

using namespace engine;

void SpriteSetGray(Node& node, bool grey) {
    if (auto* sprite = dynamic_cast<Sprite*>(&node)) sprite->setGrey(grey);
    if (auto* figure = dynamic_cast<Figure*>(&node)) figure->setLook(grey ? Look::Grey : Look::Normal);
    for (auto& child : node.children()) SpriteSetGray(*child, grey);
}

Look lookOf(std::int64_t sharderKey) {
    switch (sharderKey) {
        case E_SharderKey_Banish: return Look::Banish;
        case E_SharderKey_Blur: return Look::Blur;
        case E_SharderKey_Frozen: return Look::Frozen;
        case E_SharderKey_GrayScaling:
        case E_SharderKey_SpriteGray:
        case E_SharderKey_RounIcon_Gray: return Look::Grey;
        case E_SharderKey_Ice: return Look::Ice;
        case E_SharderKey_Invisible: return Look::Invisible;
        case E_SharderKey_Poison: return Look::Poison;
        case E_SharderKey_Stone: return Look::Stone;
        case E_SharderKey_Color_R: return Look::Red;
        default: return Look::Normal;
    }
}
