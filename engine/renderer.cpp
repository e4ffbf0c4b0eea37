// The window and its graphics driver.
#include "engine/renderer.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <cstddef>
#include <stdexcept>

#include "engine/atlas.h"
#include "engine/log.h"

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/asan_interface.h>
#include <sanitizer/lsan_interface.h>

/// The leak check sometimes misreads the graphics driver's thread-local storage and crashes. This turns off
/// that part of the check.
const char* __asan_default_options() { return "intercept_tls_get_addr=0:print_suppressions=0"; }
/// The check also reports Fontconfig's settings as leaked, because they are linked by offsets, not pointers.
const char* __lsan_default_suppressions() { return "leak:libfontconfig"; }
#endif

namespace engine {

static_assert(sizeof(Vertex) == sizeof(SDL_Vertex) &&
              offsetof(Vertex, colour) == offsetof(SDL_Vertex, color) &&
              offsetof(Vertex, texture) == offsetof(SDL_Vertex, tex_coord));

namespace {

constexpr int pageSide = 2048;
constexpr int mostShared = 512 * 512; ///< pixels; larger images get a texture of their own

SDL_BlendMode premultiplied() {
    return SDL_ComposeCustomBlendMode(
        SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
        SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

} // namespace

/// The window and its SDL renderer, which must outlive all textures. A hidden window is created only when
/// something is drawn, so that tests that draw nothing need no graphics.
struct Renderer::Device {
    std::string title;
    Size size;
    bool hidden;
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    std::size_t bytes = 0;

    ~Device() { close(); }

    SDL_Renderer* get() {
        if (renderer) return renderer;
        // Hints for the input method must be set before the window is created. With extended text, SDL passes
        // on long unfinished input in full; our text fields draw it themselves.
        SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
        SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1"); // otherwise SDL does not batch if a driver is chosen
        if (hidden) {
            SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
            // Otherwise SDL turns signals such as Ctrl+C into events, which tests and tools do not read.
            SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
            // OpenGL, because SDL's software renderer does not filter textures when it scales them.
            SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
        }
        if (!open()) {
            // Some remote desktops and virtual machines lack GLX, the usual way to OpenGL, but have EGL.
            close();
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
            SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
            if (!open())
                throw std::runtime_error(std::string("no graphics, OpenGL is required: ") + SDL_GetError());
        }
        SDL_StopTextInput();
        return renderer;
    }

private:
    /// Opens the window. Returns false if there is no suitable renderer: SDL's software renderer supports
    /// neither our blend mode nor all shapes.
    bool open() {
        int failed = 0;
        {
            Hush hush;
            failed = SDL_InitSubSystem(SDL_INIT_VIDEO);
        }
        if (failed) throw std::runtime_error(std::string("no display: ") + SDL_GetError());
        // Without a display, SDL falls back to a driver that shows nothing.
        std::string_view driver = SDL_GetCurrentVideoDriver();
        if (!hidden && !SDL_GetHint(SDL_HINT_VIDEODRIVER) && (driver == "offscreen" || driver == "dummy"))
            throw std::runtime_error("no display");
        if (driver == "offscreen")
            SDL_GL_LoadLibrary(nullptr); // never unloaded, see close()
        else if (SDL_Rect room; !hidden && SDL_GetDisplayUsableBounds(0, &room) == 0)
            size = size * (.85f * std::min(float(room.w) / size.width, float(room.h) / size.height));
        Uint32 flags = hidden ? SDL_WINDOW_HIDDEN : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
        window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                  int(size.width), int(size.height), flags);
        if (window)
            renderer = SDL_CreateRenderer(window, -1,
                                          SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE |
                                              (hidden ? 0 : SDL_RENDERER_PRESENTVSYNC));
        // Where SDL 2 is only a layer on top of SDL 3, it creates a software renderer if there is no other.
        SDL_RendererInfo info{};
        return renderer && SDL_GetRendererInfo(renderer, &info) == 0 && info.flags & SDL_RENDERER_ACCELERATED;
    }

    /// Leaves SDL itself running: some drivers leak memory when they are unloaded.
    void close() {
        if (renderer) SDL_DestroyRenderer(renderer);
        if (window) SDL_DestroyWindow(window);
        renderer = nullptr, window = nullptr;
    }
};

/// An atlas page: a shared texture with white pixels in its corner, and a record of the areas that are taken.
struct Renderer::Page {
    Texture texture;
    Atlas atlas{pageSide, pageSide};
};

Renderer::Renderer(const std::string& title, Size pixels, bool hidden)
    : device(std::make_shared<Device>(Device{title, pixels, hidden})), extent(pixels) {
    if (hidden) return;
    device->get();
    refreshSize();
}

Renderer::~Renderer() = default;

bool Renderer::hidden() const { return device->hidden; }
bool Renderer::minimised() const {
    return device->window && (SDL_GetWindowFlags(device->window) & SDL_WINDOW_MINIMIZED);
}
void Renderer::hideWindow() {
    if (device->window) SDL_HideWindow(device->window);
}

float Renderer::windowScale() const {
    int width = 0;
    if (device->window) SDL_GetWindowSize(device->window, &width, nullptr);
    return width > 0 ? extent.width / float(width) : 1;
}

void Renderer::resize(Size pixels) {
    device->size = extent = pixels;
    if (!device->window) return;
    SDL_SetWindowSize(device->window, int(pixels.width), int(pixels.height));
    refreshSize();
}

void Renderer::refreshSize() {
    int width = 0, height = 0;
    if (SDL_GetRendererOutputSize(device->get(), &width, &height) == 0 && width > 0 && height > 0)
        extent = {float(width), float(height)};
}

void Renderer::setIcon(const std::filesystem::path& file) {
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> icon(IMG_Load(file.c_str()), SDL_FreeSurface);
    if (icon && device->window) SDL_SetWindowIcon(device->window, icon.get());
}

std::shared_ptr<SDL_Texture> Renderer::texture(int access, int width, int height) {
    SDL_Texture* raw = SDL_CreateTexture(device->get(), SDL_PIXELFORMAT_RGBA32, access, width, height);
    if (!raw) {
        log("renderer: cannot create a {} x {} texture: {}", width, height, SDL_GetError());
        return nullptr;
    }
    SDL_SetTextureBlendMode(raw, premultiplied());
    std::size_t bytes = std::size_t(width) * std::size_t(height) * 4;
    device->bytes += bytes;
    return {raw, [device = device, bytes](SDL_Texture* texture) {
                device->bytes -= bytes;
                SDL_DestroyTexture(texture);
            }};
}

std::shared_ptr<Renderer::Page> Renderer::newPage() {
    auto page = std::make_shared<Page>();
    page->texture = {texture(SDL_TEXTUREACCESS_STATIC, pageSide, pageSide), pageSide, pageSide, true};
    if (!page->texture.raw) return nullptr;
    // Reserves a white corner, for drawing plain colours (`whiteSpot`). The rest of the page need not be
    // cleared, because every uploaded image brings its own transparent border.
    page->atlas.take(4, 4);
    SDL_Rect corner{0, 0, 4, 4};
    SDL_UpdateTexture(page->texture.raw.get(), &corner, Pixels(4, 4).colours.data(), 4 * 4);
    pages.push_back(page);
    return page;
}

std::shared_ptr<const TextureRegion> Renderer::upload(const Pixels& pixels) {
    int width = pixels.width, height = pixels.height;
    if (width <= 0 || height <= 0) return nullptr;
    if (width * height > mostShared || width > pageSide - 2 || height > pageSide - 2) {
        auto own = std::make_shared<Texture>(
            Texture{texture(SDL_TEXTUREACCESS_STATIC, width, height), width, height});
        if (!own->raw) return nullptr;
        SDL_UpdateTexture(own->raw.get(), nullptr, pixels.colours.data(), width * 4);
        return std::make_shared<TextureRegion>(TextureRegion{own});
    }
    // The transparent border keeps texture filtering from mixing in the neighbours, and smooths the edges of
    // rotated pictures.
    Pixels framed(width + 2, height + 2);
    std::fill(framed.colours.begin(), framed.colours.end(), Colour{0, 0, 0, 0});
    for (int y = 0; y < height; ++y) std::copy_n(&pixels.at(0, y), width, &framed.at(1, y + 1));
    std::shared_ptr<Page> home;
    std::pair<int, int> place;
    auto settle = [&](std::shared_ptr<Page> page) {
        auto found = page ? page->atlas.take(framed.width, framed.height) : std::nullopt;
        if (!found) return false;
        place = *found;
        home = std::move(page);
        return true;
    };
    if (std::none_of(pages.begin(), pages.end(), settle) && !settle(newPage())) return nullptr;
    auto [x, y] = place;
    SDL_Rect area{x, y, framed.width, framed.height};
    SDL_UpdateTexture(home->texture.raw.get(), &area, framed.colours.data(), framed.width * 4);
    std::shared_ptr<Texture> shared(home, &home->texture);
    return {new TextureRegion{shared, x + 1, y + 1},
            [home, x = x, y = y, wide = framed.width](const TextureRegion* region) {
                home->atlas.release(x, y, wide);
                delete region;
            }};
}

void Renderer::trim() {
    std::erase_if(pages, [](auto& page) { return page.use_count() == 1; });
    std::erase_if(targets, [](auto& one) { return one.use_count() == 1; });
}

std::size_t Renderer::memory() const { return device->bytes; }

void Renderer::draw(const Texture& texture, std::span<const Vertex> vertices, std::span<const int> corners) {
    SDL_RenderGeometry(device->get(), texture.raw.get(), reinterpret_cast<const SDL_Vertex*>(vertices.data()),
                       int(vertices.size()), corners.data(), int(corners.size()));
}

void Renderer::clip(std::optional<Rect> area) {
    if (!area) {
        SDL_RenderSetClipRect(device->get(), nullptr);
        return;
    }
    int left = int(std::lround(area->x)), top = int(std::lround(area->y));
    SDL_Rect rect{left, top, int(std::lround(area->right())) - left, int(std::lround(area->top())) - top};
    SDL_RenderSetClipRect(device->get(), &rect);
}

std::shared_ptr<Texture> Renderer::target(Size size) {
    // Reuses a free target, or replaces it with a larger one if it is too small. Creating a texture is slow,
    // and fading figures come in all sizes, so sizes are rounded up to multiples of 128 pixels: a target then
    // seldom has to be replaced.
    int width = (int(size.width) + 127) / 128 * 128, height = (int(size.height) + 127) / 128 * 128;
    auto free = std::ranges::find_if(targets, [](auto& one) { return one.use_count() == 1; });
    if (free != targets.end()) {
        if ((*free)->width >= width && (*free)->height >= height) return *free;
        width = std::max(width, (*free)->width), height = std::max(height, (*free)->height);
        targets.erase(free);
    }
    auto made =
        std::make_shared<Texture>(Texture{texture(SDL_TEXTUREACCESS_TARGET, width, height), width, height});
    if (!made->raw) return nullptr;
    targets.push_back(made);
    return made;
}

void Renderer::into(const std::shared_ptr<Texture>& target) {
    SDL_SetRenderTarget(device->get(), target ? target->raw.get() : nullptr);
}

const Texture& Renderer::white() {
    if (pages.empty()) newPage();
    return pages.front()->texture;
}

void Renderer::clear(Colour colour) {
    SDL_SetRenderDrawColor(device->get(), colour.red, colour.green, colour.blue, colour.alpha);
    SDL_RenderClear(device->get());
}

void Renderer::present() { SDL_RenderPresent(device->get()); }

Pixels Renderer::read() {
    Pixels pixels(int(extent.width), int(extent.height));
    SDL_RenderReadPixels(
        device->get(), nullptr, SDL_PIXELFORMAT_RGBA32, pixels.colours.data(), pixels.width * 4);
    for (auto& colour : pixels.colours) colour.alpha = 255;
    return pixels;
}

std::optional<Pixels> readPicture(const std::filesystem::path& file) {
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> loaded(IMG_Load(file.c_str()), SDL_FreeSurface);
    if (!loaded) return {};
    if (loaded->format->format != SDL_PIXELFORMAT_RGBA32)
        loaded.reset(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!loaded) return {};
    Pixels pixels(loaded->w, loaded->h);
    for (int y = 0; y < loaded->h; ++y) {
        auto row = reinterpret_cast<const Colour*>(
            static_cast<const std::byte*>(loaded->pixels) + y * loaded->pitch);
        auto to = &pixels.at(0, y);
        for (int x = 0; x < loaded->w; ++x) {
            // Same result as a rounded division by 255, but the compiler can vectorise it.
            auto times = [alpha = row[x].alpha](int part) {
                int product = part * alpha + 128;
                return std::uint8_t((product + (product >> 8)) >> 8);
            };
            to[x] = {times(row[x].red), times(row[x].green), times(row[x].blue), row[x].alpha};
        }
    }
    return pixels;
}

bool writePicture(const Pixels& pixels, const std::filesystem::path& file) {
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Colour*>(pixels.colours.data()), pixels.width,
                                           pixels.height, 32, pixels.width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    return surface && IMG_SavePNG(surface.get(), file.c_str()) == 0;
}

} // namespace engine
