// The legion's buildings: technologies, tree, mess hall, charity, mercenaries and spirit beasts.
#include "server/world/legion.h"
#include "tools/picture/shots.h"

namespace legionbuildings {

static void visit(PlayedGame& game, const char* building) { playTo("legion", game), game.tap(building); }

static void research(PlayedGame& game) {
    Legion::of(game.server.lord("liubei1")).sciences[0].m_CurAmount = 5;
    visit(game, "14022"), game.tap("Button_btn");
}

static void ripeTree(PlayedGame& game) {
    playTo("legion", game);
    game.stage.clock.set(game.stage.clock.now() + 2 * 86400);
    game.tap("14017");
}

static void honouredBeasts(PlayedGame& game) {
    addBeastPrestige(game.server.lord("liubei1"), 1, 100),
        addBeastPrestige(game.server.lord("liubei1"), 5, 1000);
    visit(game, "14023");
}

static void lastFreeRefresh(PlayedGame& game) {
    visit(game, "14021");
    while (!game.find("CheckBox_18")) game.tap("Button_refresh");
}

static void highestLevel(PlayedGame& game) {
    Legion::of(game.server.lord("liubei1")).raise(E_SCIENCE_TYPE_CORPS_TREE, 10);
    visit(game, "14022");
}

/// A lord whose level unlocks only the first mercenary slot, and whose contract there has expired.
static void youngEmployer(PlayedGame& game) {
    Player& lord = game.server.lord("liubei1");
    lord.main.level = 20, lord.main.vip = 0;
    grantMercenary(lord, -1);
    visit(game, "14021");
}

static void afterMeal(PlayedGame& game) {
    visit(game, "14027"), game.tap("Image_yellowbg/Button_take");
    game.pass(3);
}

static const Shots shots{
    {"technology", [](PlayedGame& game) { visit(game, "14022"), game.tap("Button_btn"); }},
    {"technology-research", research},
    {"technology-speed-up", [](PlayedGame& game) { research(game), game.tap("Button_btn"); }},
    {"technology-highest", highestLevel},
    {"tree", [](PlayedGame& game) { visit(game, "14017"); }},
    {"tree-early", [](PlayedGame& game) { visit(game, "14017"), game.tap("Button_get"); }},
    {"tree-ripe", ripeTree},
    {"tree-harvest", [](PlayedGame& game) { ripeTree(game), game.tap("Button_get"); }},
    {"mess-hall", [](PlayedGame& game) { game.server.lord("liubei1").main.vip = 0, visit(game, "14027"); }},
    {"mess-hall-eaten", afterMeal},
    {"charity", [](PlayedGame& game) { visit(game, "14020"); }},
    {"mercenaries", [](PlayedGame& game) { visit(game, "14021"); }},
    {"mercenaries-young", youngEmployer},
    {"mercenary-candidate",
     [](PlayedGame& game) { visit(game, "14021"), game.tap("Image_hero_2/Button_cost"); }},
    {"mercenary-hired",
     [](PlayedGame& game) { visit(game, "14021"), game.tap("Image_item1/Panel_yongbing"); }},
    {"mercenary-renewal", [](PlayedGame& game) { playTo("mercenary-hired", game), game.tap("Button_xuqi"); }},
    {"mercenary-refresh", lastFreeRefresh},
    {"spirits", [](PlayedGame& game) { visit(game, "14023"); }},
    {"spirits-honoured", honouredBeasts},
    {"spirit-explained",
     [](PlayedGame& game) { visit(game, "14023"), game.tap("Panel_spirit/Image_spirit"); }},
    {"spirit-legion", [](PlayedGame& game) { visit(game, "14023"), game.tap("Button_64"); }},
    {"spirit-blessing",
     [](PlayedGame& game) { honouredBeasts(game), game.tap("Panel_spirit/Button_spirit"); }},
};

} // namespace legionbuildings
