// The base class of all screens. It loads a layout, and has a life that stops everything the screen started:
// timers, subscriptions, callbacks for replies. The life ends when the screen is closed or replaced, or
// removed together with its scene.
//
//     class NewsLayer : public Screen {
//     public:
//         NewsLayer() : Screen("NewsLayer") {
//             onTap("btn_back", [this] { remove(); });
//             life.keep(server_newsDB.changed.listen([this](Change) { showNews(); }));
//         }
//     };
//
// view.h describes how to use the widgets, door.h how to open a screen. game/Main/Mall is a complete example.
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

class Screen : public engine::Window, public View {
public:
    /// Whether the layout has every widget that the code uses. If not, the screen is not shown.
    bool hasAllWidgets() const { return layout && View::hasAllWidgets(); }

protected:
    /// `layout` is the layout's name. A path works too: its folders and its extension are ignored.
    explicit Screen(std::string_view layout);

    void onSceneEvent(engine::SceneEvent event) override;

    Life life;
    engine::Layout* layout = nullptr;
};

/// Shows a screen on the running scene, in place of the node with this tag. Returns nullptr and changes
/// nothing if the screen could not be built.
template <std::derived_from<Screen> T, class... Arguments>
T* showScreen(int tag, Arguments&&... arguments) {
    auto screen = std::make_unique<T>(std::forward<Arguments>(arguments)...);
    engine::Scene* scene = engine::Stage::current().scene();
    return screen->hasAllWidgets() && scene ? &scene->replaceChild(std::move(screen), tag) : nullptr;
}

/// The open screen with this tag, or nullptr.
template <std::derived_from<engine::Node> T = engine::Node>
T* openScreen(int tag) {
    engine::Scene* scene = engine::Stage::current().scene();
    return scene ? scene->child<T>(tag) : nullptr;
}
