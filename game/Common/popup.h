// A window that a screen opens in front of itself. It is above all screens, but below the waiting overlay and
// the tips, unless its tag is higher than theirs. When another screen covers the opener, the popup is covered
// too; when the opener closes, so does the popup.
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
    /// `window` is the node that pops up, `closeButton` the button that closes the popup. Either may be
    /// empty.
    Popup(Life& opener, std::string_view layout, std::string_view window = {},
          std::string_view closeButton = {});

    /// Returns a callback for the `refused` argument of a request, for popups that close when the request
    /// succeeds. If the connection broke before the reply, the request may have succeeded: the callback then
    /// closes the popup, so that the player does not pay twice.
    std::function<void(int code)> closeIfConnectionLost();

    /// The life of the screen that opened the popup. Pass this one, not the popup's own life, to a request
    /// whose reply may arrive after the popup has closed.
    Life& opener;
};

/// Removes a node when a life ends.
void removeWhenEnded(Life& life, engine::Node& node);

/// The open screen or popup of class T, or nullptr.
template <std::derived_from<Screen> T>
T* openPopup() {
    if (engine::Scene* scene = engine::Stage::current().scene())
        for (auto& child : scene->children())
            if (auto* popup = dynamic_cast<T*>(child.get())) return popup;
    return nullptr;
}

/// Opens a popup and closes an older one of the same class. Returns nullptr if the popup could not be built.
/// If several of a class may be open, use showInFront() instead.
template <std::derived_from<Popup> T, class... Arguments>
T* showPopup(Life& opener, int tag, Arguments&&... arguments) {
    auto popup = std::make_unique<T>(opener, std::forward<Arguments>(arguments)...);
    if (!popup->hasAllWidgets()) return nullptr;
    if (T* older = openPopup<T>()) older->remove();
    return static_cast<T*>(showInFront(std::move(popup), tag));
}
