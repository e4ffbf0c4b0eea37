// The 2D layer: nodes, actions, scenes, input, texts and drawing.
#include "tests/stage.h"

#include <SDL.h>
#include <fmt/format.h>

#include <chrono>
#include <fstream>
#include <random>
#include <thread>

#include "engine/atlas.h"
#include "engine/canvas.h"
#include "engine/label.h"
#include "engine/layout.h"
#include "engine/renderer.h"
#include "engine/richtext.h"
#include "engine/scroll.h"
#include "engine/shape.h"
#include "engine/sprite.h"
#include "engine/textfield.h"
#include "tests/folder.h"
#include "tests/log.h"

using namespace engine;

namespace {

/// A picture of the stage, written to a temporary file and read back.
struct Seen {
    Pixels pixels;
    explicit Seen(TestStage& stage) : pixels(*readPicture(stage.look((Folder().path / "seen").string()))) {}
    /// The colour at a point in stage coordinates.
    Colour at(Vec place) const { return pixels.at(int(place.x), pixels.height - 1 - int(place.y)); }
};

std::string hex(Colour colour) {
    return fmt::format("{:02x}{:02x}{:02x}", colour.red, colour.green, colour.blue);
}

} // namespace

TEST(Actions, RunInOrderAndOnTime) {
    TestStage stage;
    auto& scene = stage.show();
    auto& node = scene.add<Node>();
    std::string order;
    auto say = [&](const char* what) { return call([&order, what] { order += what; }); };
    node.run(
        sequence(wait(.1), say("a"), together(moveTo(.1, {10, 20}), sequence(wait(.05), say("b"))), say("c")),
        7);
    scene.add<Node>().run(repeat(3, sequence(wait(.05), say("x"))));
    stage.pass(.1);
    EXPECT_EQ(order, "xax"); // actions of the same frame run in the order in which they were started
    EXPECT_TRUE(node.running(7));
    stage.pass(.05);
    EXPECT_EQ(order, "xaxbx");
    EXPECT_NEAR(node.position.x, 5, .01);
    stage.pass(.05);
    EXPECT_EQ(order, "xaxbxc");
    EXPECT_EQ(node.position, (Vec{10, 20}));
    EXPECT_FALSE(node.hasActions());

    // `every` runs at most once a frame, two moves add up, `speed` takes effect, and a pause stops only the
    // node's own actions.
    int rounds = 0;
    node.run(every(.001, [&] { ++rounds; }));
    node.run(moveBy(1, {100, 0}));
    node.run(moveBy(1, {0, 50}));
    stage.pass(.5);
    EXPECT_EQ(rounds, 30);
    EXPECT_NEAR(node.position.x, 60, .01);
    EXPECT_NEAR(node.position.y, 45, .01);
    node.paused = true;
    auto& child = node.add<Node>();
    child.run(rotateBy(.5, 90));
    stage.pass(1);
    EXPECT_NEAR(node.position.x, 60, .01);
    EXPECT_EQ(child.rotation, 90);
    node.paused = false;
    node.speed = 50;
    stage.pass(1.0 / 60);
    EXPECT_NEAR(node.position.x, 110, .01);
}

TEST(Actions, StayPausedWhileAnyParentIsHalted) {
    TestStage stage;
    auto& scene = stage.show();
    auto& outer = scene.add<Node>();
    auto& inner = outer.add<Node>();
    auto walker = [](Node& parent) -> Node& {
        Node& one = parent.add<Node>();
        one.run(moveBy(100, {100, 0}));
        return one;
    };
    Node& early = walker(inner);
    outer.setTreePaused(true);
    inner.setTreePaused(true);
    Node &late = walker(outer), &leaving = walker(inner);
    auto aSecondLater = [&] {
        stage.pass(1);
        return fmt::format("{:.0f} {:.0f} {:.0f}", early.position.x, late.position.x, leaving.position.x);
    };
    EXPECT_EQ(aSecondLater(), "0 0 0");
    scene.add(leaving.detach());
    EXPECT_EQ(aSecondLater(), "0 0 1");
    outer.setTreePaused(false);
    EXPECT_EQ(aSecondLater(), "0 1 2");
    auto away = outer.detach();
    inner.setTreePaused(false);
    EXPECT_EQ(aSecondLater(), "0 1 3");
    scene.add(std::move(away));
    EXPECT_EQ(aSecondLater(), "1 2 4");
}

TEST(Actions, MayStopThemselvesAndRemoveNodes) {
    TestStage stage;
    auto& scene = stage.show();
    int calls = 0;
    auto& node = scene.add<Node>();
    node.run(forever(sequence(call([&] {
                                  if (++calls == 3) node.stopActions();
                              }),
                              wait(.01), call([&] { ++calls; }))));
    stage.pass(1);
    EXPECT_EQ(calls, 3);
    EXPECT_FALSE(node.hasActions());

    Handle<Node> gone = node, other = scene.add<Node>();
    other->run(call([&] { calls += 100; }));
    gone->run(sequence(call([&] {
                           other->remove();
                           gone->remove();
                           EXPECT_FALSE(gone);
                       }),
                       call([&] { calls += 100; })));
    other->run(call([&] { calls += 1000; }));
    // An action that is started by a callback begins in the next frame.
    scene.run(call([&] { scene.run(call([&] { calls = -1; })); }));
    stage.pass();
    EXPECT_EQ(calls, 103);
    stage.pass();
    EXPECT_EQ(calls, -1);
}

TEST(Nodes, KeepTheirActionsWhenMovedToAnotherParent) {
    TestStage stage;
    auto& scene = stage.show();
    auto& layer = scene.add(std::make_unique<Node>(), 5, 5);
    auto& child = layer.add<Node>();
    child.name = "child";
    child.run(moveBy(1, {60, 0}));
    stage.pass(.5);
    std::string events;
    child.onScene = [&](SceneEvent event) { events += "eEtxC"[int(event)]; };
    auto held = layer.detach();
    stage.pass(1);
    EXPECT_NEAR(child.position.x, 30, .01);
    auto& elsewhere = scene.add<Node>();
    elsewhere.add(std::move(held), 3, 9);
    stage.pass(.5);
    EXPECT_NEAR(child.position.x, 60, .01);
    EXPECT_EQ(events, "txeE");
    EXPECT_EQ(scene.find("child"), &child);
    EXPECT_EQ(scene.find<Sprite>("child"), nullptr);

    // replaceChild() replaces the node that has the same tag, and removes it at once.
    Handle<Node> old = elsewhere.child(9);
    auto& fresh = elsewhere.replaceChild(std::make_unique<Label>("新"), 9);
    EXPECT_FALSE(old);
    EXPECT_EQ(elsewhere.child(9), &fresh);
    EXPECT_EQ(events, "txeEtxC");
}

TEST(Nodes, ConvertLocalCoordinatesToTheStageAndBack) {
    TestStage stage;
    auto& scene = stage.show();
    // Children are placed from the lower left corner of a panel, but from the middle of a sprite.
    auto& panel = scene.add<Node>();
    panel.size = {200, 100};
    panel.position = {100, 50};
    auto& picture = panel.add<Sprite>();
    picture.size = {80, 40};
    picture.position = {50, 60};
    auto& mark = picture.add<Node>();
    mark.position = {10, 5};
    EXPECT_EQ(mark.toStage(Vec{}), (Vec{160, 115}));
    EXPECT_EQ(picture.boundingBox(), (Rect{10, 40, 80, 40}));
    picture.scale = {-2, 1};
    EXPECT_EQ(mark.toStage(Vec{}), (Vec{130, 115}));
    picture.scale = {1, 1};
    picture.rotation = 90; // clockwise: what was on the right is now below
    Vec turned = mark.toStage(Vec{});
    EXPECT_NEAR(turned.x, 155, .001);
    EXPECT_NEAR(turned.y, 100, .001);
    Vec back = mark.fromStage(turned);
    EXPECT_NEAR(back.length(), 0, .001);
}

TEST(Scenes, PauseWhenCoveredAndNotifyTheirNodes) {
    TestStage stage;
    std::string events;
    auto named = [&](char name) {
        auto scene = std::make_unique<Scene>();
        scene->onScene = [&events, name](SceneEvent event) { events += {name, "eEtxC"[int(event)], ' '}; };
        return scene;
    };
    stage.replaceAll(named('a'));
    Scene* first = stage.scene();
    int ticks = 0, steps = 0;
    auto timer = stage.scheduler.every(.1, [&] { ++ticks; });
    first->run(every(.1, [&] { ++steps; }));
    stage.pass(.2);
    // A scene change that is requested during a frame happens at its end.
    first->run(call([&] {
        stage.push(named('b'));
        EXPECT_EQ(stage.scene(), first);
    }));
    stage.pass();
    EXPECT_NE(stage.scene(), first);
    stage.pass(.5);
    EXPECT_EQ(steps, 2);
    EXPECT_EQ(ticks, 7);
    stage.replace(named('c'));
    stage.pop();
    stage.pass(.1);
    EXPECT_EQ(steps, 3);
    EXPECT_EQ(events, "ae aE at ax be bE bt bx bC ce cE ct cx cC ae aE ");
    stage.pop(); // the last scene is kept
    EXPECT_EQ(stage.scene(), first);
}

TEST(Scenes, TwoPopsInOneFrameRemoveOneScene) {
    TestStage stage;
    for (int i = 0; i < 3; ++i) stage.push(std::make_unique<Scene>());
    stage.scene()->run(call([&] { stage.pop(), stage.pop(); }));
    stage.pass();
    EXPECT_EQ(stage.scenes(), 2);
}

TEST(Screen, ShowsMoreAtTheSidesOfAWidePhone) {
    TestStage stage({2280, 1080});
    EXPECT_NEAR(stage.visibleSize().width, 1351.1, .1);
    EXPECT_EQ(stage.visibleSize().height, 640);
    EXPECT_NEAR(stage.visibleOrigin().x, -105.6, .1);
    int told = 0;
    auto listening = stage.resized.listen([&] { ++told; });
    stage.resize({1140, 640});
    EXPECT_EQ(stage.visibleArea(), (Rect{0, 0, 1140, 640}));
    EXPECT_EQ(told, 1);
}

TEST(Screen, ForwardsInputFromTheWindow) {
    SDL_version sdl{};
    SDL_GetVersion(&sdl);
    if (sdl.patch >= 50) GTEST_SKIP() << "on top of SDL 3, SDL 2 loses events that programs send";
    TestStage stage({2280, 1080});
    stage.draw(); // creates the window
    auto& scene = stage.show();
    scene.size = {1140, 640};
    scene.touchable = true;
    std::vector<Touch> touches;
    scene.onTouch = [&](const Touch& touch) { touches.push_back(touch); };
    struct : Typist {
        std::string all;
        void typed(std::string_view text) override { all += text; }
        void composes(std::string_view text, int caret) override {
            all += fmt::format("({}:{})", text, caret);
        }
        void pressed(Key key) override { all += key == Key::Enter ? "!" : "?"; }
        void typingEnded() override { all += "."; }
    } typist;
    stage.setTypist(&typist);

    auto push = [](SDL_Event event) { SDL_PushEvent(&event); };
    push({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 1140, .y = 540}});
    push({.button = {.type = SDL_MOUSEBUTTONUP, .button = SDL_BUTTON_LEFT, .x = 1140, .y = 270}});
    push({.edit = {.type = SDL_TEXTEDITING, .text = "cao", .start = 3}});
    push({.text = {.type = SDL_TEXTINPUT, .text = "曹操"}});
    push({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_RETURN}}});
    push({.key = {.type = SDL_KEYDOWN, .repeat = 1, .keysym = {.sym = SDLK_RETURN}}});
    push({.key = {.type = SDL_KEYDOWN, .repeat = 1, .keysym = {.sym = SDLK_BACKSPACE}}});
    SDL_SetClipboardText("刘\t备");
    push({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_v, .mod = KMOD_LCTRL}}});
    auto& view = scene.add<ScrollView>(Size{100, 100}, Size{100, 500});
    view.position = {600, 330};
    push({.wheel = {.type = SDL_MOUSEWHEEL, .y = -1, .mouseX = 1240, .mouseY = 500}});
    auto ending = stage.scheduler.after(.1, [&] {
        stage.setTypist(nullptr);
        stage.end(3);
    });
    EXPECT_EQ(stage.play(), 3);
    ASSERT_EQ(touches.size(), 2);
    EXPECT_EQ(touches[0].point, (Vec{570, 320}));
    EXPECT_EQ(touches[1].point, (Vec{570, 480}));
    EXPECT_EQ(typist.all, "(cao:3)曹操!?刘备.");
    EXPECT_GT(view.percent().y, 0);
}

TEST(Screen, ReportsHowLongTheDeviceWasAsleep) {
    TestStage stage;
    stage.show();
    std::vector<double> away;
    auto listening = stage.foreground.listen([&](double seconds) { away.push_back(seconds); });
    std::int64_t begun = stage.clock.now();
    std::vector<engine::Timer> timers;
    auto at = [&](double time, std::function<void()> then) {
        timers.push_back(stage.scheduler.after(time, then));
    };
    at(.2, [&] { stage.clock.set(begun + 4); });
    at(.4, [&] { stage.clock.set(begun + 64); });
    at(.6, [&] { stage.setInBackground(true), stage.clock.set(begun + 100); });
    at(.8, [&] { stage.setInBackground(false); });
    at(1, [&] { stage.end(); });
    stage.play();
    EXPECT_EQ(away, (std::vector<double>{60, 36}));
}

TEST(Screen, ACoveredWindowThatSeldomDrawsPlaysAtFullSpeed) {
    TestStage stage;
    struct Covered : Node {
        std::vector<double> times; ///< the game time of each picture
        void draw(Canvas&) override {
            times.push_back(Stage::current().scheduler.now());
            if (times.size() == 3) return Stage::current().end();
            std::this_thread::sleep_for(std::chrono::milliseconds(550));
        }
    };
    auto& covered = stage.show().add<Covered>();
    stage.play();
    EXPECT_GE(covered.times[2] - covered.times[1], .5);
}

TEST(Drawing, MirrorsClipsFadesAndTints) {
    TestStage stage;
    auto& scene = stage.show();
    auto box = [&](Node& parent, Vec place, Size size, Colour colour) -> Shape& {
        auto& shape = parent.add(colourLayer(size, colour));
        shape.position = place;
        return shape;
    };
    // Red on the left and blue on the right, mirrored by the parent.
    auto& pair = scene.add<Node>();
    pair.position = {100, 100};
    pair.scale = {-1, 1};
    box(pair, {0, 0}, {50, 20}, {255, 0, 0});
    box(pair, {50, 0}, {50, 20}, {0, 0, 255});
    // A green rectangle, clipped to its left half.
    auto& window = scene.add<Node>();
    window.position = {200, 100};
    window.size = {50, 20};
    window.clips = true;
    box(window, {0, 0}, {100, 20}, {0, 255, 0});
    // Two overlapping rectangles at half opacity, faded as a group: the red does not shine through the white.
    struct Group : Node {
        void draw(Canvas& canvas) override {
            auto group = canvas.group({0, 0, 100, 20});
            canvas.fill({0, 0, 100, 20}, {255, 0, 0});
            canvas.fill({50, 0, 50, 20}, white);
        }
    };
    auto& group = scene.add<Group>();
    group.position = {300, 100};
    group.opacity = 127.5f;
    // A child with a negative z is drawn behind its parent.
    auto& front = box(scene, {500, 100}, {50, 20}, {0, 0, 255});
    front.add(colourLayer({100, 20}, {255, 255, 0}), -1, 0);

    Seen seen(stage);
    EXPECT_EQ(hex(seen.at({75, 110})), "ff0000");
    EXPECT_EQ(hex(seen.at({25, 110})), "0000ff");
    EXPECT_EQ(hex(seen.at({225, 110})), "00ff00");
    EXPECT_EQ(hex(seen.at({260, 110})), "000000");
    EXPECT_EQ(hex(seen.at({325, 110})), "800000");
    EXPECT_EQ(hex(seen.at({375, 110})), "808080");
    EXPECT_EQ(hex(seen.at({525, 110})), "0000ff");
    EXPECT_EQ(hex(seen.at({575, 110})), "ffff00");

    pair.tint = {0, 255, 255};
    pair.opacity = 0;
    EXPECT_EQ(hex(Seen(stage).at({25, 110})), "000000");
    pair.opacity = 255;
    EXPECT_EQ(hex(Seen(stage).at({75, 110})), "000000");
}

TEST(Pictures, MissingOrBrokenPicturesAreLoggedAndSkipped) {
    Folder own;
    const auto& folder = own.path;
    std::ofstream(folder / "index.json") << R"({"pictures": {
        "cut": {"file": "cut.png", "scale": 1, "box": [0, 0, 40, 40], "rect": [0, 0, 40, 40]},
        "gone": {"file": "gone.png", "scale": 0, "box": [0, 0, 40, 40], "rect": [1, "x"]},
        "good": {"file": "good.png", "scale": 1, "box": [0, 0, 40, 40], "rect": [0, 0, 40, 40]}},
        "paths": {"Image/good.png": "good", "Image/nowhere.png": "nowhere"}})";
    Pixels green(40, 40);
    for (auto& colour : green.colours) colour = {0, 255, 0, 255};
    ASSERT_TRUE(writePicture(green, folder / "good.png"));
    std::filesystem::copy_file(folder / "good.png", folder / "cut.png");
    std::filesystem::resize_file(folder / "cut.png", 60);

    Log log;
    Stage stage({.hidden = true, .content = {folder}});
    auto made = std::make_unique<Scene>();
    float x = 50;
    for (auto name : {"cut", "gone", "nowhere", "Image/nowhere.png", "Image/good.png"})
        made->add<Sprite>(name).position = {x += 50, 100};
    made->add<Sprite>("nowhere");
    made->add<Label>("没有这个数字字体", TextStyle{.font = "number/none"});
    stage.replaceAll(std::move(made));
    std::vector<std::string> loaded;
    stage.pictures.load({"good", "nowhere", "cut"}, [&](const std::string& name) { loaded.push_back(name); });
    stage.frame();
    EXPECT_EQ(loaded, (std::vector<std::string>{"good", "nowhere", "cut"}));
    ASSERT_TRUE(stage.snapshot(folder / "seen.png"));
    EXPECT_EQ(hex(readPicture(folder / "seen.png")->at(300, 640 - 100)), "00ff00");
    EXPECT_EQ(log.lines.size(), 4) << log.text();
}

TEST(Pictures, APlainOneReplacesANineSliceCompletely) {
    TestStage stage;
    Sprite sprite("kit/strip");
    EXPECT_NE(sprite.slice, Insets{});
    sprite.setPicture("icon/银币");
    EXPECT_EQ(sprite.slice, Insets{});
    EXPECT_EQ(sprite.size, sprite.picture().size());
}

TEST(Pictures, StayLoadedWhileTheyAreShown) {
    TestStage stage;
    auto& scene = stage.show();
    auto& icon = scene.add<Sprite>("icon/银币");
    icon.position = {100, 100};
    scene.add<Sprite>("portrait/guanyu").position = {600, 400};
    scene.add<Label>("字", TextStyle{.size = 60, .colour = {255, 0, 0}, .outlineWidth = 2}).position = {
        250, 100};
    auto red = [&] {
        auto pixels = Seen(stage).pixels.colours;
        return std::count(pixels.begin(), pixels.end(), Colour{255, 0, 0});
    };
    auto before = Seen(stage).at({100, 120});
    auto written = red();
    EXPECT_GT(written, 200);
    std::size_t all = stage.pictures.memory();
    scene.children()[1]->remove();
    stage.pass();
    stage.pictures.purge();
    stage.fonts.purge();
    EXPECT_EQ(red(), written);
    EXPECT_LT(stage.pictures.memory(), all);
    EXPECT_EQ(hex(Seen(stage).at({100, 120})), hex(before));
    icon.setGrey(true);
    auto grey = Seen(stage).at({100, 120});
    EXPECT_LT(std::max({grey.red, grey.green, grey.blue}) - std::min({grey.red, grey.green, grey.blue}), 3);
    icon.setGrey(false);
    EXPECT_EQ(hex(Seen(stage).at({100, 120})), hex(before));
}

TEST(Pictures, AreUnloadedWhenTheyFillTheMemory) {
    TestStage stage;
    for (auto ground : {"wall-wu", "wall-shu", "wall-free", "wall", "snow", "river", "plain", "palace",
                        "forest", "fire", "desert", "camp"}) {
        stage.show().add<Sprite>(std::string("ground/") + ground + "-back");
        stage.draw();
        stage.pass();
    }
    EXPECT_LT(stage.pictures.memory(), 128 << 20);
}

TEST(TextFields, PasswordsCannotBeRead) {
    TestStage stage;
    auto& field = stage.show().add<TextField>(Size{300, 60});
    field.position = {570, 320};
    field.password = true;
    auto look = [&](const char* text) {
        field.setText(text);
        return Seen(stage).pixels.colours;
    };
    EXPECT_TRUE(look("1234") == look("abcd"));
    EXPECT_FALSE(look("1234") == look("123"));
}

TEST(Updates, NewContentIsLoadedWhileShownPicturesStay) {
    // The update swaps two pictures on a texture page and changes a definition in the kit.
    Folder own;
    std::vector<std::filesystem::path> versions;
    for (int version : {1, 2}) {
        bool swapped = version == 2;
        auto folder = versions.emplace_back(own.path / std::to_string(version));
        std::filesystem::create_directories(folder / "layouts");
        constexpr auto index = R"({{"pictures": {{
            "icon/red": {{"file": "page.png", "scale": 1, "box": [0, 0, 40, 40], "rect": [{}, 0, 40, 40]}},
            "icon/green": {{"file": "page.png", "scale": 1, "box": [0, 0, 40, 40], "rect": [{}, 0, 40, 40]}}
            }}}})";
        std::ofstream(folder / "index.json") << fmt::format(index, swapped ? 40 : 0, swapped ? 0 : 40);
        Pixels page(80, 40);
        for (int y = 0; y < 40; ++y)
            for (int x = 0; x < 80; ++x)
                page.at(x, y) = (x < 40) != swapped ? Colour{255, 0, 0} : Colour{0, 255, 0};
        ASSERT_TRUE(writePicture(page, folder / "page.png"));
        std::ofstream(folder / "layouts/kit.txt") << "badge: Sprite w=" << (swapped ? 80 : 40) << "\n";
        std::ofstream(folder / "layouts/Row.txt")
            << "badge picture=icon/" << (swapped ? "green" : "red") << "\n";
    }
    TestStage stage(Stage::design, {}, {versions[0]});
    auto& scene = stage.show();
    auto show = [&](Vec place) {
        auto& row = scene.add(Layout::load("Row"));
        row.position = place;
        return row.children().front()->size.width;
    };
    EXPECT_EQ(show({100, 100}), 40);
    EXPECT_EQ(hex(Seen(stage).at({100, 100})), "ff0000");
    stage.content.use({versions[1]});
    EXPECT_EQ(show({200, 100}), 80);
    Seen seen(stage);
    EXPECT_EQ(hex(seen.at({100, 100})), "ff0000");
    EXPECT_EQ(hex(seen.at({200, 100})), "00ff00");
}

TEST(Pictures, RotatedPicturesShowNothingFromBeyondTheirEdges) {
    Renderer renderer("turned", {200, 200}, true);
    Pixels red(300, 300), clear(100, 100);
    std::ranges::fill(red.colours, Colour{255, 0, 0});
    std::ranges::fill(clear.colours, Colour{0, 0, 0, 0});
    renderer.upload(red); // the result is deleted at once, so the next picture reuses its area
    auto region = renderer.upload(clear);
    Canvas canvas(renderer);
    canvas.begin({1, 0, 0, -1, 100, 100});
    {
        auto turned = canvas.place(Transform::turn(20));
        canvas.pixels(*region, {100, 100}, 1, {-50, -50});
    }
    canvas.finish();
    EXPECT_TRUE(std::ranges::all_of(renderer.read().colours, [](Colour seen) { return seen.red < 3; }));
}

TEST(Texts, LinesBreakOnlyWhereAllowed) {
    TestStage stage;
    TextStyle style{.size = 20};
    struct Case {
        const char* text;
        float wrap, taken;
        std::vector<std::string_view> lines;
    } cases[] = {
        {"一二三四五", 0, 0, {"一二三四五"}},
        {"一二三四五", 60, 0, {"一二三", "四五"}},
        {"一二三，四五", 60, 0, {"一二", "三，四", "五"}},     // no line starts with a comma
        {"一二（三四）五", 60, 0, {"一二", "（三", "四）五"}}, // no line ends with an opening bracket
        {"一\n\n二三", 60, 0, {"一", "", "二三"}},
        {"一二三四", 60, 40, {"一", "二三四"}}, // the first 40 pixels of the first line are already taken
        {"一二三四", 60, 60, {"", "一二三", "四"}},
        {"go home now", 60, 0, {"go ", "home ", "now"}},
        {"，，，，，", 40, 0, {"，，", "，，", "，"}},
        {"", 60, 0, {""}},
    };
    for (auto& one : cases) EXPECT_EQ(lines(one.text, style, one.wrap, one.taken), one.lines) << one.text;

    Text text("一二\n三", style);
    EXPECT_EQ(text.size(), (Size{40, 48}));
    EXPECT_EQ(text.caret(1), (Vec{20, 24}));
    EXPECT_EQ(text.caret(3), (Vec{0, 0}));
    EXPECT_EQ(text.caret(99), (Vec{20, 0}));
    EXPECT_EQ(text.at({22, 30}), 1);
    EXPECT_EQ(text.at({100, 5}), 4);

    RichText rich(100);
    rich.append("一二三", style);
    auto icon = std::make_unique<Sprite>();
    icon->size = {30, 50};
    auto& shown = *icon;
    rich.append(std::move(icon));
    rich.append("四五", style, 8);
    EXPECT_EQ(rich.size, (Size{100, 74}));
    EXPECT_EQ(shown.position, (Vec{75, 49}));
    EXPECT_EQ(rich.child(8)->position, (Vec{0, 0}));
    auto copy = rich.clone();
    static_cast<RichText&>(*copy).append("六", style);
    EXPECT_EQ(copy->children().size(), 4);

    // An attached node that has no room in the line takes the last character with it.
    using Words = std::vector<std::string>;
    for (auto& [texts, lines] : {std::pair{Words{"一二三四？"}, Words{"一二三", "四？"}},
                                 {{"一二三四", "五"}, {"一二三四", "五"}}}) {
        RichText chat(100);
        for (auto& words : texts) chat.append(words, style);
        auto face = std::make_unique<Sprite>();
        face->size = {30, 24};
        chat.attach(std::move(face));
        ASSERT_EQ(chat.children().size(), 3);
        for (std::size_t line : {0, 1}) {
            auto& label = static_cast<Label&>(*chat.children()[line]);
            EXPECT_EQ(label.text(), lines[line]);
            EXPECT_EQ(label.position, (Vec{0, line ? 0.f : 24.f}));
        }
    }
}

TEST(Texts, LineSpacingIsTheDistanceBetweenLines) {
    TestStage stage;
    for (float line : {1.1f, 1.2f, 1.6f}) {
        TextStyle style{.size = 20, .line = line};
        // Line spacing does not affect a single line.
        EXPECT_EQ(Text("一", style).size(), (Size{20, 24})) << line;

        Text text("一\n\n二", style);
        RichText rich;
        rich.append("一\n\n二", style);
        EXPECT_FLOAT_EQ(text.size().height, 24 + 2 * 20 * line);
        EXPECT_FLOAT_EQ(rich.size.height, 24 + 2 * 20 * line);
        for (auto [character, label, low] : {std::tuple{0, 0, 2 * 20 * line}, {3, 1, 0.f}}) {
            EXPECT_NEAR(text.caret(std::size_t(character)).y, low, .001f) << line;
            EXPECT_NEAR(rich.children()[std::size_t(label)]->position.y, low, .001f) << line;
            EXPECT_EQ(text.at({3, low + 10}), character) << line;
        }
    }
}

TEST(Texts, TwoTextFieldsCanBeDrawnInOneFrame) {
    TestStage stage;
    auto& scene = stage.show();
    for (auto [x, colour] : {std::pair{200.f, Colour{255, 0, 0}}, {500.f, Colour{0, 0, 255}}}) {
        auto& field = scene.add<TextField>(Size{200, 80});
        field.position = {x, 300};
        field.margin = 0;
        field.placeholder = "●";
        field.placeholderStyle = {.size = 60, .colour = colour};
    }
    Seen seen(stage);
    EXPECT_EQ(hex(seen.at({130, 300})), "ff0000");
    EXPECT_EQ(hex(seen.at({430, 300})), "0000ff");
}

TEST(Atlas, NeverAssignsAnAreaTwice) {
    Atlas atlas(256, 256);
    std::mt19937 dice(7);
    struct Taken {
        int x, y, width, height;
    };
    std::vector<Taken> taken;
    std::vector<char> used(256 * 256);
    auto mark = [&](const Taken& one, char value) {
        for (int y = one.y; y < one.y + one.height; ++y)
            for (int x = one.x; x < one.x + one.width; ++x) {
                ASSERT_NE(used[std::size_t(y * 256 + x)], value);
                used[std::size_t(y * 256 + x)] = value;
            }
    };
    for (int i = 0; i < 5000; ++i) {
        int width = int(dice() % 60) + 1, height = int(dice() % 60) + 1;
        if (auto place = atlas.take(width, height)) {
            taken.push_back({place->first, place->second, width, height});
            ASSERT_LE(place->first + width, 256);
            ASSERT_LE(place->second + height, 256);
            mark(taken.back(), 1);
        } else {
            ASSERT_FALSE(taken.empty());
            std::swap(taken[dice() % taken.size()], taken.back());
            mark(taken.back(), 0);
            atlas.release(taken.back().x, taken.back().y, taken.back().width);
            taken.pop_back();
        }
    }
    for (auto& one : taken) atlas.release(one.x, one.y, one.width);
    EXPECT_TRUE(atlas.take(256, 256));
}
