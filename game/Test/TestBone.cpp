// Tests figures: changing their skin, playing their animations, attaching effects to their bones.
#include <array>

#include "engine/log.h"
#include "game/Base/services.h"
#include "game/Common/StackScene.h"
#include "game/Common/figures.h"
#include "game/Fight/marks.h"
#include "game/Test/scenes.h"

using namespace engine;

namespace developer {
namespace {

constexpr std::array skins{"guanyu", "zhangfei", "zhaoyun"};
constexpr const char* effect = "skill_heal";
constexpr int effectZ = 100, movementsToTry = 10;

class TestBone : public TestColumn {
public:
    TestBone() : TestColumn("BoneTest") {
        data.m_curblood = data.m_allblood;
        item("载入骨骼", [this] { load(); });
        onFigure("换肤", [this](Figure& one) { one.setFigure(skins[++skin % skins.size()]); });
        onFigure("循环播放", [](Figure& one) { playAll(one); });
        onFigure("下一个动作", [this](Figure& one) { playOne(one, ++movement % movementsToTry); });
        onFigure(
            "随机动作", [](Figure& one) { playOne(one, int(clientDice().roll(0, movementsToTry - 1))); });
        onFigure("循环特效", [this](Figure& one) { attach(one, fight::BoneName::bone_jiaoxia, true); });
        onFigure("单次特效", [this](Figure& one) { attach(one, fight::BoneName::bone_shenshang, false); });
        onFigure("血条", [this](Figure& one) {
            one.removeChild(fight::G_BloodBackTag);
            fight::LifeBar::attachTo(one, data, false).SetAnimationUiVisible(true);
        });
        onFigure("加血", [this](Figure& one) { heal(one); });
        onFigure("移除", [](Figure& one) { dismiss(one); });
        item("片头动画", [this] { GetAnimationByName(field, "piantou02", 0, {570, 320}); });
    }

private:
    /// Adds a menu item that calls `action` for every loaded figure.
    void onFigure(std::string_view words, std::function<void(Figure&)> action) {
        item(words, [this, action = std::move(action)] {
            for (auto& figure : figures)
                if (figure) action(*figure);
        });
    }

    void load() {
        constexpr Vec first{520, 220}, step{220, 0};
        field.removeChildren();
        for (std::size_t i = 0; i < figures.size(); ++i) {
            figures[i] = field.add<Figure>(skins[i]);
            figures[i]->position = first + step * float(i);
            figures[i]->play(fight::GetAniName_Def(fight::Ani_stand));
        }
    }

    static void playOne(Figure& one, int number) {
        one.onMovement = {};
        one.play(number);
    }

    static void playAll(Figure& one, int number = 0) {
        one.onMovement = [&one, number](MovementEvent what, const std::string&) {
            if (what != MovementEvent::Start) playAll(one, number + 1 < one.movementCount() ? number + 1 : 0);
        };
        one.play(number);
    }

    void attach(Figure& one, std::string_view bone, bool loops) {
        auto made = std::make_unique<Figure>(effect);
        made->name = CreatBoneName();
        made->play(0);
        made->onMovement = [&shown = *made, loops](MovementEvent what, const std::string&) {
            if (what != MovementEvent::Start) loops ? void(shown.play(0)) : dismiss(shown);
        };
        one.attach(std::move(made), bone, effectZ);
    }

    void heal(Figure& one) {
        constexpr double amount = 500;
        auto& number = field.add(fight::hitNumber({one, 0}, false, -amount));
        number.position = one.position + one.bone(fight::BoneName::bone_xuetiao).value_or(Vec());
    }

    static void dismiss(Figure& one) {
        log("removed from its {}", dynamic_cast<Figure*>(one.parent()) ? "bone" : "parent");
        one.remove();
    }

    std::string CreatBoneName() { return "BoneEffect" + std::to_string(++bones); }

    std::array<Handle<Figure>, skins.size()> figures;
    fight::FighterData data;
    std::size_t skin = 0;
    int movement = 0, bones = 1000;
};

} // namespace

void createTestBone(Life&) { PushUILayer<TestBone>(testSceneTag); }

} // namespace developer
