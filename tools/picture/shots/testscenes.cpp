// The developer's menu, the card battle and the other test scenes.
#include "tests/testscenes.h"

#include "game/Fight_New/Scene_BaseLogic.h"
#include "game/Fight_New/Scene_BaseScene.h"
#include "tools/picture/shots.h"

namespace testscenes {

static cardfight::Scene_BaseLogic* cardBattle(PlayedGame& game) {
    return dynamic_cast<cardfight::Scene_BaseScene&>(*game.stage.scene()).battle();
}

static void open(PlayedGame& game, std::initializer_list<std::string_view> taps) {
    openTestMenu(game);
    for (std::string_view words : taps) game.tapText(words);
}

static const Shots shots{
    {"test-menu", openTestMenu},
    {"test-bones",
     [](PlayedGame& game) { open(game, {"BoneTest", "载入骨骼", "血条", "循环特效", "加血"}); }},
    {"test-looks", [](PlayedGame& game) { open(game, {"TestScence", "TestSharder"}); }},
    {"test-film", [](PlayedGame& game) { open(game, {"BoneTest", "片头动画"}), game.pass(1); }},
    {"test-layout", [](PlayedGame& game) { open(game, {"TestScence", "Test_UI_file"}), game.pass(2); }},
    {"test-flips", [](PlayedGame& game) { open(game, {"TestScence", "TestAnimation_file"}), game.pass(.8); }},
    {"test-leaning", [](PlayedGame& game) { open(game, {"TestScence", "TestAnimation"}), game.pass(1); }},
    {"test-objects",
     [](PlayedGame& game) {
         Log printed;
         open(game, {"TestObjects"});
     }},
    {"test-roads", [](PlayedGame& game) { open(game, {"Initcityroad_editData"}); }},
    {"test-talk",
     [](PlayedGame& game) {
         open(game, {"TalkTest"});
         game.type("TextField_input", "3007");
         game.tap("Image_item");
         game.pass(1);
     }},
    {"test-ground",
     [](PlayedGame& game) {
         open(game, {"ScenceTest"});
         game.type("TextField_input", "Scene_chibi.json");
         game.tap("Image_item");
     }},
    {"older-hud",
     [](PlayedGame& game) { open(game, {"FightLayer"}), game.waitFor("Button_box"), game.pass(.6); }},
    {"older-hud-ready",
     [](PlayedGame& game) { playTo("older-hud", game), game.waitFor("Image_Action_05", 60); }},
    {"older-result", [](PlayedGame& game) { playTo("older-hud", game), game.waitForText("战斗胜利", 120); }},
    {"cards",
     [](PlayedGame& game) {
         open(game, {"FightTest", "FightTest 五将"});
         game.waitUntil([&] { return cardBattle(game) && !cardBattle(game)->record.m_bFightEnd; });
         auto& groups = cardBattle(game)->m_SkillGroup;
         for (auto [group, entry] : {std::pair{0, 0}, {0, 0}, {0, 0}, {1, 1}, {2, 0}, {2, 0}, {1, 0}})
             cardBattle(game)->offered.publish(*groups[group][entry]);
         game.pass(.9);
     }},
    {"cards-fallen",
     [](PlayedGame& game) {
         playTo("cards", game);
         auto& general = cardBattle(game)->fighter(fight::FightPos(1));
         cardBattle(game)->PlayDamage(general, general.m_baseDB.m_curblood);
         game.pass(.4);
     }},
    {"cards-alone",
     [](PlayedGame& game) {
         open(game, {"FightTest"});
         game.tap("Image_item");
         game.pass(10);
     }},
    {"cards-last-wave",
     [](PlayedGame& game) {
         playTo("cards", game);
         auto& record = cardBattle(game)->record;
         game.waitUntil([&] { return record.m_curTimes == 3 && !record.m_bFightEnd; }, 120);
         game.pass(.8);
     }},
};

} // namespace testscenes
