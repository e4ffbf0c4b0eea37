// The window and its graphics driver. The game's own code does not use them directly, but draws on a Canvas.
//
// All colours in textures and vertices are premultiplied with their alpha. This avoids dark edges when
// textures are filtered. It also gives correct colours when something is drawn into a texture first, and this
// texture is then drawn.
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

/// An image in main memory, starting at the upper left corner; initially white.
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
    bool shared = false; ///< whether this is an atlas page, which has white pixels in its corner
};

/// The position of an uploaded image on its texture. The area is freed with the last pointer to the
/// TextureRegion.
struct TextureRegion {
    std::shared_ptr<Texture> texture;
    int x = 0, y = 0;
};

/// `place` is in device pixels, y downwards; `texture` coordinates go from 0 to 1.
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
    void hideWindow();
    /// Device pixels per unit of the window's coordinates, which mouse events use.
    float windowScale() const;
    void resize(Size pixels);
    void refreshSize();
    void setIcon(const std::filesystem::path& file);

    /// Uploads an image: a small one to a shared atlas page, a large one to a texture of its own. Returns
    /// null if that fails.
    std::shared_ptr<const TextureRegion> upload(const Pixels& pixels);
    /// Frees atlas pages and render targets that are not in use.
    void trim();
    /// Texture memory in use, in bytes.
    std::size_t memory() const;

    void draw(const Texture& texture, std::span<const Vertex> vertices, std::span<const int> corners);
    /// Limits drawing to an area in device pixels, y downwards. nullopt removes the limit.
    void clip(std::optional<Rect> area);
    /// target() returns a texture of at least this size to draw into, or null if that fails; its content is
    /// undefined. into() directs drawing to such a texture, or to the window if it is null.
    std::shared_ptr<Texture> target(Size size);
    void into(const std::shared_ptr<Texture>& target);
    /// A texture with some white pixels, for drawing plain colours.
    const Texture& white();
    static constexpr Vec whiteSpot{2, 2}; ///< position of a white pixel on that texture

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

/// Reads an image file; nullopt if it is missing or broken. Can be called from any thread.
std::optional<Pixels> readPicture(const std::filesystem::path& file);
bool writePicture(const Pixels& pixels, const std::filesystem::path& file);

} // namespace engine
