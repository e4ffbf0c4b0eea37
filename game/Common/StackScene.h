// A scene with a stack of screens: the main city, the legion's town. A new screen covers the open one,
// together with the screens that showInFront() has shown in front of it. They come back when the new one
// closes, for whatever reason. A screen closes itself with remove(), even while it is covered.
//
//     PushUILayer<ShopLayer>(layerMall_Tag, 2);
#pragma once

#include <memory>
#include <vector>

#include "game/Common/screen.h"

class StackScene : public engine::Scene {
public:
    /// Closes an older screen of the same class, even a covered one: a screen is never open twice.
    Screen& push(std::unique_ptr<Screen> screen, int tag);
    Screen& showInFront(std::unique_ptr<Screen> screen, int tag);

    /// The screen that was pushed last, or nullptr.
    Screen* top() const;
    /// Closes all screens, covered ones too.
    void closeScreens();

protected:
    /// Called with the screen that is open now, or nullptr if there is none.
    virtual void frontChanged(Screen*) {}
    /// Whether a screen covers the whole window, so that nothing behind it needs to be drawn.
    static bool fills(const engine::Node& screen);
    void onSceneEvent(engine::SceneEvent event) override;

private:
    struct Entry {
        engine::Handle<Screen> screen;
        bool pushed; ///< whether this screen covers the ones opened before it
    };
    void enter(Screen& screen, bool pushed);
    void uncover();

    std::vector<Entry> screens; ///< in the order in which they were opened
    engine::Node waiting;       ///< parent of the covered screens; not part of the scene
};

/// Opens a screen, which covers the one that was open. Returns nullptr and changes nothing if the screen
/// could not be built. Scenes without a screen stack just show the new screen in front.
Screen* PushUILayer(std::unique_ptr<Screen> screen, int tag);
template <std::derived_from<Screen> T, class... Arguments>
T* PushUILayer(int tag, Arguments&&... arguments) {
    return static_cast<T*>(PushUILayer(std::make_unique<T>(std::forward<Arguments>(arguments)...), tag));
}

/// Shows a screen in front of the open ones, whatever their tags are. They stay open. Returns nullptr if the
/// screen could not be built.
Screen* showInFront(std::unique_ptr<Screen> screen, int tag);

/// A Life that ends with the running scene, for requests and popups that belong to no screen.
Life& sceneLife();
