// The developer's menu is a normal screen, so it reappears when a screen that was opened from it is closed.
#include "game/Test/TestEngineLayer.h"

#include "game/Common/StackScene.h"
#include "game/Common/cells.h"
#include "game/Retired/doors.h"
#include "game/Session/session.h"
#include "game/Test/scenes.h"

using namespace engine;

namespace developer {
namespace {

constexpr int menuTag = 5;

std::vector<Entry> entries() {
    std::vector<Entry> all{
        {"FightTest", createTestFight},
        {"FightLayer", createTestOlderHud},
        {"TestScence", createTestHooks},
        {"TalkTest", createTestTalk},
        {"BoneTest", createTestBone},
        {"ScenceTest", createTestScence},
        {"TestObjects", createTestObjects},
        {"Initcityroad_editData", Initcityroad_editData},
        {"LoginTest",
         [](Life&) {
             auto& session = Session::current();
             session.data.g_SDK_Version = 1;
             session.data.OPEN_GUIDE = false; // the tutorial would lead a new lord away from this menu
             session.login.SdkLogin();
         }},
    };
    for (Entry& entry : retired::entries()) all.push_back(std::move(entry));
    return all;
}

class TestMenu : public Screen {
public:
    explicit TestMenu(bool withLord) : Screen("TestMenu") {
        onTap("btn_back", [this, withLord] { withLord ? remove() : Stage::current().end(); });
        CellList list{widget<ListView>("ListView_entries"),
                      "TestMenuRow",
                      {"entry_1", "entry_2", "entry_3", "entry_4"}};
        list.fill(entries(), [this, withLord](View cell, const Entry& entry) {
            constexpr float room = 226;
            bool disabled = entry.needsLord && !withLord;
            cell.setText("name", entry.name, room);
            cell.setGrey(disabled);
            cell.onTap([this, disabled, open = entry.open] {
                disabled ? createTimeLayer("请先用 LoginTest 登录") : open(life);
            });
        });
    }
};

} // namespace

bool TestEngine(const Settings& settings) {
    if (!settings.TestEngine) return false;
    auto scene = std::make_unique<StackScene>();
    scene->run(call([] { PushUILayer<TestMenu>(menuTag, false); }));
    Stage::current().replaceAll(std::move(scene));
    return true;
}

void showMenuToLord() { PushUILayer<TestMenu>(menuTag, true); }

} // namespace developer
