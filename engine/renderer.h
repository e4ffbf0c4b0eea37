// The window and the graphics driver behind it. Only this layer's own sources include it.
//
// All colours in textures and vertices are multiplied with their alpha, so that smoothing leaves no dark
// edges and what was drawn into a texture can be drawn again.
#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/geometry.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace engine {

/// A picture in plain memory, from its upper left corner; white at first.
struct Pixels {
    int width = 0, height = 0;
    std::vector<Colour> colours;

    Pixels() = default;
    Pixels(int width, int height)
        : width(width), height(height), colours(std::size_t(width) * std::size_t(height)) {}
    Colour& at(int x, int y) { return colours[std::size_t(y) * std::size_t(width) + std::size_t(x)]; }
    const Colour& at(int x, int y) const { return const_cast<Pixels*>(this)->at(x, y); }
};

struct Texture {
    std::shared_ptr<SDL_Texture> raw;
    int width = 0, height = 0;
    bool shared = false; ///< a page for small things, with a white spot in its corner
};

/// A place on a texture; free again with its last holder.
struct Spot {
    std::shared_ptr<Texture> texture;
    int x = 0, y = 0;
};

/// In device pixels, y downwards; texture coordinates from 0 to 1.
struct Vertex {
    Vec place;
    Colour colour;
    Vec texture;
};

class Renderer {
public:
    Renderer(const std::string& title, Size pixels, bool hidden);
    ~Renderer();
    Renderer(const Renderer&) = delete;

    Size pixels() const { return extent; }
    bool hidden() const;
    bool minimised() const;
    /// From the window's coordinates, in which the mouse moves, to device pixels.
    float windowScale() const;
    void resize(Size pixels);
    void refreshSize();

    /// Brings pixels to the device: small ones beside others on a shared page, large ones on a texture of
    /// their own.
    std::shared_ptr<const Spot> keep(const Pixels& pixels);
    /// Gives back pages on which nothing lies any more.
    void trim();
    /// Bytes of textures.
    std::size_t memory() const;

    void draw(const Texture& texture, std::span<const Vertex> vertices, std::span<const int> corners);
    /// In device pixels, y downwards; nothing: everywhere.
    void clip(std::optional<Rect> area);
    /// What follows is drawn into a clear texture of at least this size, or with nothing into the window.
    std::shared_ptr<Texture> target(Size size);
    void into(const std::shared_ptr<Texture>& target);
    /// A texture of which some pixels are white, for plain colours.
    const Texture& white();
    static constexpr Vec whiteSpot{2, 2}; ///< in pixels

    void clear(Colour colour);
    void present();
    Pixels read();

private:
    struct Device;
    struct Page;
    std::shared_ptr<Page> newPage();
    std::shared_ptr<SDL_Texture> texture(int access, int width, int height);

    std::shared_ptr<Device> device;
    std::vector<std::shared_ptr<Page>> pages;
    std::vector<std::shared_ptr<Texture>> targets;
    Size extent;
};

/// Reads a picture file; nothing when it is missing or broken. Any thread may do this.
std::optional<Pixels> readPicture(const std::filesystem::path& file);
bool writePicture(const Pixels& pixels, const std::filesystem::path& file);

} // namespace engine
