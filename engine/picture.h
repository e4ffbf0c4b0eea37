// Pictures by name. A Picture is a small handle: the pixels stay in memory as long as a handle to them
// exists. Small pictures and texts share textures, so that a whole screen takes only a few draw calls.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/signal.h"

namespace engine {

class Content;
class Renderer;

/// The looks in which pictures and figures can be drawn.
enum class Look { Normal, Grey, Blur, Frozen, Ice, Poison, Stone, Red, Banish, Invisible };

class Picture {
public:
    /// An empty picture: draws nothing.
    Picture() = default;
    explicit operator bool() const { return image != nullptr; }
    bool operator==(const Picture&) const = default;

    /// The picture's size in units, including transparent margins that the texture leaves out.
    Size size() const;
    /// The point at which a building or map marker stands on the ground, relative to the picture's lower left
    /// corner.
    Vec pivot() const;
    /// The edges of a nine-slice; all 0 for other pictures.
    Insets slice() const;

    /// The same picture in another look. The recoloured copy is made once and shared while in use.
    Picture in(Look look) const;
    /// The picture cut to the shape of a mask, or to a round shape if there is no mask. The shape is centred
    /// and stretched to `part` (0 to 1) of the picture's width and height. The cut copy is made once and
    /// shared while in use.
    Picture masked(const Picture& mask = {}, float part = 1) const;

    struct Image; ///< where the pixels are stored; only for the engine
    explicit Picture(std::shared_ptr<Image> image) : image(std::move(image)) {}
    const std::shared_ptr<Image>& inner() const { return image; }

private:
    std::shared_ptr<Image> image;
};

class Pictures {
public:
    Pictures(const Content& content, Renderer& renderer);
    ~Pictures();

    /// Finds a picture by name ("icon/银币") or path ("Image/imgres/common/silver.png"). An unknown name is
    /// logged and gives a pale square; a file that is missing or broken is logged and draws nothing.
    Picture find(std::string_view name);
    bool has(std::string_view name) const;
    /// A whole texture file, such as a figure's sheet, with `scale` pixels per unit. It has no size: use it
    /// only to draw parts of it.
    Picture sheet(std::string_view file, float scale);

    /// Loads pictures in the background and keeps them until the next purge. Calls `report` for each from the
    /// main loop, in the given order; a missing picture counts as loaded.
    void load(std::vector<std::string> names, std::function<void(const std::string& name)> report = {});
    /// Loads these pictures in the background, then calls `report` once.
    void load(std::vector<Picture> pictures, std::function<void()> report);
    /// Unloads pictures that are not in use.
    void purge();
    Signal<> purging; ///< published before a purge, so that caches release the pictures they do not need
    /// Uploads the pictures that were loaded in the background, and calls the `report` functions of load().
    /// The stage calls this each frame.
    void frame();

    /// Texture memory in use, in bytes.
    std::size_t memory() const;

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
