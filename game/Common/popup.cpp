// A child node of the popup listens for the end of the opener's life. If the popup closes first, the child is
// removed with it and stops listening.
#include "game/Common/popup.h"

#include "game/Network/message.h"

using namespace engine;

Popup::Popup(Life& opener, std::string_view layout, std::string_view window, std::string_view closeButton)
    : Screen(layout), opener(opener) {
    removeWhenEnded(opener, *this);
    if (!window.empty()) {
        Node& panel = widget(window);
        panel.scale = {};
        panel.run(sequence(scaleTo(.2, 1.2f), scaleTo(.1, 1)));
    }
    if (!closeButton.empty()) onTap(closeButton, [this] { remove(); });
}

std::function<void(int)> Popup::closeIfConnectionLost() {
    return [this](int code) {
        if (code == connectionLost) remove();
    };
}

void removeWhenEnded(Life& life, Node& node) {
    struct Tie : Node {
        Subscription ended;
    };
    node.add<Tie>().ended = life.onEnd([node = Handle<Node>(node)] {
        if (node) node->remove();
    });
}
