// A node inside each screen tells of the screen's end, so that nobody has to remember to.
#include "game/Main/StackScene.h"

#include <algorithm>
#include <typeinfo>

#include "engine/widget.h"

using namespace engine;

Screen& StackScene::push(std::unique_ptr<Screen> fresh, int tag) {
    Screen& screen = *fresh;
    if (top) waiting.push_back(top->detach());
    std::erase_if(waiting, [&](auto& older) {
        const Node &one = *older, &other = screen;
        bool same = typeid(one) == typeid(other);
        if (same) Stage::current().drop(std::move(older)); // it may have asked for the new one
        return same;
    });
    screen.add<Node>().onScene = [this, &screen](SceneEvent event) {
        if (event == SceneEvent::Cleanup) ended(&screen);
    };
    top = &screen;
    put(std::move(fresh), tag);
    inFront(top);
    return screen;
}

void StackScene::ended(const Screen* screen) {
    if (screen != top) return;
    top = nullptr;
    if (!waiting.empty()) {
        auto next = std::move(waiting.back());
        waiting.pop_back();
        top = static_cast<Screen*>(next.get());
        add(std::move(next));
    }
    inFront(top);
}

bool StackScene::fills(const Node& screen) {
    auto* ground = dynamic_cast<const Backdrop*>(&screen);
    if (!screen.visible || screen.opacity < 255) return false;
    return (ground && ground->picture() && ground->size.height == 0) ||
           std::any_of(screen.children().begin(), screen.children().end(),
                       [](auto& child) { return fills(*child); });
}

void StackScene::happened(SceneEvent event) {
    Scene::happened(event);
    if (event != SceneEvent::Cleanup) return;
    // The scene ends, and nothing comes back on it.
    top = nullptr;
    for (auto& one : waiting) Stage::current().drop(std::move(one));
    waiting.clear();
}

Screen* PushUILayer(std::unique_ptr<Screen> screen, int tag) {
    Scene* scene = Stage::current().scene();
    if (!screen || !screen->whole() || !scene) return nullptr;
    if (auto* stack = dynamic_cast<StackScene*>(scene)) return &stack->push(std::move(screen), tag);
    return &scene->put(std::move(screen), tag);
}
