// The retired screens, opened from the developer's menu.
#include "tests/testscenes.h"
#include "tools/picture/shots.h"

namespace retired {

/// Taps an entry of the menu, then each of `taps`. These are paths of widgets or, in the test scene
/// "Overlays", the texts on them.
static auto opens(std::string entry, std::vector<std::string> taps = {}) {
    return [=](PlayedGame& game) {
        openTestMenuAsLord(game);
        game.tapText(entry);
        for (const std::string& tap : taps) {
            game.pass(2);
            entry == "Overlays" ? game.tapText(tap) : game.tap(tap);
        }
        game.pass(.4);
    };
}

static const Shots shots{
    {"retired-skip", opens("Overlays", {"CoinInfoBar", "TipVIPLayer", "AniSkipLayer"})},
    {"retired-tips", opens("Overlays", {"CoinInfoBar", "showErrorTip"})},
    {"retired-question", opens("Overlays", {"Ok_Cancel"})},
    {"retired-notice", opens("Overlays", {"NoticeTipLayer"})},
    {"retired-item", opens("Overlays", {"ItemInfoLayer"})},
    {"retired-guide", opens("Overlays", {"GuideManager"})},
    {"retired-update", opens("AutoUpdateLayer")},
    {"retired-account", opens("InputUserLayer")},
    {"retired-register", opens("RegisterLogin")},
    {"retired-loading", opens("LoadingLayer")},
    {"retired-tavern", opens("GrogShopLayer")},
    {"retired-tavern-choice", opens("GrogShopLayer", {"btn_lj_gs"})},
    {"retired-tavern-one", opens("GrogShopLayer", {"btn_lj_gs", "btn_one_bc"})},
    {"retired-tavern-ten", opens("GrogShopLayer", {"btn_lj_gs", "btn_ten_bc"})},
    {"retired-arena", opens("ArenaManagerLayer", {"Button_Tip"})},
    {"retired-arena-ranks", opens("ArenaManagerLayer", {"CheckBox_Rank"})},
    {"retired-arena-rewards", opens("ArenaManagerLayer", {"CheckBox_Reward"})},
    {"retired-arena-records", opens("ArenaManagerLayer", {"CheckBox_Recorder"})},
    {"retired-figures", opens("CompetitionImageSelect", {"ScrollView_choose/0/cell_2"})},
    {"retired-country",
     [](PlayedGame& game) { game.session.store.set("country", 3), opens("UserDesertCountry")(game); }},
    {"retired-missions", opens("MissionLayer")},
    {"retired-missions-page", opens("MissionLayer", {"Image_CountryMission_1"})},
    {"retired-missions-notice", opens("MissionLayer", {"Image_CountryMission_2"})},
    {"retired-legion-settings", opens("CorpsInfoSetLayer")},
    {"retired-legion-camp", opens("CorpsCampAlterLayer")},
    {"retired-legion-name", opens("CorpsChangedName")},
    {"retired-legion-members", opens("CorpsMemberManage")},
    {"retired-legion-log", opens("CorpsDynamicLayer")},
    {"retired-legion-commerce", opens("CorpsCoceralLayer")},
    {"retired-legion-buy", opens("CorpsCoceralLayer", {"Image_ShopItem1"})},
    {"retired-legion-mercenaries", opens("CorpsMercenaryLayer")},
    {"retired-legion-shop", opens("CorpsShopLayer")},
    {"retired-legion-technology", opens("CorpsTeachNology")},
};

} // namespace retired
