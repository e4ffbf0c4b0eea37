// A scene on which screens open over each other: the main city, the legion's town. The screen that is open
// waits under the next one, and comes back when that ends, however it ends: a screen closes itself with
// remove().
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

    Life life; ///< for what is asked of the server before a screen opens

protected:
    /// Another screen is open now; nullptr: none is.
    virtual void inFront(Screen*) {}
    /// Whether a screen fills what is visible, so that nothing behind it needs to be drawn.
    static bool fills(const engine::Node& screen);
    void happened(engine::SceneEvent event) override;

private:
    void ended(const Screen* screen);

    Screen* top = nullptr;
    std::vector<std::unique_ptr<engine::Node>> waiting; ///< the first one opened first
};

/// Shows a screen over the one that is open; nullptr when it cannot be made: then nothing has changed. Where
/// no screens stack, it lies over what is there.
Screen* PushUILayer(std::unique_ptr<Screen> screen, int tag);
template <std::derived_from<Screen> T, class... Arguments>
T* PushUILayer(int tag, Arguments&&... arguments) {
    return static_cast<T*>(PushUILayer(std::make_unique<T>(std::forward<Arguments>(arguments)...), tag));
}
