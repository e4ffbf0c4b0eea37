// A window that a screen opens over itself. It pops in, lies above all screens and below the waiting overlay
// and the tips, waits with its opener when another screen covers that, and ends with it.
//
//     class BuyLayer : public Popup {
//     public:
//         BuyLayer(Life& opener, ItemId item) : Popup(opener, "BuyLayer", "Image_1", "Button_close") { … }
//     };
//     showPopup<BuyLayer>(life, layerPropUse_Tag, item);
#pragma once

#include <functional>

#include "game/Common/StackScene.h"

class Popup : public Screen {
protected:
    /// The window that pops in, and the button that closes it; either may be left out.
    Popup(Life& opener, std::string_view layout, std::string_view window = {},
          std::string_view closeButton = {});

    /// For one that closes when what it asks for has succeeded: it closes, too, when the answer was lost with
    /// the line. It may have succeeded then, and the player is not to pay for it twice.
    std::function<void(int code)> orWhenLost();

    /// It outlives the popup, so callbacks of the opener's are safe here. A popup that closes when it sends
    /// asks in this name.
    Life& opener;
};

/// Removes a node when a life ends.
void endWith(Life& life, engine::Node& node);

/// The screen or popup of a kind on the running scene, or nullptr.
template <std::derived_from<Screen> T>
T* openPopup() {
    if (engine::Scene* scene = engine::Stage::current().scene())
        for (auto& child : scene->children())
            if (auto* popup = dynamic_cast<T*>(child.get())) return popup;
    return nullptr;
}

/// Shows a popup in place of an open one of its kind; nullptr when it cannot be made. Those of which several
/// may be open are given to layOver().
template <std::derived_from<Popup> T, class... Arguments>
T* showPopup(Life& opener, int tag, Arguments&&... arguments) {
    auto popup = std::make_unique<T>(opener, std::forward<Arguments>(arguments)...);
    if (!popup->whole()) return nullptr;
    if (T* older = openPopup<T>()) older->remove();
    return static_cast<T*>(layOver(std::move(popup), tag));
}
