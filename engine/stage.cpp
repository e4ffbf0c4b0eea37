// The stage: the main loop, the order of the steps in each frame, scene changes, input.
#include "engine/stage.h"

#include <SDL.h>

#include <chrono>
#include <utility>

#include "engine/canvas.h"
#include "engine/log.h"
#include "engine/pace.h"
#include "engine/renderer.h"
#include "engine/utf8.h"

namespace engine {

namespace {

Stage* currentStage = nullptr;
constexpr std::int64_t longestPause = 5; ///< seconds; a longer gap between frames means the device slept

} // namespace

Scene::Scene() { size = Stage::design; }

Stage& Stage::current() { return *currentStage; }

Stage::Use::Use(Stage& stage) : before(std::exchange(currentStage, &stage)) {}
Stage::Use::~Use() { currentStage = before; }

Stage::Stage(Options options)
    : renderer(std::make_unique<Renderer>(options.title, options.window, options.hidden)),
      clock(options.clock),
      content(options.content),
      layouts(content),
      pictures(content, *renderer),
      fonts(content, pictures, *renderer),
      figures(content, pictures),
      sound(content, options.hidden),
      touches(*this),
      canvas(std::make_unique<Canvas>(*renderer)) {
    if (!options.secondary) currentStage = this;
}

Stage::~Stage() {
    if (currentStage == this) currentStage = nullptr;
    // No events are sent: what the nodes' callbacks refer to may no longer exist.
    Use ending(*this);
    for (auto& scene : stack) scene->removed = true;
    while (!stack.empty()) stack.pop_back();
    gone.clear();
    changes.clear();
}

// Scenes.

void Stage::later(std::function<void()> change) {
    changes.push_back(std::move(change));
    if (!inFrame) applyChanges();
}

void Stage::applyChanges() {
    // Callbacks may request further scene changes, which wait in the queue.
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
    scene.sendEvents({SceneEvent::Enter, SceneEvent::EnterTransitionFinish});
    sceneChanged.publish();
}

void Stage::leave(Scene& scene, bool forGood) {
    if (scene.live) {
        touches.cancel();
        scene.setLive(false);
        scene.sendEvents({SceneEvent::ExitTransitionStart, SceneEvent::Exit});
    }
    if (forGood) scene.end();
}

void Stage::replaceAll(std::unique_ptr<Scene> scene) { startScene(std::move(scene), true); }
void Stage::replace(std::unique_ptr<Scene> scene) { startScene(std::move(scene), false); }

void Stage::startScene(std::unique_ptr<Scene> scene, bool endAll) {
    later([this, endAll, scene = std::make_shared<std::unique_ptr<Scene>>(std::move(scene))] {
        for (int ending = endAll ? scenes() : std::min(1, scenes()); ending > 0; --ending) {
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
    later([this, ending = scene()] {
        if (scene() != ending) return; // popped twice in one frame, for example by two taps
        if (stack.size() < 2) return log("stage: cannot leave the only scene");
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

float Stage::density() const {
    Size pixels = renderer->pixels();
    return std::min(pixels.width / design.width, pixels.height / design.height);
}

Size Stage::visibleSize() const { return renderer->pixels() * (1 / density()); }

Vec Stage::visibleOrigin() const {
    return {(design.width - visibleSize().width) / 2, (design.height - visibleSize().height) / 2};
}

void Stage::resize(Size pixels) {
    renderer->resize(pixels);
    resized.publish();
}

void Stage::setIcon(std::string_view file) { renderer->setIcon(content.file(file)); }

// Time.

void Stage::frame(double seconds) {
    inFrame = true;
    std::size_t started = actions.count();
    pictures.frame();
    sound.frame(seconds);
    touches.frame(seconds);
    scheduler.advance(seconds);
    actions.frame(seconds, started);
    applyChanges();
    while (!gone.empty()) std::exchange(gone, {}).clear(); // freeing a node may drop further nodes
}

void Stage::compose() {
    float scale = density();
    Vec corner = visibleOrigin();
    canvas->begin({scale, 0, 0, -scale, -corner.x * scale, renderer->pixels().height + corner.y * scale});
    if (!stack.empty()) stack.back()->drawAll(*canvas);
    canvas->finish();
}

void Stage::draw() {
    compose();
    renderer->present();
}

bool Stage::snapshot(const std::filesystem::path& file) {
    compose();
    return writePicture(renderer->read(), file);
}

int Stage::play() {
    using Time = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<double>;
    auto last = Time::now(), drawn = last; // when the last frames began, and when drawing them began
    Pace pace(frameTime);
    lastHere = clock.now();
    while (!ended()) {
        input();
        if (!away && clock.now() - lastHere > longestPause) comeBack();
        if (!away) lastHere = clock.now();
        auto now = Time::now();
        int frames = pace.framesFor(Seconds(now - last).count(), Seconds(now - drawn).count());
        last = now;
        for (int i = 0; i < frames && !ended(); ++i) frame();
        drawn = Time::now();
        if (frames > 0 && !away && !renderer->minimised())
            draw();
        else
            SDL_Delay(2);
    }
    renderer->hideWindow(); // saving can take a while, and a frozen window would look like a crash
    return *code;
}

void Stage::end(int result) { code = result; }

void Stage::setInBackground(bool goes) {
    if (std::exchange(away, goes) == goes) return;
    if (!away) return comeBack();
    lastHere = clock.now();
    background.publish();
}

void Stage::comeBack() { foreground.publish(double(clock.now() - std::exchange(lastHere, clock.now()))); }

// Input.

Vec Stage::fromWindow(float x, float y) const {
    float scale = renderer->windowScale() / density();
    return Vec{x * scale, visibleSize().height - y * scale} + visibleOrigin();
}

void Stage::setTypist(Typist* typist, Rect place) {
    if (typist != writer)
        if (auto before = std::exchange(writer, typist)) before->typingEnded();
    if (renderer->hidden()) return;
    if (!writer) return SDL_StopTextInput();
    float scale = density() / renderer->windowScale();
    SDL_Rect area{int((place.x - visibleOrigin().x) * scale),
                  int((visibleSize().height - place.top() + visibleOrigin().y) * scale),
                  int(place.width * scale), int(place.height * scale)};
    SDL_SetTextInputRect(&area);
    SDL_StartTextInput();
}

void Stage::input() {
    auto key = [](SDL_Keycode code) -> std::optional<Key> {
        switch (code) {
            case SDLK_BACKSPACE: return Key::Backspace;
            case SDLK_DELETE: return Key::Delete;
            case SDLK_LEFT: return Key::Left;
            case SDLK_RIGHT: return Key::Right;
            case SDLK_HOME: return Key::Home;
            case SDLK_END: return Key::End;
            case SDLK_TAB: return Key::Tab;
            case SDLK_RETURN:
            case SDLK_KP_ENTER: return Key::Enter;
            case SDLK_ESCAPE: return Key::Escape;
            default: return {};
        }
    };
    auto compose = [&](const char* text, int caret) {
        if (writer) writer->composes(cleaned(text), caret);
    };
    auto finger = [&](TouchPhase phase, const SDL_TouchFingerEvent& event) {
        // Touch positions are fractions of the window size. The mouse is finger 0.
        Size pixels = renderer->pixels();
        float scale = renderer->windowScale();
        touches.finger(phase, fromWindow(event.x * pixels.width / scale, event.y * pixels.height / scale),
                       int(event.fingerId % 1000) + 1);
    };
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT: end(); break;
            case SDL_WINDOWEVENT:
                if (event.window.event != SDL_WINDOWEVENT_SIZE_CHANGED) break;
                renderer->refreshSize();
                resized.publish();
                break;
            case SDL_APP_WILLENTERBACKGROUND: setInBackground(true); break;
            case SDL_APP_DIDENTERFOREGROUND: setInBackground(false); break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.button != SDL_BUTTON_LEFT) break;
                touches.finger(event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended,
                               fromWindow(float(event.button.x), float(event.button.y)));
                break;
            case SDL_MOUSEMOTION:
                if (event.motion.state & SDL_BUTTON_LMASK)
                    touches.finger(
                        TouchPhase::Moved, fromWindow(float(event.motion.x), float(event.motion.y)));
                break;
            case SDL_FINGERDOWN: finger(TouchPhase::Began, event.tfinger); break;
            case SDL_FINGERMOTION: finger(TouchPhase::Moved, event.tfinger); break;
            case SDL_FINGERUP: finger(TouchPhase::Ended, event.tfinger); break;
            case SDL_TEXTINPUT:
                if (writer) writer->typed(cleaned(event.text.text));
                break;
            case SDL_TEXTEDITING: compose(event.edit.text, event.edit.start); break;
            case SDL_TEXTEDITING_EXT:
                compose(event.editExt.text, event.editExt.start);
                SDL_free(event.editExt.text);
                break;
            case SDL_MOUSEWHEEL: {
                Vec notches{float(event.wheel.x), float(event.wheel.y)};
                if (notches == Vec{}) break; // a touchpad has moved, but not yet by a whole notch
                Node* node = touches.at(fromWindow(float(event.wheel.mouseX), float(event.wheel.mouseY)));
                while (node && !node->wheelTurned(notches)) node = node->parent();
                break;
            }
            case SDL_KEYDOWN:
                if (!writer) break;
                if (event.key.keysym.sym == SDLK_v && (event.key.keysym.mod & KMOD_CTRL)) {
                    char* copied = SDL_GetClipboardText();
                    writer->typed(cleaned(copied));
                    SDL_free(copied);
                } else if (auto pressed = key(event.key.keysym.sym)) {
                    // Holding down the return key must not send a text again and again.
                    if (pressed != Key::Enter || !event.key.repeat) writer->pressed(*pressed);
                }
                break;
            default: break;
        }
    }
}

} // namespace engine
