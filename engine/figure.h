// Animated figures: people, animals, buildings, effects. A figure has its feet at its position, faces right
// (a negative x scale mirrors it) and plays movements by name or number.
//
//     auto& hero = field.add<Figure>("guanyu");
//     hero.onEvent = [&](auto& event, auto& bone) { if (event == "attact_effect") strike(hero.bone(bone)); };
//     hero.onMovement = [&](auto what, auto&) { if (what == MovementEvent::Complete) hero.play("stand"); };
//     hero.play("attack");
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/node.h"
#include "engine/picture.h"

namespace engine {

/// Complete: a movement that plays once has ended; the figure keeps its last pose. LoopComplete: a looping
/// movement begins again.
enum class MovementEvent { Start, Complete, LoopComplete };

class Figure : public Node {
public:
    /// Takes the name of a figure ("figure/turban") or of a skeleton ("zhiyin01"), or a path that the index
    /// maps to one. A missing figure draws nothing.
    explicit Figure(std::string_view name);
    Figure(const Figure& other);
    ~Figure() override;

    /// Switches to another figure. Continues the current movement if the new figure has one with the same
    /// name. Nodes that are attached to bones follow the new figure's bones.
    void setFigure(std::string_view name);
    const std::string& figure() const; ///< the name that the figure was created with or switched to

    /// Plays a movement from its start, blending in from the current pose. Calls onMovement with Start before
    /// it returns; all other callbacks come in later frames. If the figure is paused, the movement begins
    /// when the figure continues. If there is no movement with this name or number (from 0), returns false
    /// and keeps the current movement. The next frame still calls onMovement with Complete, so that code
    /// which waits for the end does not wait forever.
    bool play(std::string_view movement);
    bool play(int number);
    /// playFrom() jumps to a frame of the current movement and plays on from there. stopAt() jumps to a frame
    /// and stops there.
    void playFrom(int frame);
    void stopAt(int frame);
    static constexpr double frameRate = 60; ///< frames per second, as counted by playFrom() and stopAt()

    int movementCount() const;
    const std::string& movement() const; ///< name of the current movement; "" if there is none
    float pace = 1;                      ///< speed factor of movements; Node::speed is the factor for actions

    // Callbacks may play another movement, remove the figure or attach nodes to it.
    std::function<void(MovementEvent what, const std::string& movement)> onMovement;
    std::function<void(const std::string& event, const std::string& bone)> onEvent;

    /// The position of a bone in the current pose, in the figure's coordinates; nullopt if there is no such
    /// bone.
    std::optional<Vec> bone(std::string_view name) const;
    /// Attaches a node to a bone, as a normal child. The node follows the bone's position, but not its
    /// rotation and scale; the node's own position becomes an offset from the bone. If there is no such bone,
    /// the node's position is an offset from the figure's feet. Nodes with z below 0 are drawn behind the
    /// figure.
    Node& attach(std::unique_ptr<Node> node, std::string_view bone, int z = 1, int tag = -1);

    void setLook(Look look);
    Look look() const;
    /// Loads the figure's picture in another look in the background, so that a later setLook() does not delay
    /// a frame. That look stays loaded as long as the returned picture is kept.
    [[nodiscard]] Picture prepare(Look look) const;

    /// Draws the current pose once for each transform, so that a node can show a crowd without a figure for
    /// each person.
    void stamp(Canvas& canvas, std::span<const Transform> places);

    /// The bounding box of the current pose.
    Rect area() const override;
    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Figure>(*this); }

protected:
    void frame(double seconds) override;

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

/// Caches the data of figures. When the pictures are purged, data that no figure uses is dropped, except for
/// rigs.
class Figures {
public:
    Figures(const Content& content, Pictures& pictures);
    ~Figures();

    bool has(std::string_view name) const;
    /// Loads figures in the background and keeps them until the next purge. Calls `report` for each figure in
    /// order, from the main loop. Missing figures are reported too.
    void load(std::vector<std::string> names, std::function<void(const std::string& name)> report = {});

    /// The length and events of a movement.
    struct MovementInfo {
        std::string movement;
        double seconds;
        bool loops;
        std::vector<std::pair<double, std::string>> events; ///< time in seconds, and name
    };
    /// The movements of a figure, in the order of their numbers.
    std::vector<MovementInfo> movements(std::string_view name);

private:
    friend class Figure;
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
