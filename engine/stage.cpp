// The stage: one frame after the other, and what runs in it in which order.
#include "engine/stage.h"

#include "engine/canvas.h"
#include "engine/log.h"
#include "engine/renderer.h"

namespace engine {

namespace {
Stage* living = nullptr;
}

Scene::Scene() { size = Stage::design; }

Stage& Stage::current() { return *living; }

Stage::Stage(Options options)
    : renderer((living = this, std::make_unique<Renderer>(options.title, options.window, options.hidden))),
      clock(options.clock),
      content(options.content),
      pictures(content, *renderer),
      fonts(content, pictures, *renderer),
      sound(content, options.hidden),
      touches(*this) {}

Stage::~Stage() {
    while (!stack.empty()) {
        auto scene = std::move(stack.back());
        stack.pop_back();
        leave(*scene, true);
    }
    gone.clear();
    living = nullptr;
}

// Scenes.

void Stage::later(std::function<void()> change) {
    changes.push_back(std::move(change));
    if (!inFrame) applyChanges();
}

void Stage::applyChanges() {
    // An event's handler may ask for the next change.
    inFrame = true;
    while (!changes.empty()) {
        auto change = std::move(changes.front());
        changes.erase(changes.begin());
        change();
    }
    inFrame = false;
}

void Stage::enter(Scene& scene) {
    scene.setLive(true);
    scene.tell({SceneEvent::Enter, SceneEvent::EnterTransitionFinish});
}

void Stage::leave(Scene& scene, bool forGood) {
    if (scene.live) {
        touches.cancel();
        scene.setLive(false);
        scene.tell({SceneEvent::ExitTransitionStart, SceneEvent::Exit});
    }
    if (forGood) scene.end();
}

void Stage::replace(std::unique_ptr<Scene> scene) {
    later([this, scene = std::make_shared<std::unique_ptr<Scene>>(std::move(scene))] {
        if (!stack.empty()) {
            auto old = std::move(stack.back());
            stack.pop_back();
            leave(*old, true);
            drop(std::move(old));
        }
        stack.push_back(std::move(*scene));
        enter(*stack.back());
    });
}

void Stage::push(std::unique_ptr<Scene> scene) {
    later([this, scene = std::make_shared<std::unique_ptr<Scene>>(std::move(scene))] {
        if (!stack.empty()) leave(*stack.back(), false);
        stack.push_back(std::move(*scene));
        enter(*stack.back());
    });
}

void Stage::pop() {
    later([this] {
        if (stack.size() < 2) return log("stage: no scene lies below this one");
        auto old = std::move(stack.back());
        stack.pop_back();
        leave(*old, true);
        drop(std::move(old));
        enter(*stack.back());
    });
}

Scene* Stage::scene() const { return stack.empty() ? nullptr : stack.back().get(); }
int Stage::scenes() const { return int(stack.size()); }

void Stage::drop(std::unique_ptr<Node> node) {
    if (node) gone.push_back(std::move(node));
}

// The screen.

Size Stage::visible() const {
    Size pixels = renderer->pixels();
    float scale = std::min(pixels.width / design.width, pixels.height / design.height);
    return {pixels.width / scale, pixels.height / scale};
}

Vec Stage::origin() const {
    return {(design.width - visible().width) / 2, (design.height - visible().height) / 2};
}

void Stage::resize(Size) { resized.publish(); }

// Time.

void Stage::frame(double seconds) {
    inFrame = true;
    std::size_t started = actions.count();
    pictures.frame();
    figures.frame();
    touches.frame();
    if (!still) {
        scheduler.advance(seconds);
        actions.frame(seconds, started);
    }
    applyChanges();
    gone.clear();
}

void Stage::draw() {}

int Stage::play() {
    while (!ended()) frame();
    return *code;
}

void Stage::end(int result) { code = result; }

void Stage::setInBackground(bool away) {
    if (away) {
        leftAt = clock.now();
        background.publish();
    } else {
        foreground.publish(double(clock.now() - leftAt));
    }
}

void Stage::type(Typist* typist, Rect) {
    if (typist == writer) return;
    if (auto before = std::exchange(writer, typist)) before->left();
}

bool Stage::snapshot(const std::filesystem::path&) { return false; }

} // namespace engine
