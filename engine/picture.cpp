// Pictures: from the index to textures, and back when nobody needs them.
#include "engine/picture.h"

#include "engine/content.h"

namespace engine {

struct Picture::Image {
    Size size;
};
struct Pictures::Inside {};

Size Picture::size() const { return image ? image->size : Size{}; }
Vec Picture::pivot() const { return {}; }
Insets Picture::slice() const { return {}; }
Picture Picture::in(Look) const { return *this; }
Picture Picture::masked(const Picture&, float) const { return *this; }

Pictures::Pictures(const Content&, Renderer&) {}
Pictures::~Pictures() = default;
Picture Pictures::find(std::string_view) {
    return Picture(std::make_shared<Picture::Image>(Picture::Image{{64, 64}}));
}
bool Pictures::has(std::string_view) const { return false; }
Picture Pictures::sheet(std::string_view, float) { return {}; }
void Pictures::load(std::vector<std::string>, std::function<void(const std::string&)>) {}
void Pictures::purge() {}
void Pictures::frame() {}
std::size_t Pictures::memory() const { return 0; }

} // namespace engine
