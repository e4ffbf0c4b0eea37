// Figures: bones, movements and the parts that hang on them.
#include "engine/figure.h"

namespace engine {

struct Figure::Inside {
    std::string movement;
    Look look = Look::Normal;
};
struct Figures::Inside {};

Figure::Figure(std::string_view) : inside(std::make_unique<Inside>()) {}
Figure::~Figure() = default;
bool Figure::play(std::string_view) { return false; }
bool Figure::play(int) { return false; }
void Figure::playFrom(int) {}
void Figure::stopAt(int) {}
int Figure::movements() const { return 0; }
const std::string& Figure::movement() const { return inside->movement; }
std::optional<Vec> Figure::bone(std::string_view) const { return {}; }
Node& Figure::hang(std::unique_ptr<Node> node, std::string_view, int z, int tag) {
    return add(std::move(node), z, tag);
}
void Figure::setLook(Look look) { inside->look = look; }
Look Figure::look() const { return inside->look; }
Rect Figure::area() const { return {}; }
void Figure::draw(Canvas&) {}
std::unique_ptr<Node> Figure::clone() const { return std::make_unique<Figure>(""); }
void Figure::frame(double) {}

Figures::Figures() = default;
Figures::~Figures() = default;
bool Figures::has(std::string_view) const { return false; }
void Figures::load(std::vector<std::string>, std::function<void(const std::string&)>) {}
void Figures::purge() {}
void Figures::frame() {}

} // namespace engine
