// Pictures by name. A Picture is a small value that keeps its pixels in memory as long as somebody holds it;
// small pictures and texts share textures, so that a whole screen is drawn in a few calls.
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

/// How a picture or figure looks besides its own colours.
enum class Look { Normal, Grey, Blur, Frozen, Ice, Poison, Stone, Red, Banish, Invisible };

class Picture {
public:
    /// Draws nothing.
    Picture() = default;
    explicit operator bool() const { return image != nullptr; }
    bool operator==(const Picture&) const = default;

    /// In units, with its clear margins.
    Size size() const;
    /// The point that a building or a map mark stands on, from the lower left corner.
    Vec pivot() const;
    /// All 0 unless the picture is a nine-slice.
    Insets slice() const;

    /// The same picture in another look; made once, dropped with its last holder.
    Picture in(Look look) const;
    /// Only what lies under the mask's solid parts, the mask stretched to `part` of this picture's size.
    /// Without a mask: a round picture. Made once, too.
    Picture masked(const Picture& mask = {}, float part = 1) const;

    struct Image; ///< For the engine: where the pixels lie.
    explicit Picture(std::shared_ptr<Image> image) : image(std::move(image)) {}
    const std::shared_ptr<Image>& inner() const { return image; }

private:
    std::shared_ptr<Image> image;
};

class Pictures {
public:
    Pictures(const Content& content, Renderer& renderer);
    ~Pictures();

    /// The picture behind a name ("icon/银币") or a path of the game ("Image/imgres/common/silver.png"). What
    /// is missing or broken is told in the log once and shown as a pale square.
    Picture find(std::string_view name);
    bool has(std::string_view name) const;
    /// A whole texture file, such as a figure's sheet, with its pixels a unit. Draw parts of it; it has no
    /// size.
    Picture sheet(std::string_view file, float scale);

    /// Loads pictures in the background and keeps them until the next purge. Reports each from the main loop,
    /// in their order; a missing one counts as done.
    void load(std::vector<std::string> names, std::function<void(const std::string& name)> report = {});
    /// Loads what is at hand already, then reports once.
    void load(std::vector<Picture> pictures, std::function<void()> report);
    /// Forgets what nobody shows. Pictures in use stay untouched.
    void purge();
    Signal<> purging; ///< comes first: whoever keeps pictures at hand lets go of those that are idle
    /// Takes over what was loaded in the background. The stage calls this each frame.
    void frame();

    /// Bytes of textures in memory.
    std::size_t memory() const;

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
