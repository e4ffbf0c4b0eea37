// Reads, crops and writes images, and arranges several on a larger one.
#include "tools/pack/image.h"

#include <SDL_image.h>

#include <algorithm>
#include <climits>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>

#define QOI_IMPLEMENTATION
#define QOI_NO_STDIO
#include <qoi.h>

namespace fs = std::filesystem;

Image load(const fs::path& file) {
    SDL_Surface* read = IMG_Load(file.c_str());
    SDL_Surface* rgba = read ? SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
    SDL_FreeSurface(read);
    if (!rgba) throw std::runtime_error("cannot read " + file.string() + ": " + SDL_GetError());
    Image image(rgba->w, rgba->h);
    for (int y = 0; y < image.h; ++y)
        std::memcpy(&image.at(0, y), static_cast<uint8_t*>(rgba->pixels) + size_t(y) * rgba->pitch,
                    size_t(image.w) * 4);
    SDL_FreeSurface(rgba);
    return image;
}

void save(const fs::path& file, std::string_view bytes) {
    fs::create_directories(file.parent_path());
    fs::path fresh = file;
    fresh += ".new";
    std::ofstream out(fresh, std::ios::binary);
    out.write(bytes.data(), std::streamsize(bytes.size()));
    out.close();
    if (!out) throw std::runtime_error("cannot write " + file.string());
    fs::rename(fresh, file);
}

void save(const fs::path& file, const Image& image) {
    qoi_desc about{unsigned(image.w), unsigned(image.h), 4, QOI_SRGB};
    int size = 0;
    std::unique_ptr<void, void (*)(void*)> bytes(qoi_encode(image.pixels.data(), &about, &size), std::free);
    save(file, std::string_view(static_cast<char*>(bytes.get()), size_t(size)));
}

Image crop(const Image& from, Rect r) {
    Image out(r.w, r.h);
    for (int y = 0; y < r.h; ++y) std::copy_n(&from.at(r.x, r.y + y), r.w, &out.at(0, y));
    return out;
}

void paste(Image& onto, const Image& piece, int x, int y) {
    for (int row = 0; row < piece.h; ++row) std::copy_n(&piece.at(0, row), piece.w, &onto.at(x, y + row));
}

Rect visiblePart(const Image& image, Rect r) {
    int left = r.x + r.w, right = r.x - 1, top = r.y + r.h, bottom = r.y - 1;
    for (int y = r.y; y < r.y + r.h; ++y)
        for (int x = r.x; x < r.x + r.w; ++x)
            if (image.at(x, y).a > 1) {
                left = std::min(left, x), right = std::max(right, x);
                top = std::min(top, y), bottom = std::max(bottom, y);
            }
    if (right < left) return {r.x, r.y, 1, 1};
    left = std::max(left - 1, r.x), top = std::max(top - 1, r.y);
    right = std::min(right + 1, r.x + r.w - 1), bottom = std::min(bottom + 1, r.y + r.h - 1);
    return {left, top, right - left + 1, bottom - top + 1};
}

void bleed(Image& image) {
    for (int round = 0; round < 2; ++round) {
        std::vector<std::pair<size_t, Pixel>> found;
        for (int y = 0; y < image.h; ++y)
            for (int x = 0; x < image.w; ++x) {
                if (image.at(x, y) != Pixel{}) continue;
                int r = 0, g = 0, b = 0, n = 0;
                for (int v = std::max(y - 1, 0); v <= std::min(y + 1, image.h - 1); ++v)
                    for (int u = std::max(x - 1, 0); u <= std::min(x + 1, image.w - 1); ++u)
                        if (const Pixel& p = image.at(u, v); p != Pixel{}) r += p.r, g += p.g, b += p.b, ++n;
                if (n)
                    found.push_back(
                        {size_t(y) * image.w + x, {uint8_t(r / n), uint8_t(g / n), uint8_t(b / n), 0}});
            }
        for (auto& [place, colour] : found) image.pixels[place] = colour;
    }
}

int arrange(std::span<Rect*> rects, int width) {
    std::vector<Rect*> order(rects.begin(), rects.end());
    std::stable_sort(order.begin(), order.end(), [](Rect* a, Rect* b) { return a->h > b->h; });
    std::vector<int> sky(size_t(width), 0);
    int height = 0;
    for (Rect* r : order) {
        int best = INT_MAX;
        for (int x = 0; x + r->w <= width; ++x) {
            int y = *std::max_element(sky.begin() + x, sky.begin() + x + r->w);
            if (y < best) best = y, r->x = x;
        }
        r->y = best;
        std::fill_n(sky.begin() + r->x, r->w, best + r->h);
        height = std::max(height, best + r->h);
    }
    return height;
}
