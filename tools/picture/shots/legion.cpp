// The legion: its town, joining and founding one, and the legion's panel with its dialogs.
#include "server/world/legion.h"
#include "tools/picture/shots.h"

namespace legion {

static void wander(PlayedGame& game) {
    leaveLegion(game.server.lord("liubei1"));
    playTo("legion", game);
}

static void applied(PlayedGame& game) {
    wander(game);
    game.tap("ListView_Add/0/Button_48");
    game.pass(2);
}

static void found(PlayedGame& game) {
    playTo("legion-find", game);
    game.type("TextField_Search", "103");
    game.tap("Button_Find");
}

static void asMember(PlayedGame& game) {
    joinLegion(game.server.lord("liubei1"), 2);
    playTo("legion-panel", game);
}

/// A legion that the lord has just founded, with no other members.
static void founded(PlayedGame& game) {
    playTo("legion-create", game);
    game.type("TextField_Name", "新军");
    game.tap("Button_AddGuid");
    game.tapText("确定");
}

/// A legion with the longest texts and the largest numbers possible.
static void crowded(PlayedGame& game) {
    CorpsInfoRecord& corps = Legion::of(game.server.lord("liubei1")).info;
    corps.name = "WWWWWWWWWWWW";
    corps.brief = "天下大势，分久必合，合久必分。周末七国分争，并入于秦，及秦灭";
    corps.m_notice = std::string(30, 'W');
    corps.m_uCorpsMoney = 2'000'000'000;
    corps.needLevel = 100;
    playTo("legion-panel", game);
}

/// Opens another shot's screen and taps the widget at `path`.
static void after(PlayedGame& game, std::string_view shot, std::string_view path) {
    playTo(shot, game);
    game.tap(path);
}

static const Shots shots{
    {"legion", [](PlayedGame& game) { game.enter(), game.tap("14013"); }},
    {"legion-east", [](PlayedGame& game) { playTo("legion", game), game.scrollTo("14568"); }},
    {"legion-shop", [](PlayedGame& game) { after(game, "legion", "14025"); }},
    {"legion-join", applied},
    {"legion-find", [](PlayedGame& game) { wander(game), game.tap("CheckBox_Find"); }},
    {"legion-found", found},
    {"legion-create", [](PlayedGame& game) { wander(game), game.tap("CheckBox_Create"); }},
    {"legion-icons", [](PlayedGame& game) { after(game, "legion-create", "Panel_Create/Image_Item"); }},
    {"legion-founded", founded},
    {"legion-panel", [](PlayedGame& game) { after(game, "legion", "Image_CorpsIcon"); }},
    {"legion-panel-member", asMember},
    {"legion-panel-crowded", crowded},
    {"legion-rights", [](PlayedGame& game) { playTo("legion-panel", game), game.hold("Image_offical"); }},
    {"legion-notice", [](PlayedGame& game) { after(game, "legion-panel", "Button_notice"); }},
    {"legion-disband", [](PlayedGame& game) { after(game, "legion-panel", "Button_jiesan"); }},
    {"legion-members", [](PlayedGame& game) { after(game, "legion-panel", "CheckBox_member"); }},
    {"legion-sort", [](PlayedGame& game) { after(game, "legion-members", "Image_switch"); }},
    {"legion-applicants", [](PlayedGame& game) { after(game, "legion-members", "Button_apply"); }},
    {"legion-card", [](PlayedGame& game) { after(game, "legion-members", "ListView_item/2/Image_click"); }},
    {"legion-appoint", [](PlayedGame& game) { after(game, "legion-card", "Button_alterPosition"); }},
    {"legion-log", [](PlayedGame& game) { after(game, "legion-panel", "CheckBox_dynamic"); }},
};

} // namespace legion
