// Figures that move: people, beasts, buildings, effects. A figure stands on its position, looks to the right
// (a negative x scale turns it round) and plays movements by name or number.
//
//     auto& hero = field.add<Figure>("guanyu");
//     hero.onFrame = [&](auto& event, auto& bone) { if (event == "attact_effect") strike(hero.bone(bone)); };
//     hero.onMovement = [&](Movement what, auto&) { if (what == Movement::Complete) hero.play("stand"); };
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

/// Complete: one that plays once has ended, the figure keeps its last pose. LoopComplete: a loop begins anew.
enum class Movement { Start, Complete, LoopComplete };

class Figure : public Node {
public:
    /// By our own name, the name of a skeleton or the path of its file. One that is missing draws nothing.
    explicit Figure(std::string_view name);
    Figure(const Figure& other);
    ~Figure() override;

    /// Becomes another figure. It goes on with the movement of the same name, if it has one, and what hangs
    /// on its bones hangs on the new ones.
    void setFigure(std::string_view name);

    /// Plays a movement from its start; it flows out of the present pose. The event Start comes before this
    /// returns, all others come with the frames; a paused figure begins when it is no longer paused.
    /// False and no change when there is no movement of that name or number (from 0). Its Complete comes with
    /// the next frame all the same: nobody waits in vain for what a missing file cannot send.
    bool play(std::string_view movement);
    bool play(int number);
    /// Goes to a frame of the present movement and plays on, or stands still there.
    void playFrom(int frame);
    void stopAt(int frame);
    static constexpr double frameRate = 60; ///< in which the game counts them

    int movements() const;
    const std::string& movement() const; ///< the present one's name; "" before the first
    float pace = 1;                      ///< of its movements; `speed` is that of its actions

    // A handler may play another movement, remove the figure or hang things on it.
    std::function<void(Movement what, const std::string& movement)> onMovement;
    std::function<void(const std::string& event, const std::string& bone)> onFrame;

    /// The place of a bone in the figure's own coordinates, in its present pose; nothing when there is no
    /// such bone.
    std::optional<Vec> bone(std::string_view name) const;
    /// Hangs a node on a bone: it is moved along with the bone, but does not turn or stretch with it. Its
    /// position becomes that of the bone plus what it was before. Below z 0 it is drawn behind the figure. It
    /// is a child like any other, and stands at the feet when there is no such bone.
    Node& hang(std::unique_ptr<Node> node, std::string_view bone, int z = 1, int tag = -1);

    void setLook(Look look);
    Look look() const;
    /// Makes a look in the background, so that wearing it later costs no frame. It is at hand for as long as
    /// the answer is kept.
    [[nodiscard]] Picture prepare(Look look) const;

    /// Draws the present pose at many places, for a node that shows a crowd of them without a figure for
    /// each.
    void stamp(Canvas& canvas, std::span<const Transform> places);

    /// What the present pose covers.
    Rect area() const override;
    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Figure>(*this); }

protected:
    void frame(double seconds) override;

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

/// What figures are made of, loaded once and kept until a purge of the pictures finds them idle.
class Figures {
public:
    Figures(const Content& content, Pictures& pictures);
    ~Figures();

    bool has(std::string_view name) const;
    /// Loads figures in the background and keeps them until the next purge. Reports each from the main loop,
    /// in their order; a missing one counts as done.
    void load(std::vector<std::string> names, std::function<void(const std::string& name)> report = {});

    /// What a figure can do, for whoever reckons without showing it. In the order of their numbers.
    struct Course {
        std::string movement;
        double seconds;
        bool loops;
        std::vector<std::pair<double, std::string>> events; ///< when and what
    };
    std::vector<Course> courses(std::string_view name);

private:
    friend class Figure;
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
