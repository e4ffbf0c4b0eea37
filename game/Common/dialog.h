// A window over the screens: it pops in, and goes when it is closed. Another of its kind takes its place.
//
//     class BuyDialog : public Dialog {
//     public:
//         explicit BuyDialog(ItemId item) : Dialog("BuyLayer", "Image_1", "Button_close") { … }
//     };
//     showDialog<BuyDialog>(item);
#pragma once

#include "game/Common/screen.h"

class Dialog : public Screen {
protected:
    /// The window that pops in, and the button that closes it.
    Dialog(std::string_view layout, std::string_view window, std::string_view closeButton);
};

/// The open dialog (or tip, or whatever lies there) of a kind, or nullptr.
template <std::derived_from<Screen> T>
T* openDialog() {
    if (engine::Scene* scene = engine::Stage::current().scene())
        for (auto& child : scene->children())
            if (auto* dialog = dynamic_cast<T*>(child.get())) return dialog;
    return nullptr;
}

/// Shows a dialog above all screens; nullptr when it cannot be made.
template <std::derived_from<Dialog> T, class... Arguments>
T* showDialog(Arguments&&... arguments) {
    auto dialog = std::make_unique<T>(std::forward<Arguments>(arguments)...);
    engine::Scene* scene = engine::Stage::current().scene();
    if (!dialog->whole() || !scene) return nullptr;
    if (T* older = openDialog<T>()) older->remove();
    return &scene->add(std::move(dialog), layerTip_Tag, layerTip_Tag);
}
