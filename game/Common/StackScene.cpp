// A child node inside each screen reports when the screen ends, however it was closed.
#include "game/Common/StackScene.h"

#include <algorithm>
#include <typeinfo>

#include "engine/widget.h"

using namespace engine;

/// The z-order of a new screen. Normally this is its tag. If an open screen would cover it, the z-order is
/// raised to be in front of that screen, but stays behind the currency bar.
static int frontOf(const Scene& scene, int tag) {
    int z = tag;
    for (auto& child : scene.children())
        if (child->visible && child->z < layerCoinBar_Tag)
            z = std::max(z, std::min(child->z + 1, layerCoinBar_Tag - 1));
    return z;
}

Screen& StackScene::push(std::unique_ptr<Screen> fresh, int tag) {
    Screen& screen = *fresh;
    auto older = screens;
    for (auto& [one, pushed] : older)
        if (one && one->parent() == this) waiting.add(one->detach());
    frontChanged(&screen);
    enter(screen, true);
    add(std::move(fresh), frontOf(*this, tag), tag);
    for (auto& [one, pushed] : older)
        if (const Screen* other = one.get(); other && pushed && typeid(*other) == typeid(screen))
            one->remove();
    return screen;
}

Screen& StackScene::showInFront(std::unique_ptr<Screen> screen, int tag) {
    if (!top() && fills(*screen)) frontChanged(screen.get());
    enter(*screen, false);
    return add(std::move(screen), frontOf(*this, tag), tag);
}

Screen* StackScene::top() const {
    for (auto one = screens.rbegin(); one != screens.rend(); ++one)
        if (one->pushed) return one->screen.get();
    return nullptr;
}

void StackScene::closeScreens() {
    // Closes the oldest screen first: closing a newer one would show the screen that it covers for a moment.
    for (auto& [screen, pushed] : std::vector(screens))
        if (screen) screen->remove();
}

void StackScene::enter(Screen& screen, bool pushed) {
    screens.push_back({screen, pushed});
    screen.add<Node>().onScene = [this, &screen, hidesAll = fills(screen)](SceneEvent event) {
        if (event != SceneEvent::Cleanup) return;
        bool wasInFront = top() ? top() == &screen : hidesAll;
        std::erase_if(screens, [&](auto& one) { return one.screen.get() == &screen; });
        if (wasInFront) uncover();
    };
}

void StackScene::uncover() {
    Screen* front = top();
    auto first = std::find_if(
        screens.begin(), screens.end(), [&](auto& one) { return !front || one.screen.get() == front; });
    frontChanged(front);
    // A screen may close itself or open another one as soon as it is added. So the loop uses a copy of the
    // list, and adds no more screens once a different one is in front.
    for (auto& [screen, pushed] : std::vector(first, screens.end()))
        if (screen && screen->parent() == &waiting && top() == front) add(screen->detach());
}

bool StackScene::fills(const Node& screen) {
    auto* ground = dynamic_cast<const Backdrop*>(&screen);
    if (!screen.visible || screen.opacity < 255) return false;
    return (ground && ground->picture() && ground->size.height == 0) ||
           std::any_of(
               screen.children().begin(), screen.children().end(), [](auto& child) { return fills(*child); });
}

void StackScene::onSceneEvent(SceneEvent event) {
    Scene::onSceneEvent(event);
    if (event != SceneEvent::Cleanup) return;
    // The scene is ending: covered screens must not come back.
    screens.clear();
    waiting.removeChildren();
}

Screen* PushUILayer(std::unique_ptr<Screen> screen, int tag) {
    auto* stack = dynamic_cast<StackScene*>(Stage::current().scene());
    if (stack && screen && screen->hasAllWidgets()) return &stack->push(std::move(screen), tag);
    return showInFront(std::move(screen), tag);
}

Screen* showInFront(std::unique_ptr<Screen> screen, int tag) {
    Scene* scene = Stage::current().scene();
    if (!screen || !screen->hasAllWidgets() || !scene) return nullptr;
    if (auto* stack = dynamic_cast<StackScene*>(scene)) return &stack->showInFront(std::move(screen), tag);
    return &scene->add(std::move(screen), frontOf(*scene, tag), tag);
}

Life& sceneLife() {
    struct Keeper : Node {
        Life life;
    };
    Scene& scene = *Stage::current().scene();
    for (auto& child : scene.children())
        if (auto* keeper = dynamic_cast<Keeper*>(child.get())) return keeper->life;
    return scene.add<Keeper>().life;
}
