// Images in memory. Reads, crops and writes them, and arranges several on a larger one.
#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <string_view>
#include <vector>

struct Rect {
    int x = 0, y = 0, w = 0, h = 0;
};

struct Pixel {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;
    bool operator==(const Pixel&) const = default;
};

struct Image {
    int w = 0, h = 0;
    std::vector<Pixel> pixels;

    Image() = default;
    Image(int w, int h) : w(w), h(h), pixels(std::size_t(w) * h) {}
    Pixel& at(int x, int y) { return pixels[std::size_t(y) * w + x]; }
    const Pixel& at(int x, int y) const { return pixels[std::size_t(y) * w + x]; }
    Rect all() const { return {0, 0, w, h}; }
};

/// Reads any format that SDL_image supports. Throws if the file cannot be read.
Image load(const std::filesystem::path& file);

/// Replaces the file as a whole. It is never written to in place, since it may be a hard link into another
/// build folder.
void save(const std::filesystem::path& file, std::string_view bytes);
void save(const std::filesystem::path& file, const Image& image); ///< as QOI

Image crop(const Image& from, Rect r);
void paste(Image& onto, const Image& piece, int x, int y);

/// The visible part of a rectangle, with a margin of one transparent pixel where there is room.
Rect visiblePart(const Image& image, Rect r);

/// Gives transparent pixels near an edge their neighbours' colour: filtering would mix in black otherwise.
void bleed(Image& image);

/// Positions rectangles on an image of this width: tallest first, each as near to the top as possible.
/// Returns the height that the image needs.
int arrange(std::span<Rect*> rects, int width);
