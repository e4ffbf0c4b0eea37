// Dialogs may lie over the waiting overlay, so they are asked for touches before it.
#include "game/Common/dialog.h"

using namespace engine;

Dialog::Dialog(std::string_view layout, std::string_view window, std::string_view closeButton)
    : Screen(layout) {
    priority = -1;
    Node& panel = widget(window);
    panel.scale = {};
    panel.run(sequence(scaleTo(.2, 1.2f), scaleTo(.1, 1)));
    onTap(closeButton, [this] { remove(); });
}
