// Pictures in memory: reading, cutting, writing them, and finding them places on a page.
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

/// Any picture that SDL_image reads. Throws when it cannot.
Image load(const std::filesystem::path& file);

/// Writes a file whole or not at all, and never into an existing one: a build folder may be a copy that
/// shares its files with another.
void save(const std::filesystem::path& file, std::string_view bytes);
void save(const std::filesystem::path& file, const Image& image); ///< as QOI

Image cut(const Image& from, Rect r);
void paste(Image& onto, const Image& piece, int x, int y);

/// What can be seen within a rectangle, with a clear pixel around it as far as there is room.
Rect seen(const Image& image, Rect r);

/// Gives clear pixels near an edge their neighbours' colour: smoothing would mix in black otherwise.
void bleed(Image& image);

/// Lays rectangles on a page of that width, high ones first, each where it lies highest. Answers the height.
int arrange(std::span<Rect*> rects, int width);
