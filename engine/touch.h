// Touches: which node gets which finger, and what it is told. The mouse is a finger.
#pragma once

#include <memory>
#include <optional>

#include "engine/geometry.h"

namespace engine {

class Node;
class Stage;

/// `Ended`: released on the node that was touched. Released elsewhere, taken over by a list, or the node went
/// away: `Cancelled`.
enum class TouchPhase { Began, Moved, Ended, Cancelled };

struct Touch {
    TouchPhase phase = TouchPhase::Began;
    Vec start, previous, point; ///< in the stage's coordinates
    Node* node = nullptr;       ///< who was touched
    int finger = 0;
};

/// Brings fingers to nodes. Asks lower priorities first, then what lies in front; hidden trees and what is
/// clipped away are passed over. A node that was touched keeps the finger until it is lifted, and has one
/// finger at a time.
class Touches {
public:
    explicit Touches(Stage& stage);
    ~Touches();

    /// What a finger does, in the stage's coordinates. Nodes hear of it in the next frame; of moves at most
    /// once a frame, and only 4 units or more from the last point reported.
    void finger(TouchPhase phase, Vec point, int finger = 0);
    void frame();
    /// Takes all fingers off, as when the scene changes.
    void cancel();

    /// The node that would get a touch at a point; nothing when none does.
    Node* at(Vec point) const;
    /// Where a finger is now, for nodes that follow it in every frame; nothing when it is not down.
    std::optional<Vec> point(int finger) const;

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
