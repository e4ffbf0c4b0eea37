// A picture on the screen. Its children's coordinates start at its middle.
#pragma once

#include <memory>
#include <string_view>

#include "engine/node.h"
#include "engine/picture.h"

namespace engine {

class Sprite : public Node {
public:
    Sprite() { anchor = {.5f, .5f}; }
    explicit Sprite(const Picture& picture) : Sprite() { setPicture(picture); }
    /// Takes a picture's name or path: Sprite("icon/银币"), Sprite("Image/imgres/common/silver.png").
    explicit Sprite(std::string_view picture) : Sprite() { setPicture(picture); }

    /// Shows another picture and takes on its size, unless the sprite is `fixed` or a nine-slice that has a
    /// size.
    void setPicture(const Picture& picture);
    void setPicture(std::string_view picture);
    const Picture& picture() const { return plain; }

    /// Draws the picture in grey or another look; Look::Normal restores its own colours.
    void setLook(Look look);
    Look look() const { return worn; }
    void setGrey(bool grey) { setLook(grey ? Look::Grey : Look::Normal); }

    bool fixed = false; ///< keeps its size when the picture changes
    Insets slice;       ///< edges that do not stretch; setPicture() sets them for a nine-slice

    Vec childOrigin() const override { return {.5f, .5f}; }
    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Sprite>(*this); }

private:
    Picture shown; ///< `plain` in the look `worn`; declared beside `slice`, because every frame reads both
    Picture plain;
    Look worn = Look::Normal;
};

} // namespace engine
