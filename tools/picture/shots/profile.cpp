// The lord's profile and its dialogs.
#include "tools/picture/shots.h"

namespace profile {

static void open(PlayedGame& game, std::string_view button) {
    playTo("profile", game);
    game.tap(button);
}

static const Shots shots{
    {"profile", [](PlayedGame& game) { game.enter(), game.tap("Image_heroHead"); }},
    {"profile-head",
     [](PlayedGame& game) { open(game, "btn_change_head"), game.scrollTo("scrollview_head/5"); }},
    {"profile-figure",
     [](PlayedGame& game) { open(game, "btn_change_img"), game.tap("ScrollView_image/1/Head_2"); }},
    {"profile-name",
     [](PlayedGame& game) { game.server.lord("liubei1").main.NameTimes = 1, open(game, "btn_change_name"); }},
    {"profile-settings", [](PlayedGame& game) { open(game, "btn_setting"), game.tap("img_music"); }},
};

} // namespace profile
