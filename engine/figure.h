// Figures that move: people, beasts, effects. A figure stands on its feet, which lie on its position, looks
// to the right (a negative x scale turns it round) and plays movements by name or number.
//
//     auto& hero = field.add<Figure>("guanyu");
//     hero.onFrame = [&](const std::string& event, const std::string& bone) { if (event == "attact_effect") …
//     }; hero.onMovement = [&](Movement what, const std::string& name) { if (what == Movement::Complete)
//     hero.play("stand"); }; hero.play("attack");
#pragma once

#include <functional>
#include <memory>
#include <optional>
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
    /// By our own name, the name of a skeleton or the path of its file. One that is missing draws nothing,
    /// plays nothing and never stops the game.
    explicit Figure(std::string_view name);
    ~Figure() override;

    /// Plays a movement from its start; false and no change when the figure has none of that name or number
    /// (from 0). The event Start comes before this returns.
    bool play(std::string_view movement);
    bool play(int number);
    /// Goes to a frame of the present movement (60 a second) and plays on, or stands still there.
    void playFrom(int frame);
    void stopAt(int frame);

    int movements() const;
    const std::string& movement() const; ///< the present one's name; "" before the first
    float pace = 1;                      ///< of its movements; `speed` is that of its actions

    // A handler may play another movement, remove the figure or hang things on it.
    std::function<void(Movement what, const std::string& movement)> onMovement;
    std::function<void(const std::string& event, const std::string& bone)> onFrame;

    /// The place of a bone in the figure's own coordinates, in its present pose; nothing when there is no
    /// such bone.
    std::optional<Vec> bone(std::string_view name) const;
    /// Hangs a node on a bone: it keeps to the bone's place, but does not turn or stretch with it. Below 0 it
    /// is drawn behind the figure. Hung under the feet when there is no such bone.
    Node& hang(std::unique_ptr<Node> node, std::string_view bone, int z = 1, int tag = -1);

    void setLook(Look look);
    Look look() const;

    /// What the present pose covers.
    Rect area() const override;
    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override;

protected:
    void frame(double seconds) override;

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

/// What figures are made of, loaded once and kept while somebody uses it.
class Figures {
public:
    Figures();
    ~Figures();

    bool has(std::string_view name) const;
    /// Loads figures in the background and keeps them until the next purge. Reports each from the main loop,
    /// in their order; a missing one counts as done.
    void load(std::vector<std::string> names, std::function<void(const std::string& name)> report = {});
    void purge();
    /// Takes over what was loaded in the background. The stage calls this each frame.
    void frame();

private:
    friend class Figure;
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
