// A picture on the screen, drawn in one of the looks.
#include "engine/sprite.h"

#include "engine/canvas.h"
#include "engine/stage.h"

namespace engine {

void Sprite::setPicture(std::string_view picture) { setPicture(Stage::current().pictures.find(picture)); }

void Sprite::setPicture(const Picture& picture) {
    plain = picture;
    shown = plain.in(worn);
    slice = plain.slice();
    if (!fixed && (slice == Insets{} || size == Size{})) size = plain.size();
}

void Sprite::setLook(Look look) {
    worn = look;
    shown = plain.in(look);
}

void Sprite::draw(Canvas& canvas) {
    canvas.trail.pass(slice, shown);
    canvas.picture(shown, area(), slice);
}

} // namespace engine
