// Touches: decides which node is touched by which finger, and sends it the events. The mouse counts as a
// finger.
#pragma once

#include <memory>
#include <optional>

#include "engine/geometry.h"

namespace engine {

class Node;
class Stage;

/// Ended: the finger was lifted on the touched node. Cancelled: it was lifted elsewhere, a list took the
/// touch over, or the node is no longer shown.
enum class TouchPhase { Began, Moved, Ended, Cancelled };

struct Touch {
    TouchPhase phase = TouchPhase::Began;
    Vec start, previous, point; ///< in the stage's coordinates
    Node* node = nullptr;       ///< the touched node
    int finger = 0;
};

/// Sends touches to nodes. A touch goes to the node with the lowest priority at that point or, if several
/// nodes have this priority, to the one in front. Hidden and clipped nodes are skipped. The node gets the
/// finger's events until the finger is lifted or another node takes the touch over. A node that
/// one finger touches ignores all other fingers.
///
/// A player who taps once too often must not hit something that he has not seen yet. So when another window
/// has appeared at the place of his last touch, further taps there do nothing until he has paused for a
/// moment, but for no longer than a second. He can still scroll. From one `quick` node to the next, all taps
/// count.
class Touches {
public:
    explicit Touches(Stage& stage);
    ~Touches();

    /// Takes a finger's event at `point`, in the stage's coordinates. Nodes get it in the next frame: at most
    /// one move per frame, and only if it is at least 4 units from the last one.
    void finger(TouchPhase phase, Vec point, int finger = 0);
    void frame(double seconds);
    /// Cancels all touches, for example when the scene changes.
    void cancel();

    /// Call this when a node gets another meaning, or when an accidental second tap would be expensive:
    /// further taps on the node do nothing until the player pauses, as if another window had appeared there.
    void requirePause(const Node& node);

    /// The node that would get a touch at a point, or null.
    Node* at(Vec point) const;
    /// Whether a touch at a point would do nothing now, because the player has to pause first.
    bool ignores(Vec point) const;
    /// Where a finger is now, for nodes that follow it in every frame; nullopt if it is not down or its touch
    /// was cancelled.
    std::optional<Vec> point(int finger) const;

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
