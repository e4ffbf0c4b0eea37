// The story has its own finger. The tutorial's finger is on a layer that belongs to the city, and is not
// shown during a battle.
#include "game/Scene/ClickCallBackLayer.h"

#include "game/Common/popup.h"

namespace story::ClickCallBackLayer {
namespace {

constexpr int pointerTag = 999999;

class Pointer : public Screen {
public:
    Pointer(engine::Vec point, std::function<void()> tapped) : Screen("ClickCallBackLayer") {
        priority = ENUM_TOUCH_LEVEL_GUIDE;
        auto goOn = [this, tapped = std::move(tapped)] {
            remove();
            tapped();
        };
        onTap("Panel_pointer", goOn, false).position = point;
    }
};

} // namespace

void Create(Life& opener, engine::Vec point, std::function<void()> tapped) {
    auto* pointer = showScreen<Pointer>(pointerTag, point, tapped);
    pointer ? removeWhenEnded(opener, *pointer) : tapped();
}

} // namespace story::ClickCallBackLayer
