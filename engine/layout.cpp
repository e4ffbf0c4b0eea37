// Reads layouts.
#include "engine/layout.h"

#include "engine/log.h"

namespace engine {

struct Layout::Timelines {};

std::unique_ptr<Layout> Layout::load(std::string_view name) {
    log("layout: {} cannot be read yet", name);
    return nullptr;
}
bool Layout::play(std::string_view, std::function<void()>) { return false; }
std::unique_ptr<Node> Layout::clone() const { return std::make_unique<Layout>(*this); }

} // namespace engine
