// A test scene with samples of figures, shaders and layouts, shown where a battle shows its fighters. The
// engine is 2D, so samples that show a 3D rotation only imitate it, by scaling.
#include <cmath>
#include <numbers>
#include <queue>
#include <stack>

#include "engine/json.h"
#include "engine/log.h"
#include "game/Common/StackScene.h"
#include "game/Common/colors.h"
#include "game/Common/figures.h"
#include "game/Common/looks.h"
#include "game/Fight/effects.h"
#include "game/Fight/ground.h"
#include "game/Test/scenes.h"

using namespace engine;

namespace developer {
namespace {

constexpr std::int64_t testResource = 501;
constexpr double turnTime = 2;
constexpr float pi = std::numbers::pi_v<float>;

/// The apparent height of a figure that leans back by an angle, as a fraction of its real height.
float leaning(float degrees) { return std::cos(degrees * pi / 180); }

Action flipping(float height) {
    return forever(
        tween(turnTime, [height](Node& node, float t) { node.scale.y = height * std::cos(t * pi); }));
}

void JsonTest() {
    constexpr const char* text =
        "[1,0.009999999776482582,[100,1000,100.220,1.50,1.880,1.50,1.600000023841858]]";
    log("{}", text);
    Json body = *Json::parse(text);
    log("{}", body[0].serialized());
    log("{} {}", body[1].serialized(), body[1].number().value_or(0));
    log("{}", body[2].serialized());
}

void Teststl() {
    std::queue<int> first({100, 1000, 1000});
    std::stack<int> last({111, 2222, 33333});
    for (; !first.empty(); first.pop()) log("{}", first.front());
    log("nothing");
    for (; !last.empty(); last.pop()) log("{}", last.top());
}

class TestScence : public TestColumn {
public:
    TestScence()
        : TestColumn("TestScence"),
          ground(field.add<fight::Ground>("publish/Scene_duoyi_reversal.json")),
          layer(ground.addNode(std::make_unique<Node>())) {
        layer.position = {230, -20}; // beside the column of menu items, and below the title
        layer.scale = {.85f, .85f};
        sample("Test_Par_file", &TestScence::Test_Par_file);
        sample("Test_UI_file", &TestScence::Test_UI_file);
        sample("TestAnimation_file", &TestScence::TestAnimation_file);
        sample("TestAnimation", &TestScence::TestAnimation);
        sample("TestSharder", &TestScence::TestSharder);
        item("JsonTest", JsonTest);
        item("Teststl", Teststl);
    }

private:
    void sample(std::string_view words, void (TestScence::*show)()) {
        item(words, [this, show] {
            layer.removeChildren();
            (this->*show)();
        });
    }

    Figure& testFigure(Vec place) {
        Figure& figure = layer.add(CreatAnimateByResID(testResource));
        figure.position = place;
        return figure;
    }

    static void playInTurn(Figure& figure, std::size_t turn = 0) {
        static constexpr int movements[]{1, 4, 6};
        figure.onMovement = [&figure, turn](MovementEvent what, const std::string&) {
            if (what != MovementEvent::Start) playInTurn(figure, (turn + 1) % std::size(movements));
        };
        figure.play(movements[turn]);
    }

    void Test_Par_file() { GetAnimationByName(layer, "StrengthenEquip_effect_01", "qianghua05", {200, 250}); }

    void Test_UI_file() { layer.add(Layout::load("Image/NetworkLoading.json")).run(fadeTo(2, 150)); }

    void TestAnimation_file() {
        constexpr Vec middle{400, 320};
        constexpr float ringScale = 3; // at its normal size the ring would be covered by the square
        auto& ring = layer.add<Figure>("xuanzhuan");
        ring.position = middle;
        ring.play(0);
        ring.scale.x = ringScale;
        ring.run(flipping(ringScale * leaning(70)));
        auto& square = layer.add<Sprite>("Log//white-512x512.png");
        square.position = middle;
        square.size = {128, 128};
        square.tint = COLOR_Blue;
        square.run(flipping(1));
        playInTurn(testFigure({200, 250}));
    }

    void TestAnimation() {
        Figure& figure = testFigure({480, 320});
        playInTurn(figure);
        figure.run(forever(sequence(scaleTo(turnTime, Vec{1, leaning(60)}), scaleTo(turnTime, 1))));
        figure.onEvent = [this, &figure](const std::string& event, const std::string&) {
            using namespace fight::FrameEvent_Key;
            if (event == Event_Vibration) fight::VibrationSceen(ground, fight::blowShakes);
            if (event == Event_Blur) SetSkeletonShader(figure, E_SharderKey_Blur);
            if (event == Event_Normal) SetSkeletonShader(figure, E_SharderKey_Normal);
        };
    }

    void TestSharder() {
        constexpr std::pair<Vec, SharderKey> samples[]{
            {{150, 440}, E_SharderKey_Normal},     {{350, 440}, E_SharderKey_Blur},
            {{550, 440}, E_SharderKey_Frozen},     {{750, 440}, E_SharderKey_GrayScaling},
            {{150, 240}, E_SharderKey_Ice},        {{350, 240}, E_SharderKey_Poison},
            {{550, 240}, E_SharderKey_SpriteGray}, {{750, 240}, E_SharderKey_Stone},
            {{950, 240}, E_SharderKey_Color_R}};
        for (auto [place, look] : samples) SetSkeletonShader(testFigure(place), look);
    }

    fight::Ground& ground;
    Node& layer;
};

} // namespace

void createTestHooks(Life&) { PushUILayer<TestScence>(testSceneTag); }

} // namespace developer
