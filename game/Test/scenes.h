// The test scenes of the developer's menu. Most have a column of items to tap, and space to show what they
// do. Printed output goes to the log.
#pragma once

#include <functional>
#include <string_view>

#include "game/Common/screen.h"

namespace developer {

class TestColumn : public Screen {
protected:
    explicit TestColumn(std::string_view title);

    void item(std::string_view words, std::function<void()> tapped);
    /// Shows the text field and returns it.
    engine::TextField& input(std::string_view placeholder);

    engine::Node& field; ///< the area behind the column, where a tapped item shows its effect

private:
    int items = 0;
};

inline constexpr int testSceneTag = 6;

void createTestTalk(Life& menu);
void createTestBone(Life& menu);
void createTestScence(Life& menu);
void createTestObjects(Life& menu);
void Initcityroad_editData(Life& menu);
/// Opens the menu of the card battle.
void createTestFight(Life& menu);
/// Opens a real battle with the older HUD and the older result dialogs.
void createTestOlderHud(Life& menu);
/// Opens samples of figures, shaders and layouts on a battle's ground.
void createTestHooks(Life& menu);

} // namespace developer
