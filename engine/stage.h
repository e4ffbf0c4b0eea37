// The stage: the window with its renderer, the running scene, the time, and all that scenes need. The game
// makes one, each test makes its own; nodes are made for the current one.
//
//     Stage stage({.title = "…"});
//     stage.run(std::make_unique<Scene>());
//     return stage.play();
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/action.h"
#include "engine/blueprint.h"
#include "engine/clock.h"
#include "engine/content.h"
#include "engine/figure.h"
#include "engine/node.h"
#include "engine/picture.h"
#include "engine/scheduler.h"
#include "engine/signal.h"
#include "engine/sound.h"
#include "engine/text.h"
#include "engine/textfield.h"
#include "engine/touch.h"

namespace engine {

class Renderer;

/// The root of what is shown. Full-screen things stand at the visible origin; everything else in the design
/// area.
class Scene : public Node {
public:
    Scene();
};

class Stage {
public:
    struct Options {
        std::string title;
        Size window{1140, 640};                     ///< in device pixels; on a display, the ratio
        bool hidden = false;                        ///< drawn into memory, silent: for tests and pictures
        std::vector<std::filesystem::path> content; ///< lies over the game's own
        Clock clock;                                ///< the device's own
        bool aside = false; ///< beside the game's own: it is the current one only while a Use lasts
    };
    explicit Stage(Options options);
    ~Stage();
    Stage(const Stage&) = delete;
    static Stage& current();
    /// Makes a stage the current one for a scope.
    class Use {
    public:
        explicit Use(Stage& stage);
        ~Use();
        Use(const Use&) = delete;

    private:
        Stage* before;
    };

private:
    // What others stand on is made first and goes last.
    std::unique_ptr<Renderer> renderer;

public:
    Clock clock;
    Content content;
    LayoutFiles layouts;
    Pictures pictures;
    Fonts fonts;
    Figures figures;
    Sound sound;
    Scheduler scheduler; ///< in the time of the stage; callbacks go on whatever scene runs
    Touches touches;

    // Scenes. Any callback may ask for a change: it takes effect at the end of the frame, between frames at
    // once.

    void run(std::unique_ptr<Scene> scene);     ///< ends all that there are, and begins with this one
    void replace(std::unique_ptr<Scene> scene); ///< ends the running one
    /// Covers the running one, which keeps its nodes; its actions wait.
    void push(std::unique_ptr<Scene> scene);
    void pop(); ///< ends the running one, once, and uncovers the one below
    /// The running scene; nothing before the first.
    Scene* scene() const;
    int scenes() const;    ///< running and covered
    Signal<> sceneChanged; ///< another one runs now, and has been entered

    // The screen. The design area always fits; a wider phone sees more at the sides.

    static constexpr Size design{1140, 640};
    Size visible() const;
    /// The lower left corner of what is visible, in the design area's coordinates: 0 or negative.
    Vec origin() const;
    Rect screen() const { return {origin().x, origin().y, visible().width, visible().height}; }
    /// Device pixels a unit.
    float density() const;
    void resize(Size pixels);
    Signal<> resized;

    // Time. Everything advances by whole frames.

    static constexpr double frameTime = 1.0 / 60;
    /// One frame: scheduled callbacks, touches, actions and figures, then changes of scene. Draws nothing.
    void frame(double seconds = frameTime);
    void draw();

    /// Runs until end() or until the player closes the window; answers the exit code.
    int play();
    void end(int code = 0);
    bool ended() const { return code.has_value(); }

    /// What the device does with the game. It is back, too, when the device has slept or its clock was put
    /// forward.
    Signal<> background;
    Signal<double> foreground; ///< seconds away
    void setInBackground(bool away);

    /// Who gets what is typed from now on; `place` is where he writes, so that the input method stays out of
    /// the way.
    void type(Typist* typist, Rect place = {});
    Typist* typist() const { return writer; }

    /// The present picture as a PNG file; false when it cannot be written.
    bool snapshot(const std::filesystem::path& file);

    /// Frees a node at the end of the frame. For a detached node that may have called whoever drops it.
    void drop(std::unique_ptr<Node> node);

private:
    friend class Node;

    void follow(std::unique_ptr<Scene> scene, bool all);
    void later(std::function<void()> change);
    void applyChanges();
    void enter(Scene& scene);
    void leave(Scene& scene, bool forGood);
    void comeBack();
    void input();
    void compose();
    Vec fromWindow(float x, float y) const;

    std::unique_ptr<Canvas> canvas;
    Actions actions;
    std::vector<std::unique_ptr<Scene>> stack;
    std::vector<std::function<void()>> changes;
    std::vector<std::unique_ptr<Node>> gone;
    std::optional<int> code;
    Typist* writer = nullptr;
    bool away = false, inFrame = false;
    std::int64_t lastHere = 0; ///< by the clock
};

} // namespace engine
