// Figures: movements and their events, nodes attached to bones, and broken rigs.
#include <cstdlib>
#include <fstream>
#include <future>
#include <thread>

#include "engine/figure.h"
#include "engine/image.h"
#include "engine/shape.h"
#include "engine/sprite.h"
#include "tests/folder.h"
#include "tests/log.h"
#include "tests/stage.h"

using namespace engine;

namespace {

/// A content folder for the test: figures with two bones and one part.
struct Workshop : Folder, Log {
    Workshop() {
        std::filesystem::create_directories(path / "rigs");
        write("index.json", R"({
            "figures": {
                "one": {"file": "one.png", "scale": 2, "size": 2, "rig": "arm", "slots": [["hand", 0, 0, 20, 40, 10, 40]]},
                "two": {"file": "two.png", "scale": 1, "size": 4, "rig": "arm", "slots": [["hand", 0, 0, 10, 10, 0, 0]]}},
            "skeletons": {"both": [["swing_1", "one", "swing"], ["walk_2", "two", "walk", "once"]],
                          "lame": [["swing", "two", "walk"]]},
            "paths": {"Image/one/one.ExportJson": "one", "Image/both.ExportJson": "both"}})");
        write("rigs/arm.json", R"({
            "bones": [{"name": "body", "parent": -1, "x": 0, "y": 10, "r": 0, "sx": 1, "sy": 1, "a": 1},
                      {"name": "hand", "parent": 0, "x": 5, "y": 0, "r": 0, "sx": 1, "sy": 1, "a": 1}],
            "movements": [
                {"name": "swing", "length": 0.5, "loop": false,
                 "events": [{"time": 0.2, "name": "blow", "bone": 1}, {"time": 0.5, "name": "late", "bone": 0}],
                 "tracks": [{"bone": 0, "what": "r", "keys": [[0, 0, "linear"], [0.5, 360, "linear"]]}]},
                {"name": "walk", "length": 0.3, "loop": true, "events": [{"time": 0, "name": "step", "bone": 0}],
                 "tracks": [{"bone": 1, "what": "x", "keys": [[0, 0, "linear"], [0.3, 30, "linear"]]}]}]})");
    }
    void write(const char* name, std::string_view text) { std::ofstream(path / name) << text; }
};

struct Watched {
    Figure& figure;
    std::string told;
    explicit Watched(Figure& figure) : figure(figure) {
        figure.onMovement = [this](MovementEvent what, auto& name) { told += "><o"[int(what)] + name + " "; };
        figure.onEvent = [this](auto& event, auto& bone) { told += event + "@" + bone + " "; };
    }
    std::string take() { return std::exchange(told, {}); }
};

struct WithoutDisplay {
    WithoutDisplay() {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
    }
    ~WithoutDisplay() {
        unsetenv("SDL_VIDEODRIVER");
        unsetenv("SDL_AUDIODRIVER");
    }
};

/// A stage whose files are loaded by background threads, as for a player.
struct PlayersStage : WithoutDisplay, Stage {
    PlayersStage() : Stage({.title = "test", .content = {"build/content", "content"}, .clock = {}}) {
        replaceAll(std::make_unique<Scene>());
    }
};

} // namespace

TEST(Figures, MovementsAndTheirEventsAreReportedInOrder) {
    Workshop workshop;
    TestStage stage({1140, 640}, {0, 0}, {workshop.path});
    auto& figure = stage.show().add<Figure>("Image/one/one.ExportJson");
    Watched watched(figure);
    EXPECT_EQ(figure.movementCount(), 2);
    EXPECT_TRUE(figure.play("swing"));
    EXPECT_EQ(watched.take(), ">swing ");
    stage.pass(.2);
    EXPECT_EQ(watched.take(), "blow@hand ");
    stage.pass(.3);
    EXPECT_EQ(watched.take(), "late@body <swing ");
    stage.pass(1);
    EXPECT_EQ(watched.take(), "");
    EXPECT_TRUE(figure.play(1));
    stage.pass(.6);
    EXPECT_EQ(watched.take(), ">walk step@body owalk step@body owalk ");

    // Plays the movement from frame 18 at double speed, then stops the figure at frame 3.
    figure.pace = 2;
    figure.play("swing");
    figure.playFrom(18);
    stage.pass(.1);
    EXPECT_EQ(watched.take(), ">swing late@body <swing ");
    figure.stopAt(3);
    stage.pass(1);
    EXPECT_EQ(watched.take(), "");
    figure.pace = 1;

    // A movement that is started while the figure is paused plays after the pause.
    figure.paused = true;
    figure.play("swing");
    stage.pass(1);
    EXPECT_EQ(watched.take(), ">swing ");
    figure.paused = false;
    stage.pass(.2);
    EXPECT_EQ(watched.take(), "blow@hand ");

    // An unknown movement changes nothing, but its end is reported.
    EXPECT_FALSE(figure.play("dance"));
    EXPECT_EQ(figure.movement(), "swing");
    stage.pass();
    EXPECT_EQ(watched.take(), "<dance ");
    stage.pass(.3);
    EXPECT_EQ(watched.take(), "late@body <swing ");

    // After a switch to another skeleton, its movement of the same name continues with the later events.
    figure.setFigure("lame");
    figure.play("swing");
    stage.pass(.1);
    figure.setFigure("one");
    stage.pass(.2);
    EXPECT_EQ(watched.take(), ">swing step@body blow@hand ");
    // These include the first events of a new loop, and the events at the frame of a jump.
    figure.setFigure("lame");
    figure.pace = 1.1f;
    figure.play("swing");
    stage.pass(17 * Stage::frameTime);
    EXPECT_EQ(watched.take(), ">swing step@body oswing ");
    figure.setFigure("lame");
    stage.pass();
    figure.pace = 1;
    figure.playFrom(12);
    figure.setFigure("one");
    stage.pass();
    EXPECT_EQ(watched.take(), "step@body blow@hand ");

    // A callback may start another movement or remove the figure.
    figure.onMovement = [&](MovementEvent what, auto& name) {
        if (what == MovementEvent::Complete) figure.play("walk");
        if (what == MovementEvent::LoopComplete) figure.remove();
        watched.told += name + " ";
    };
    Handle<Figure> alive = figure;
    figure.play("swing");
    stage.pass(.5);
    EXPECT_EQ(watched.take(), "swing blow@hand late@body walk swing ");
    EXPECT_TRUE(alive);
    stage.pass(.5);
    EXPECT_EQ(watched.take(), "step@body walk ");
    EXPECT_FALSE(alive);
    EXPECT_TRUE(workshop.lines.empty());
}

TEST(Figures, AttachedNodesFollowTheirBones) {
    Workshop workshop;
    TestStage stage({1140, 640}, {0, 0}, {workshop.path});
    auto& figure = stage.show().add<Figure>("one");
    figure.position = {100, 100};
    figure.scale = {-1, 1};
    EXPECT_EQ(figure.bone("hand"), (Vec{10, 20}));
    EXPECT_EQ(figure.bone("foot"), std::nullopt);
    EXPECT_EQ(figure.area(), (Rect{5, 20, 10, 20}));

    auto bar = std::make_unique<Node>();
    bar->position = {0, 3};
    Handle<Node> hung = figure.attach(std::move(bar), "hand", 7, 42);
    EXPECT_EQ(figure.child(42), hung.get());
    EXPECT_EQ(hung->position, (Vec{10, 23}));
    figure.play("walk");
    figure.playFrom(9); // halfway: the hand has moved by 15 units in the rig, which are 30 in the figure
    EXPECT_NEAR(hung->position.x, 40, .01);
    EXPECT_NEAR(hung->toStage(Vec{}).x, 60, .01);
    // The attached node can be moved, and is cloned with the figure.
    hung->position.y += 10;
    auto copy = figure.clone();
    stage.scene()->add(std::move(copy)).tag = 2;
    stage.pass(.1);
    auto& other = *stage.scene()->child<Figure>(2);
    EXPECT_NEAR(hung->position.x, 60, .01);
    EXPECT_NEAR(hung->position.y, 33, .01);
    EXPECT_NEAR(other.child(42)->position.x, 60, .01);
    EXPECT_EQ(other.movement(), "walk");

    // After a switch to another figure, the movement continues and the node follows the new bones.
    figure.setFigure("two");
    EXPECT_EQ(figure.movement(), "walk");
    EXPECT_NEAR(hung->position.x, 120, .01);
    EXPECT_NEAR(hung->position.y, 53, .01);
    // A callback of the figure may remove the attached node.
    figure.onMovement = [&](MovementEvent, auto&) {
        if (hung) hung->remove();
    };
    stage.pass(.3);
    EXPECT_FALSE(hung);
    EXPECT_EQ(figure.children().size(), 0);
}

TEST(Figures, MovementsBlendIntoEachOther) {
    Workshop workshop;
    TestStage stage({1140, 640}, {0, 0}, {workshop.path});
    auto& figure = stage.show().add<Figure>("one");
    figure.play("swing");
    stage.pass(.4); // the body has turned by 288 degrees: it must go on to 360, not back to 0
    Vec before = *figure.bone("hand");
    figure.play("walk");
    EXPECT_LT((*figure.bone("hand") - before).length(), .01);
    for (int i = 0; i < 8; ++i) {
        stage.pass();
        Vec now = *figure.bone("hand");
        EXPECT_LT((now - before).length(), 8) << i;
        before = now;
    }
    EXPECT_NEAR(before.y, 20, .01);
}

TEST(Figures, SkeletonsPlayMovementsUnderTheirOwnNames) {
    Workshop workshop;
    TestStage stage({1140, 640}, {0, 0}, {workshop.path});
    auto& figure = stage.show().add<Figure>("Image/both.ExportJson");
    Watched watched(figure);
    EXPECT_FALSE(figure.play("swing"));
    EXPECT_TRUE(figure.play("walk_2")); // `walk` loops, but `walk_2` plays it only once
    EXPECT_EQ(figure.bone("hand"), (Vec{20, 40}));
    stage.pass(.5);
    EXPECT_EQ(watched.take(), ">walk_2 step@body <walk_2 ");
    auto courses = stage.figures.movements("both");
    ASSERT_EQ(courses.size(), 2);
    EXPECT_FALSE(courses[1].loops);
    EXPECT_EQ(courses[0].events[0].second, "blow");
}

TEST(Figures, BrokenRigsAreHarmlessAndLoggedOnce) {
    Workshop workshop;
    workshop.write("index.json", R"({"figures": {
        "no-rig": {"file": "none.png", "rig": "none", "slots": [["a", 0, 0, 1, 1, 0, 0]]},
        "cut-rig": {"file": "none.png", "rig": "cut", "slots": 7},
        "odd-rig": {"file": "none.png", "size": 1, "rig": "odd", "slots": [["a", 0, 0, 9, 9], ["none", 1], 3, ["b"]]}},
        "skeletons": {"lost": [["x", "nobody", "swing"], ["y", "odd-rig", "fly"], 5]}})");
    workshop.write("rigs/cut.json", R"({"bones": [{"name": "a")");
    workshop.write("rigs/odd.json", R"({
        "bones": [{"name": "a", "parent": 0, "x": 1e30, "r": "x"}, {"name": "b", "parent": 5}, {"name": "c", "parent": -9}, 8],
        "movements": [{"name": "m", "length": -3, "loop": true, "events": [{"time": 1e9, "bone": 77}, 3],
            "tracks": [{"bone": 99, "what": "x", "keys": [[0, 1]]}, {"bone": 0, "what": "q", "keys": [[0, 1]]},
                       {"bone": 0, "what": "r", "keys": []},
                       {"bone": 1, "what": "sx", "keys": [[2, 1, "?"], [1, 0, "in"], [1, 5, "in"], "k"]}]}, 4]})");
    TestStage stage({1140, 640}, {0, 0}, {workshop.path});
    auto& scene = stage.show();
    for (auto name : {"nobody", "", "no-rig", "cut-rig", "odd-rig", "lost"}) {
        auto& figure = scene.add<Figure>(name);
        figure.play(0);
        figure.playFrom(-5);
        figure.setLook(Look::Frozen);
        figure.opacity = 100;
        figure.attach(std::make_unique<Node>(), "a");
    }
    std::vector<std::string> loaded;
    stage.figures.load({"odd-rig", "nobody", "lost"}, [&](auto& name) { loaded.push_back(name); });
    stage.pass(.5);
    stage.look("test-broken-figures");
    EXPECT_EQ(loaded, (std::vector<std::string>{"odd-rig", "nobody", "lost"}));
    EXPECT_GT(workshop.lines.size(), 3);
    EXPECT_LT(workshop.lines.size(), 12); // each fault is logged only once
}

TEST(Figures, LoadInTheBackground) {
    Log log;
    std::vector<std::string> names{"guanyu", "nobody", "nanzhu_zs", "Image/nowhere.ExportJson", "zhaoyun"},
        loaded;
    {
        PlayersStage stage;
        stage.figures.load(names, [&](auto& name) { loaded.push_back(name); });
        EXPECT_TRUE(loaded.empty());
        for (int i = 0; i < 2000 && loaded.size() < names.size(); ++i) {
            stage.frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        stage.figures.load({"caocao", "liubei", "sunquan"}); // the stage closes before they are loaded
    }
    EXPECT_EQ(loaded, names);
    EXPECT_TRUE(log.lines.empty()) << log.lines.front();
}

/// Textures belong to the renderer, which only the main loop may use.
TEST(Pictures, TexturesAreFreedOnlyByTheMainLoop) {
    PlayersStage stage;
    // Keeps all threads busy, so that the portrait is closed before one of them can read it.
    std::promise<void> closed;
    std::shared_future<void> wait(closed.get_future());
    for (int i = 0; i < 4; ++i) {
        auto slow = std::make_shared<Picture::Image>();
        slow->sheet = std::make_shared<Sheet>([wait] {
            wait.wait();
            return std::optional<Pixels>();
        });
        stage.pictures.load({Picture(slow)}, {});
    }
    stage.scene()->add<Sprite>("portrait/guanyu");
    stage.draw();
    stage.replaceAll(std::make_unique<Scene>());
    stage.frame();
    stage.pictures.purge();
    std::size_t shown = stage.pictures.memory(), now = shown;
    closed.set_value();
    for (int i = 0; i < 2000 && now == shown; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        ASSERT_EQ(stage.pictures.memory(), now) << "freed between two frames";
        stage.frame();
        now = stage.pictures.memory();
    }
    EXPECT_LT(now, shown);
}

TEST(Figures, AllFiguresOfTheGameLoadAndHaveAReasonableSize) {
    Log log;
    TestStage stage;
    auto& scene = stage.show();
    std::ifstream file(stage.content.file("index.json"));
    auto index = Json::parse(std::string(std::istreambuf_iterator(file), {}));
    ASSERT_TRUE(index);
    for (auto kind : {"figures", "skeletons"})
        for (auto& [name, facts] : (*index)[kind].fields()) {
            auto& figure = scene.add<Figure>(name);
            Rect all;
            for (auto& course : stage.figures.movements(name)) {
                figure.play(course.movement);
                for (int frame = 0; frame <= int(course.seconds * 60); frame += 3) {
                    figure.stopAt(frame);
                    all = all.joined(figure.area());
                }
            }
            EXPECT_TRUE(!all.empty() && all.width < 3000 && all.height < 2000)
                << name << " " << all.width << " x " << all.height;
            figure.remove();
        }
    EXPECT_TRUE(log.lines.empty()) << log.lines.front();
}
