// A picture on the screen. Children stand from its middle.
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
    /// By name or by a path of the game: Sprite("icon/银币"), Sprite("Image/imgres/common/silver.png").
    explicit Sprite(std::string_view picture) : Sprite() { setPicture(picture); }

    /// Shows another picture. The sprite takes its size, unless it is a nine-slice or `fixed`.
    void setPicture(const Picture& picture);
    void setPicture(std::string_view picture);
    const Picture& picture() const { return plain; }

    /// Grey and the other looks; Look::Normal brings the colours back.
    void setLook(Look look);
    Look look() const { return worn; }
    void setGrey(bool grey) { setLook(grey ? Look::Grey : Look::Normal); }

    bool fixed = false; ///< keeps its size whatever it shows
    Insets slice;       ///< edges that do not stretch; a picture that has its own brings them along

    Vec childOrigin() const override { return {.5f, .5f}; }
    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Sprite>(*this); }

private:
    Picture shown; ///< next to `slice`: every frame reads both
    Picture plain;
    Look worn = Look::Normal;
};

} // namespace engine
