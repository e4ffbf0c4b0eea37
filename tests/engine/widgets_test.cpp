// How widgets react to touches and keys, and which nodes a layout file creates.
#include <gtest/gtest.h>

#include <fstream>

#include "engine/label.h"
#include "engine/layout.h"
#include "engine/scroll.h"
#include "engine/textfield.h"
#include "engine/widget.h"
#include "tests/folder.h"
#include "tests/log.h"
#include "tests/stage.h"

using namespace engine;

namespace {

/// Adds a node in the middle of the stage.
template <class T>
T& inMiddle(Node& scene, std::unique_ptr<T> node) {
    node->anchor = {.5f, .5f};
    node->position = {570, 320};
    return scene.add(std::move(node));
}

std::unique_ptr<Node> block(Size size) {
    auto made = std::make_unique<Node>();
    made->size = size;
    return made;
}

/// A list with a button that counts its taps, and popups in front of it. Each popup has a button at the same
/// place, which closes the popup.
struct Popups {
    TestStage stage;
    Scene& scene = stage.show();
    ListView& list = scene.add<Window>().add<ListView>(Size{1140, 400});
    Button* counter;
    int taps = 0;

    Popups() {
        for (int i = 0; i < 3; ++i) list.append(block({1140, 400}));
        counter = &list.row(0)->add<Button>("kit/button");
        counter->position = {570, 200};
        counter->size = {300, 66};
        counter->fixed = true;
        counter->onTap = [this] { ++taps; };
        stage.pass();
    }
    Button& open() {
        auto& popup = scene.add<Window>();
        auto& close = popup.add<Button>("kit/button");
        close.position = {570, 200};
        close.onTap = [&popup] { popup.remove(); };
        stage.pass(.5);
        return close;
    }
    int popups() const { return int(scene.children().size()) - 1; }
    void tap(int times, double every) {
        for (; times > 0; --times) stage.tap(Vec{570, 200}), stage.pass(every - 2 * Stage::frameTime);
    }
};

/// A stage that finds the game's layouts and those that a test writes.
struct StageWithLayouts : Folder, TestStage {
    StageWithLayouts() : TestStage(design, {0, 0}, {path}) {
        std::filesystem::create_directories(path / "layouts");
        show();
    }
    void write(const std::string& name, const std::string& text) const {
        std::ofstream(path / "layouts" / (name + ".txt")) << text;
    }
};

} // namespace

TEST(Touches, AButtonReactsOnlyIfReleasedOnIt) {
    TestStage stage;
    auto& button = inMiddle(stage.show(), std::make_unique<Button>("kit/button", "kit/button-pressed"));
    int taps = 0;
    button.onTap = [&] { ++taps; };
    std::vector<TouchPhase> heard;
    button.onTouch = [&](const Touch& touch) { heard.push_back(touch.phase); };

    stage.press({570, 320});
    EXPECT_FLOAT_EQ(button.boundingBox().width, .9f * button.size.width);
    stage.move({572, 320}); // too small a movement to be reported
    stage.move({580, 320});
    stage.move({900, 320});
    stage.release({900, 320});
    EXPECT_EQ(taps, 0);
    EXPECT_FLOAT_EQ(button.boundingBox().width, button.size.width);
    EXPECT_EQ(
        heard, (std::vector{TouchPhase::Began, TouchPhase::Moved, TouchPhase::Moved, TouchPhase::Cancelled}));

    stage.tap(Vec{570 + button.size.width / 2 - 1, 320}); // still a tap, although the button shrinks
    EXPECT_EQ(taps, 1);
    for (auto phase : {TouchPhase::Began, TouchPhase::Ended})
        for (int finger : {0, 1}) stage.touches.finger(phase, {570, 320}, finger);
    stage.pass();
    EXPECT_EQ(taps, 2) << "two fingers press a button only once";
    button.setEnabled(false);
    stage.tap(button);
    EXPECT_EQ(taps, 2);

    button.setEnabled(true);
    button.onTap = [&] {
        button.onTap = nullptr;
        button.remove();
        ++taps;
    };
    stage.tap(button);
    EXPECT_EQ(taps, 3);
}

TEST(Touches, GoToTheLowestPriorityThenTheFrontNode) {
    TestStage stage;
    auto& scene = stage.show();
    auto layer = [&](int z, int priority) -> Node& {
        auto& node = scene.add(block(Stage::design), z, -1);
        node.touchable = true;
        node.priority = priority;
        return node;
    };
    Node &back = layer(1, -2), &middle = layer(2, 0), &front = layer(3, 0);
    Node& child = back.add(block({100, 100}));
    child.touchable = true;
    EXPECT_EQ(stage.touches.at({50, 50}), &child); // a child has its parent's priority
    EXPECT_EQ(stage.touches.at({500, 50}), &back);
    back.priority = 0;
    EXPECT_EQ(stage.touches.at({50, 50}), &front);
    front.visible = false;
    EXPECT_EQ(stage.touches.at({50, 50}), &middle);

    // Touches are clipped like drawing. A touch area can be larger than its node.
    middle.touchable = false;
    back.touchable = false;
    Node& window = scene.add(block({100, 100}), 5, -1);
    window.clips = true;
    Node& inside = window.add(block({20, 20}));
    inside.position = {90, 40};
    inside.touchable = true;
    inside.touchArea = {60, 60};
    EXPECT_EQ(stage.touches.at({75, 25}), &inside);
    EXPECT_NE(stage.touches.at({105, 50}), &inside);
}

TEST(QuickTaps, DoNotReachWhatAClosedPopupHasCovered) {
    struct Case {
        int taps;
        double every;
        int counted;
    };
    for (auto [taps, every, counted] : {Case{4, .06, 0}, {4, .15, 0}, {5, .25, 0}, {3, .4, 2}, {9, .15, 2}}) {
        Popups game;
        game.open();
        game.tap(taps, every);
        EXPECT_EQ(game.popups(), 0);
        EXPECT_EQ(game.taps, counted) << taps << " taps, one every " << every << " s";
    }
    Popups game; // the popup closes when a reply arrives, long after the tap
    Button& late = game.open();
    late.onTap = {};
    game.tap(1, 2);
    late.parent()->remove();
    game.tap(2, .1);
    EXPECT_EQ(game.taps, 0);
}

TEST(QuickTaps, CountIfTheyWereMeant) {
    Popups game;
    game.tap(4, .06);
    EXPECT_EQ(game.taps, 4) << "the same window";

    game.open();
    game.tap(1, .1);
    game.stage.tap(Vec{480, 200});
    EXPECT_EQ(game.taps, 5) << "another place";

    game.stage.pass(.5);
    game.open();
    game.tap(1, .1);
    game.stage.drag({570, 200}, {570, 300});
    float once = game.list.percent().y;
    EXPECT_GT(once, 0) << "scrolling";
    game.stage.drag({570, 200}, {570, 300});
    EXPECT_GT(game.list.percent().y, once + 5) << "the first touch has ended";

    for (int i = 0; i < 4; ++i) game.open().quick = i < 3;
    game.tap(1, .4);
    game.tap(3, .06);
    EXPECT_EQ(game.popups(), 0) << "popups that are tapped away in a row";
}

TEST(Lists, RowsKeepClearOfTheScrollBar) {
    TestStage stage;
    auto& list = inMiddle(stage.show(), std::make_unique<ListView>(Size{300, 300}));
    list.thumb = Stage::current().pictures.find("kit/thumb");
    for (float width : {290.f, 200.f}) list.append(block({width, 90}));
    stage.pass();
    EXPECT_LE(list.row(0)->boundingBox().right(), 292) << "a wide row";
    EXPECT_FLOAT_EQ(list.row(1)->boundingBox().middle().x, 150) << "a narrow row";
    list.thumb = {};
    list.append(block({320, 90}));
    stage.pass();
    EXPECT_FLOAT_EQ(list.row(2)->boundingBox().middle().x, 150) << "wider than a list without a scroll bar";
}

TEST(Lists, RowsKeepTheirOrderWhenOthersBeforeThemAreReplaced) {
    TestStage stage;
    ListView list({300, 300});
    std::vector<Node*> rows;
    for (int i = 0; i < 6; ++i) rows.push_back(&list.append(block({300, 90})));
    for (int i = 0; i < 3; ++i) list.removeRow(0);
    rows[2] = &list.insert(block({300, 90}), 0);
    for (int i = 0; i < 4; ++i) EXPECT_EQ(list.row(i), rows[i + 2]) << i;
}

TEST(Lists, DraggingScrollsInsteadOfTappingTheButton) {
    TestStage stage;
    auto& list = inMiddle(stage.show(), std::make_unique<ListView>(Size{300, 300}));
    list.gap = 10;
    int taps = 0, bottoms = 0, row = -1;
    for (int i = 0; i < 10; ++i) {
        auto& one = list.append(block({300, 90}));
        auto& button = one.add<Button>("kit/button");
        button.position = {150, 45};
        button.size = {100, 60};
        button.onTap = [&] { ++taps; };
    }
    list.onScroll = [&](Scroll what) { bottoms += what == Scroll::ToBottom; };
    list.onRow = [&](int place) { row = place; };
    stage.pass();
    EXPECT_FLOAT_EQ(list.inner().size.height, 990);
    EXPECT_FLOAT_EQ(list.percent().y, 0);

    stage.tap(*list.row(1)->children()[0]);
    EXPECT_EQ(taps, 1);
    float before = list.inner().position.y;
    stage.drag({570, 320}, {570, 420});
    EXPECT_EQ(taps, 1);
    EXPECT_NEAR(list.inner().position.y - before, 100, 20);
    stage.pass(1);
    EXPECT_NEAR(list.inner().position.y - before, 100, 20); // no flick: the finger stopped first

    stage.tap(Vec{430, 320}); // beside the button
    EXPECT_EQ(row, 2);

    // After a flick the list keeps moving to its end, which is reported.
    for (int i = 0; i < 4; ++i) stage.drag({570, 200}, {570, 440}, .05, false);
    stage.pass(3);
    EXPECT_NEAR(list.percent().y, 100, .1);
    EXPECT_GE(bottoms, 1);

    // Appending a row does not move the others.
    list.toStart();
    Vec place = list.row(0)->toStage(Vec{});
    list.append(block({300, 90}));
    stage.pass();
    EXPECT_EQ(list.row(0)->toStage(Vec{}), place);
    list.removeRow(0);
    stage.pass();
    EXPECT_EQ(list.count(), 10);
    EXPECT_FLOAT_EQ(list.row(0)->toStage(Vec{}).y, place.y);
}

TEST(Lists, PagesTurnBySwipesAndByCode) {
    TestStage stage;
    auto& pages = inMiddle(stage.show(), std::make_unique<PageView>(Size{400, 300}));
    std::vector<int> turned;
    pages.onTurn = [&](int page) { turned.push_back(page); };
    for (int i = 0; i < 3; ++i) pages.append(block({400, 300}));
    pages.turnTo(0);
    stage.drag({700, 320}, {450, 320});
    stage.pass(.5);
    EXPECT_FLOAT_EQ(pages.inner().position.x, -400);
    stage.drag({570, 320}, {540, 320}); // too short to turn the page
    stage.pass(.5);
    pages.turnTo(2, 0);
    EXPECT_FLOAT_EQ(pages.inner().position.x, -800);
    EXPECT_EQ(turned, (std::vector{0, 1, 2}));
    EXPECT_EQ(pages.shown(), 2);
}

TEST(Lists, TheMouseWheelScrollsListsAndTurnsPages) {
    TestStage stage;
    auto& scene = stage.show();
    auto& pages = inMiddle(scene, std::make_unique<PageView>(Size{400, 300}));
    for (int i = 0; i < 3; ++i) pages.append(block({400, 300}));
    auto& list = pages.page(0)->add<ListView>(Size{400, 300});
    for (int i = 0; i < 3; ++i) list.append(block({400, 200}));
    stage.pass();
    auto roll = [&](Vec notches) {
        Node* node = &list;
        while (node && !node->wheelTurned(notches)) node = node->parent();
        return node;
    };
    float top = list.inner().position.y;
    EXPECT_EQ(roll({0, -1}), &list);
    stage.pass();
    roll({0, -1}); // while the first scroll is still running
    stage.pass(.5);
    EXPECT_FLOAT_EQ(list.inner().position.y, top + 180);
    roll({0, 9});
    stage.pass(.5);
    EXPECT_FLOAT_EQ(list.inner().position.y, top);

    // If the whole list is visible, the wheel turns the page instead.
    list.removeRow(0);
    list.removeRow(0);
    stage.pass();
    EXPECT_EQ(roll({0, -1}), &pages);
    EXPECT_EQ(pages.shown(), 1);
    roll({0, 1});
    roll({0, 1});
    EXPECT_EQ(pages.shown(), 0);
}

TEST(TextFields, AcceptTypedAndComposedText) {
    TestStage stage;
    auto& scene = stage.show();
    auto& field = inMiddle(scene, std::make_unique<TextField>(Size{300, 60}, "kit/text-field"));
    field.limit = 4;
    std::string done;
    field.onDone = [&](const std::string& text) { done = text; };

    stage.tap(field);
    ASSERT_EQ(stage.typist(), &field);
    stage.typist()->typed("云中");
    stage.typist()->composes("jun", 3);
    stage.typist()->pressed(Key::Backspace); // during composition, the input method handles this key
    EXPECT_EQ(field.text(), "云中");
    stage.typist()->typed("君");
    stage.typist()->pressed(Key::Left);
    stage.typist()->pressed(Key::Backspace);
    EXPECT_EQ(field.text(), "云君");
    stage.typist()->typed("梦泽客");
    EXPECT_EQ(field.text(), "云梦泽君");
    stage.typist()->composes("ke", 2);
    stage.tap(Vec{20, 20});
    EXPECT_EQ(stage.typist(), nullptr);
    EXPECT_EQ(done, "云梦泽君");

    field.focus();
    stage.typist()->pressed(Key::Backspace);
    EXPECT_EQ(field.text(), "云梦君") << "the composition has ended with the typing";

    // A field can be removed while the player types into it.
    done.clear();
    field.remove();
    EXPECT_EQ(stage.typist(), nullptr);
    EXPECT_EQ(done, "");
}

TEST(TextFields, TabMovesToTheNextVisibleField) {
    TestStage stage;
    auto& form = stage.show();
    TextField* fields[3];
    for (auto& field : fields) field = &form.add<TextField>(Size{300, 60});
    fields[1]->visible = false;
    fields[0]->focus();
    for (int next : {2, 0}) {
        stage.typist()->pressed(Key::Tab);
        EXPECT_EQ(stage.typist(), fields[next]);
    }
    fields[0]->pressed(Key::Enter);
    EXPECT_EQ(stage.typist(), nullptr);
}

TEST(Layouts, LinesOfAFileBecomeNodes) {
    StageWithLayouts stage;
    stage.write(
        "row",
        "layout w=400 h=90\n"
        "seat: place w=80 h=80\n"
        "    number label_level left+4,bottom+10 left text=@level@\n"
        "seat img_head 45,45 level=Lv.24 touch\n"
        "seat img_other 145,45\n"
        "caption name 200,45 left gold size=26 text=\"赵 云\"\n"
        "panel box 300,10 w=full-320 h=full\n"
        "    kit/button 7 right-10,top-5 right top w=40\n"
        "timeline fade\n"
        "    box 0 opacity=0\n"
        "    box 0.2-0.4 opacity=255\n"
        "    name 0-0.5 opacity=0 tint=#000000 ease=in\n"
        "    7 0.25 hidden\n");
    Log log;
    auto row = Layout::load("Image/some/row.json");
    ASSERT_TRUE(row);
    EXPECT_EQ(row->size, (Size{400, 90}));
    auto level = row->find<Label>("label_level");
    ASSERT_TRUE(level);
    EXPECT_EQ(level->text(), "Lv.24");
    EXPECT_EQ(level->position, (Vec{-36, -30})); // children of a picture are placed from its middle
    EXPECT_TRUE(row->find("img_other")->children().empty());
    EXPECT_EQ(row->find<Label>("name")->text(), "赵 云");
    EXPECT_EQ(row->find<Label>("name")->style().colour, (Colour{255, 223, 142}));
    EXPECT_EQ(row->find("box")->size, (Size{80, 90}));
    EXPECT_EQ(row->find("box")->child(7)->boundingBox().right(), 70);
    EXPECT_EQ(log.text(), "");

    // A cloned row is independent of the original.
    auto copy = row->clone();
    copy->find<Label>("name")->setText("马超");
    EXPECT_EQ(row->find<Label>("name")->text(), "赵 云");

    auto& shown = static_cast<Layout&>(stage.scene()->add(std::move(copy)));
    bool done = false;
    EXPECT_TRUE(shown.play("fade", [&] { done = true; }));
    EXPECT_FLOAT_EQ(shown.find("box")->opacity, 0); // at once, not only in the next frame
    for (int i = 0; i < 20; ++i) stage.frame();
    EXPECT_FALSE(shown.find("box")->child(7)->visible);
    EXPECT_NEAR(shown.find("name")->tint.red, shown.find("name")->opacity, 1) << "both with the same ease";
    EXPECT_FALSE(done);
    for (int i = 0; i < 20; ++i) stage.frame();
    EXPECT_TRUE(done);
    EXPECT_FLOAT_EQ(shown.find("name")->opacity, 0);
    EXPECT_FLOAT_EQ(shown.find("box")->opacity, 255);
}

TEST(Layouts, BrokenLayoutsAreHarmless) {
    StageWithLayouts stage;
    std::string deep;
    for (int i = 0; i < 2000; ++i) deep += std::string(std::size_t(i) * 4, ' ') + "panel\n";
    stage.write("deep", deep);
    stage.write("itself", "again: panel\n    again\n    again\nagain\nlayout/itself\n");
    stage.write(
        "faulty",
        "caption good 10,10 text=好\n"
        "nonsense 10,10\n"
        "icon/没有 10,10\n"
        "caption 10,10 size=big w= colour=red shiny\n"
        "list hidden\n"
        "      caption 1,1 text=\"open\n"
        "timeline\n    who\n"
        "@\n=\n:\n\xff\xfe\n");
    for (auto [name, most] : {std::pair{"deep", 2}, {"itself", 3}, {"faulty", 20}}) {
        Log log;
        auto made = Layout::load(name);
        ASSERT_TRUE(made) << name;
        stage.scene()->add(std::move(made));
        stage.frame();
        EXPECT_GE(log.lines.size(), 1u) << name;
        EXPECT_LE(int(log.lines.size()), most) << log.text();
    }
    EXPECT_TRUE(stage.scene()->find("good"));
    Log log;
    EXPECT_FALSE(Layout::load("Image/missing.json"));
    EXPECT_EQ(log.lines.size(), 1u);
}

TEST(Layouts, MisspelledWordsAreLoggedOnEveryKindOfLine) {
    StageWithLayouts stage;
    stage.write("typos", "layout w=40 hihgt=90\npanel box widht=9\ntimeline fade\n    box 0-1 opactiy=0\n");
    Log log;
    EXPECT_TRUE(Layout::load("typos"));
    for (const char* word : {"hihgt", "widht", "opactiy"})
        EXPECT_NE(log.text().find(word), std::string::npos);
}

TEST(Layouts, AllLayoutsOfTheGameLoadWithoutErrors) {
    TestStage stage;
    stage.show();
    Log log;
    for (auto& file : std::filesystem::recursive_directory_iterator("content/layouts")) {
        std::string name = file.path().stem().string();
        if (file.path().extension() != ".txt" || name == "kit") continue;
        EXPECT_TRUE(Layout::load(name));
        stage.pictures.purge();
    }
    EXPECT_EQ(log.text(), "");
}
