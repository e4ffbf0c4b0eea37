// Brings fingers to nodes.
#include "engine/touch.h"

namespace engine {

struct Touches::Inside {};

Touches::Touches(Stage&) : inside(std::make_unique<Inside>()) {}
Touches::~Touches() = default;
void Touches::finger(TouchPhase, Vec, int) {}
void Touches::frame() {}
void Touches::cancel() {}
Node* Touches::at(Vec) const { return nullptr; }

} // namespace engine
