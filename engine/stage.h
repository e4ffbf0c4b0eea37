// The stage: the window with its renderer, the running scene, the time, and all that scenes need. The game
// has one stage; tests create their own, and so do the battles of the built-in server. Nodes use the current
// one.
//
//     Stage stage({.title = "…"});
//     stage.replaceAll(std::make_unique<Scene>());
//     return stage.play();
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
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

/// The root node of everything on the screen. Full-screen content is placed at Stage::visibleOrigin(),
/// everything else inside the design area.
class Scene : public Node {
public:
    Scene();
};

class Stage {
public:
    struct Options {
        std::string title;
        Size window{1140, 640}; ///< in device pixels; a visible window uses only the aspect ratio
        bool hidden = false;    ///< has no visible window and no sound: draws into memory
        std::vector<std::filesystem::path> content; ///< folders whose files replace the game's own
        Clock clock;                                ///< by default the device's clock
        /// If true, the stage is current only while a `Use` object for it exists. Otherwise it becomes
        /// current when it is created.
        bool secondary = false;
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
    // Members depend on those above them, which are created first and destroyed last.
    std::unique_ptr<Renderer> renderer;

public:
    Clock clock;
    Content content;
    LayoutFiles layouts;
    Pictures pictures;
    Fonts fonts;
    Figures figures;
    Sound sound;
    Scheduler scheduler; ///< its callbacks are not cancelled when the scene changes
    Touches touches;

    // Scenes. A change that a callback requests takes effect at the end of the frame; between frames it
    // happens at once.

    void replaceAll(std::unique_ptr<Scene> scene); ///< ends all scenes and starts this one
    void replace(std::unique_ptr<Scene> scene);    ///< ends the running scene and starts this one
    /// Covers the running scene with this one. The covered scene keeps its nodes, and its actions pause.
    void push(std::unique_ptr<Scene> scene);
    void pop(); ///< ends the running scene and resumes the one below
    /// The running scene; null before the first.
    Scene* scene() const;
    int scenes() const;    ///< number of scenes, including the covered ones
    Signal<> sceneChanged; ///< published when another scene is running and has received its Enter events

    // The screen. The design area is always visible as a whole; a wider phone shows more at the sides.

    static constexpr Size design{1140, 640};
    Size visibleSize() const;
    /// The lower left corner of the visible area, in the design area's coordinates: 0 or negative.
    Vec visibleOrigin() const;
    Rect visibleArea() const {
        return {visibleOrigin().x, visibleOrigin().y, visibleSize().width, visibleSize().height};
    }
    /// Device pixels per unit.
    float density() const;
    void resize(Size pixels);
    Signal<> resized;
    /// Sets the window's icon to a picture file of the content.
    void setIcon(std::string_view file);

    // Time. Everything advances by whole frames.

    static constexpr double frameTime = 1.0 / 60;
    /// Runs a frame: touches, scheduled callbacks, actions and figures, then scene changes. Draws nothing.
    void frame(double seconds = frameTime);
    void draw();

    /// Runs until end() is called or the player closes the window; returns the exit code.
    int play();
    void end(int code = 0);
    bool ended() const { return code.has_value(); }

    /// Published when the game goes to the background and when it returns. `foreground` is also published
    /// after the device has slept or its clock was set forward.
    Signal<> background;
    Signal<double> foreground; ///< passes how many seconds the game was away
    void setInBackground(bool away);

    /// From now on, what the player types goes to `typist`; null ends typing. The input method's window is
    /// placed so that it does not cover `place`, the area where the text appears.
    void setTypist(Typist* typist, Rect place = {});
    Typist* typist() const { return writer; }

    /// Saves what is on the screen as a PNG file. Returns false if that fails.
    bool snapshot(const std::filesystem::path& file);

    /// Frees a detached node at the end of the frame, because one of its callbacks may still be running.
    void drop(std::unique_ptr<Node> node);

private:
    friend class Node;

    void startScene(std::unique_ptr<Scene> scene, bool endAll);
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
    std::int64_t lastHere = 0; ///< the clock's time when the game was last in the foreground
};

} // namespace engine
