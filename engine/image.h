// The data behind a Picture. Only the engine and its tests include this header.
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

/// The pixels of a picture file, or a changed copy of them. They are read by a background thread, or when
/// they are drawn, whichever comes first.
class Sheet {
public:
    using Source = std::function<std::optional<Pixels>()>;
    /// `page`: whether the file has many small pictures. Such a sheet keeps its pixels in memory, because the
    /// pictures of grey buttons are made from them. Reading the file again for each button would take longer
    /// than a frame.
    explicit Sheet(Source source, bool page = false) : source(std::move(source)), page(page) {}

    /// Any thread may call this.
    void read();
    bool isRead();
    /// The pixels of a part, or of everything if `part` is empty; nullopt if the file is broken. Any thread
    /// may call this.
    std::optional<Pixels> copy(Rect part);
    /// Where the pixels are on a texture. Reads and uploads them first if necessary; null if the file is
    /// broken.
    const TextureRegion* region(Renderer& renderer);

    bool queued = false; ///< whether Pictures has told its background threads to read it

private:
    const Source source;
    const bool page;
    std::mutex mutex;
    bool done = false;
    std::optional<Pixels> pixels; ///< nullopt before reading and after uploading; pages keep their pixels
    std::shared_ptr<const TextureRegion> kept;
};

struct Picture::Image {
    /// Reads and uploads the sheet if necessary. Returns false if the file is broken.
    bool ready(Renderer& renderer) { return texture || settle(renderer); }
    bool settle(Renderer& renderer);

    // Drawing reads only these members.
    const Texture* texture = nullptr; ///< null until ready() succeeds; the sheet owns it
    Vec corner;                       ///< upper left corner of `part` on the texture
    Rect part;                        ///< area of the sheet in pixels, y downwards; empty: all of it
    float scale = 1;                  ///< pixels per unit
    Size size;                        ///< in units, including the transparent margins that were cut off
    Vec trim;                         ///< left and upper margins that were cut off, in units

    std::shared_ptr<Sheet> sheet;
    Vec pivot;
    Insets slice;

    struct Sign {
        float left, width;
    };
    std::unordered_map<char32_t, Sign> signs; ///< characters of a number font
    float edge = 0; ///< in a number font, neighbouring characters overlap by twice this (units)

    /// Copies of this picture in other looks, or cut by a mask. Each copy is shared by everything that shows
    /// it.
    std::map<std::pair<int, const Image*>, std::weak_ptr<Image>> made;
};

} // namespace engine
