// A scene on which screens open over each other: the main city, the legion's town. The screen that is open
// waits under the next one with all that lies over it, and comes back when that ends, however it ends. A
// screen closes itself with remove(), also while it waits.
//
//     PushUILayer<ShopLayer>(layerMall_Tag, 2);
#pragma once

#include <memory>
#include <vector>

#include "game/Common/screen.h"

class StackScene : public engine::Scene {
public:
    /// An older screen of the same kind ends, wherever it waits: one is never open twice.
    Screen& push(std::unique_ptr<Screen> screen, int tag);
    Screen& layOver(std::unique_ptr<Screen> screen, int tag);

    /// The screen that was pushed last, or nullptr.
    Screen* top() const;
    /// Ends all screens, open and waiting.
    void closeScreens();

protected:
    /// Another screen is open now; nullptr: none is.
    virtual void inFront(Screen*) {}
    /// Whether a screen fills what is visible, so that nothing behind it needs to be drawn.
    static bool fills(const engine::Node& screen);
    void happened(engine::SceneEvent event) override;

private:
    struct Entry {
        engine::Handle<Screen> screen;
        bool pushed; ///< it covers those before it
    };
    void enter(Screen& screen, bool pushed);
    void uncover();

    std::vector<Entry> screens; ///< the first one opened first
    engine::Node waiting;       ///< holds the covered ones, off the stage
};

/// Shows a screen in place of the one that is open; nullptr when it cannot be made: then nothing has changed.
/// Where no screens stack, it lies over what is there.
Screen* PushUILayer(std::unique_ptr<Screen> screen, int tag);
template <std::derived_from<Screen> T, class... Arguments>
T* PushUILayer(int tag, Arguments&&... arguments) {
    return static_cast<T*>(PushUILayer(std::make_unique<T>(std::forward<Arguments>(arguments)...), tag));
}

/// Shows a screen over those that are open, whatever their tags are. They stay where they are.
Screen* layOver(std::unique_ptr<Screen> screen, int tag);

/// A life that ends with the running scene: for what is asked or shown in the name of no screen.
Life& sceneLife();
