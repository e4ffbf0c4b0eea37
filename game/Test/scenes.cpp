// The base class of the test scenes, and the small ones: dialogues, scene files, roads, and a menu for the
// card battle.
#include "game/Test/scenes.h"

#include <charconv>

#include "engine/log.h"
#include "game/Common/StackScene.h"
#include "game/Fight/ground.h"
#include "game/Fight_New/Scene_Manger.h"
#include "game/Main/CountryWar/CountryWarData.h"
#include "game/Retired/numbered.h"
#include "game/Scene/doors.h"

using namespace engine;

namespace developer {

TestColumn::TestColumn(std::string_view title) : Screen("TestColumn"), field(widget("Panel_field")) {
    setText("Label_title", title);
    onTap("btn_back", [this] { remove(); });
}

void TestColumn::item(std::string_view words, std::function<void()> tapped) {
    constexpr Vec first{50, 540};
    constexpr float step = 50;
    Node& line = add(Layout::load("TestItem"));
    line.position = first - Vec{0, step * float(items++)};
    View(line).setText("Label_item", words);
    View(line).onTap("Image_item", std::move(tapped), false);
}

TextField& TestColumn::input(std::string_view placeholder) {
    auto& typed = widget<TextField>("TextField_input");
    typed.visible = true;
    typed.placeholder = placeholder;
    return typed;
}

namespace {

struct TalkTest : TestColumn {
    TalkTest() : TestColumn("TalkTest") {
        item("TalkTest", [this, &typed = input("input TalkID")] {
            const char *begin = typed.text().data(), *end = begin + typed.text().size();
            std::int64_t id = 0;
            if (std::from_chars(begin, end, id).ptr != end || id <= 0) return log("输入错误");
            story::createHeroTalkUI(life, TalkId(id));
        });
    }
};

class ScenceTest : public TestColumn {
public:
    ScenceTest() : TestColumn("ScenceTest") {
        item("ScenceTest", [this, &typed = input("Scence FIle")] { load("publish/" + typed.text()); });
        item("Run", [this] {
            if (!ground) return log("没有加载场景");
            if (wave == fight::MaxWaves) return log("场景到头了");
            ++wave;
            ground->PlaySceneEnter();
            log("Run");
        });
    }

private:
    void load(const std::string& file) {
        field.removeChildren();
        wave = 1;
        if (Layout::load(file)) ground = field.add<fight::Ground>(file);
    }

    Handle<fight::Ground> ground;
    int wave = 1;
};

retired::numbered::Graph roadGraph() {
    using namespace retired::numbered;
    Graph graph(1);
    auto add = [&](Table one) {
        graph.push_back(std::move(one));
        return Reference{graph.size() - 1};
    };
    Table all;
    for (const war::CityRoadNode& city : war::cities()) {
        Table roads;
        for (const war::CityRoadTarget& road : city.TarGetArrs) {
            Table bends;
            for (Vec bend : road.Points) bends.sequence.push_back(add({{double(bend.x), double(bend.y)}}));
            roads.sequence.push_back(
                add({.keyed = {{"TarNode", double(road.TarNode.value)}, {"Points", add(bends)}}}));
        }
        all.sequence.push_back(
            add({.keyed = {{"CurNode", double(city.CurNode.value)}, {"TarGetArrs", add(roads)}}}));
    }
    graph[0] = all;
    return graph;
}

/// Writes the roads between the cities of the war to a file in the working directory. The game itself reads
/// them from `tables/cityroad_edit.json`.
struct RoadTest : TestColumn {
    RoadTest() : TestColumn("cityroad_edit") {
        item("Initcityroad_editData", [] {
            std::string error = retired::numbered::save(roadGraph(), "cityroad_edit.cwr");
            log("Initcityroad_editData {}", error.empty() ? "ok" : error);
        });
    }
};

class FightTest : public TestColumn {
public:
    FightTest() : TestColumn("卡牌战斗") {
        Stage::current().pictures.purge();
        item("FightTest", [this] { enter(cardfight::testTeam); });
        item("FightTest 五将", [this] { enter(cardfight::fullTeam); });
    }

private:
    void enter(const cardfight::Team& team) {
        manager.CreateScene(
            cardfight::Scene_Type::Type_Base, std::make_unique<cardfight::Scene_FightUIObj>());
        manager.InitScenceData(team);
        manager.EnterBaseScene();
    }

    cardfight::Scene_Manger manager;
};

} // namespace

void createTestTalk(Life&) { PushUILayer<TalkTest>(testSceneTag); }
void createTestScence(Life&) { PushUILayer<ScenceTest>(testSceneTag); }
void Initcityroad_editData(Life&) { PushUILayer<RoadTest>(testSceneTag); }
void createTestFight(Life&) { PushUILayer<FightTest>(testSceneTag); }

} // namespace developer
