// What every screen is: a layout, the code that wires it, and a life with which everything ends that the
// screen started: timers, subscriptions, callbacks on messages. It is a node, so it ends however that ends:
// closed, replaced, or gone with its scene.
//
//     class NewsLayer : public Screen {
//     public:
//         NewsLayer() : Screen("NewsLayer") {
//             onTap("btn_back", [this] { remove(); });
//             life.keep(server_newsDB.changed.listen([this](Change) { showNews(); }));
//         }
//     };
//
// view.h tells how it speaks to its widgets, door.h how it is opened; game/Main/Mall is a whole example.
#pragma once

#include <memory>
#include <string_view>

#include "engine/layout.h"
#include "engine/stage.h"
#include "engine/widget.h"
#include "game/Base/life.h"
#include "game/Common/layers.h"
#include "game/Common/view.h"
#include "game/Rules/say.h"

class Screen : public engine::Node, public View {
public:
    /// All that its code needs was there; one that lacks something is not shown.
    bool whole() const { return layout && View::whole(); }

protected:
    /// By the layout's name, or by the path that the game has for it.
    explicit Screen(std::string_view layout);

    void happened(engine::SceneEvent event) override;

    Life life;
    engine::Layout* layout = nullptr;
};

/// Shows a screen on the running scene in place of what hangs under its tag; nullptr when it cannot be made:
/// then nothing has changed.
template <std::derived_from<Screen> T, class... Arguments>
T* showScreen(int tag, Arguments&&... arguments) {
    auto screen = std::make_unique<T>(std::forward<Arguments>(arguments)...);
    engine::Scene* scene = engine::Stage::current().scene();
    return screen->whole() && scene ? &scene->put(std::move(screen), tag) : nullptr;
}

/// The open screen under a tag, or nullptr.
template <std::derived_from<engine::Node> T = engine::Node>
T* openScreen(int tag) {
    engine::Scene* scene = engine::Stage::current().scene();
    return scene ? scene->child<T>(tag) : nullptr;
}
