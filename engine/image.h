// What is behind a Picture. Only this layer's own sources include it.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <unordered_map>

#include "engine/picture.h"
#include "engine/renderer.h"

namespace engine {

/// The pixels of one file, or of what was made from one. They are read by whoever comes first: a thread in
/// the background or the drawing itself.
class Sheet {
public:
    using Source = std::function<std::optional<Pixels>()>;
    /// A page of many small pictures keeps its pixels: each grey button is cut from them, and reading the
    /// whole file again for it would cost more than a frame.
    explicit Sheet(Source source, bool page = false) : source(std::move(source)), page(page) {}

    /// Any thread may do this.
    void read();
    bool isRead();
    /// Of a part, or of all when that is empty. Any thread may do this too.
    std::optional<Pixels> copy(Rect part);
    /// On the device; read and brought there now if need be. Nothing when it is broken.
    const Spot* spot(Renderer& renderer);

private:
    const Source source;
    const bool page;
    std::mutex mutex;
    bool done = false;
    std::optional<Pixels> pixels; ///< between reading and the device
    std::shared_ptr<const Spot> kept;
};

struct Picture::Image {
    /// Reads the sheet and brings it to the device if need be. False when it is broken.
    bool ready(Renderer& renderer) { return texture || settle(renderer); }
    bool settle(Renderer& renderer);

    // Drawing reads only these.
    const Texture* texture = nullptr; ///< once it is ready; the sheet keeps it
    Vec corner;                       ///< of `part` on the texture
    Rect part;                        ///< in the sheet's pixels, y downwards; empty: all of it
    float scale = 1;                  ///< pixels a unit
    Size size;                        ///< in units, with the clear margins that were cut off
    Vec trim;                         ///< from the upper left corner to where the part begins, y downwards

    std::shared_ptr<Sheet> sheet;
    Vec pivot;
    Insets slice;

    struct Sign {
        float left, width;
    };
    std::unordered_map<char32_t, Sign> signs; ///< of a number font
    float edge = 0;

    std::map<std::pair<int, const Image*>, std::weak_ptr<Image>> made; ///< looks and masked copies
};

} // namespace engine
