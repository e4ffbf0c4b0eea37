// Each change of `server_countryLevelUpDB` redraws the whole screen. The animated emblem and the generals of
// the armies are then created again.
#include "game/Main/CountryLevel/CountryLevelUpLayer.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "game/Common/figures.h"
#include "game/Main/CountryLevel/CountryLevelLogic.h"
#include "game/Main/CountryWar/heads.h"
#include "game/Main/MissionNormal/doors.h"
#include "game/Network/packet/account.h"
#include "game/Network/packet/war.h"

using namespace engine;

namespace country {

namespace {

constexpr int figureTag = 99;
constexpr double turnSeconds = 3;
constexpr float armyRoom = 220;

const std::vector<std::string_view> numerals{"一", "二", "三", "四", "五", "六", "七", "八", "九", "十"};
const std::vector<std::string_view> banners{
    "Image/imgres/corps/weiqi.png", "Image/imgres/corps/shuqi.png", "Image/imgres/corps/wuqi.png"};

/// Shows a kingdom's name and level, and its experience as a bar.
void showStanding(Label& name, LoadingBar& bar, const CountryStanding& country) {
    if (war::isKingdom(country.Country))
        name.setText(fmt::format("{}国LV.{}", war::GetCountryNameByIndex(country.Country), country.Level));
    Count needed = GetLevelUpMax(country), shown = std::min(country.Exp, needed);
    bool highest = country.Level >= highestLevel;
    View(bar).setText("Label_Exp", highest ? "已达上限" : fmt::format("{}/{}", shown, needed));
    bar.percent = highest ? 100 : war::GetBloodPercend(shown, needed);
}

void showBanner(Sprite& place, COUNTRY_TYPE country) {
    if (war::isKingdom(country)) place.setPicture(nthOrEmpty(banners, country));
}

void showGeneral(Node& place, GeneralId general) {
    place.removeChild(figureTag);
    if (auto resource = war::GetGeneralResId(general))
        place.replaceChild(CreatAnimateByResID(resource), figureTag);
}

} // namespace

CountryLevelUpLayer::CountryLevelUpLayer(CountryTab tab, std::vector<Count> powers)
    : Screen("CountryLevelUpLayer"), powers(std::move(powers)) {
    onTap("Button_Return", [this] { remove(); });
    setPicture(tab == Country ? "Image_BtnCountry" : "Image_BtnOffical", "kit/tab-chosen");
    setShown("Panel_Country", tab == Country);
    if (tab != Country) return;

    onTap("Button_LevelUp", [this] { levelUp(); });
    onTap("Button_Trial", [] { missions::ShowMissions(Mission_ShiLian); });
    widget("Image_AniBg").run(forever(rotateBy(turnSeconds, 360)));
    life.keep(server_countryLevelUpDB.changed.listen([this](Change) { showCountry(); }));
    // The server pushes this when a city has been conquered or a kingdom has risen.
    life.keep(server_CountryPattern.changed.listen([this](Change) {
        if (!outdated) refresh();
    }));
    showCountry();
}

void CountryLevelUpLayer::onSceneEvent(SceneEvent event) {
    Screen::onSceneEvent(event);
    if (event == SceneEvent::Exit) outdated = true;
    if (event == SceneEvent::EnterTransitionFinish && std::exchange(outdated, false)) refresh();
}

/// The missions that cover this screen can bring the kingdom experience and power, and so can a conquered
/// city. The server does not push them.
void CountryLevelUpLayer::refresh() {
    Packet_GetCountryFight.askQuietly(
        life, {}, [this](Count wei, Count shu, Count wu) { powers = {wei, shu, wu}; });
    Packet_GetCountryLevelUpData.askQuietly(life, {server_countryLevelUpDB->Country}); // redraws the screen
}

void CountryLevelUpLayer::showCountry() {
    const CountryLevelRecord& own = *server_countryLevelUpDB;
    showStanding(widget<Label>("Label_CountryName"), widget<LoadingBar>("ProgressBar_Exp"), own);
    showStanding(widget<Label>("Label_EnemyName_1"), widget<LoadingBar>("ProgressBar_Exp_1"), own.Enemy_1);
    showStanding(widget<Label>("Label_EnemyName_2"), widget<LoadingBar>("ProgressBar_Exp_2"), own.Enemy_2);
    showBanner(widget<Sprite>("Image_CountryFlag"), own.Country);
    showBanner(widget<Sprite>("Image_EnemyFlag_1"), own.Enemy_1.Country);
    showBanner(widget<Sprite>("Image_EnemyFlag_2"), own.Enemy_2.Country);
    setNumber("Label_Power", nthOrEmpty(powers, own.Country));

    setText("Label_1", fmt::format("{}LV.{}", own.NormalArmyName, own.NormalArmyLv), armyRoom);
    setText("Label_2", fmt::format("{}LV.{}", own.ElitedArmyName, own.ElitedArmyLv), armyRoom);
    showGeneral(widget("place_army_1"), own.NormalId);
    showGeneral(widget("place_army_2"), own.EliteId);
    showEmblem();
}

void CountryLevelUpLayer::showEmblem() {
    const CountryLevelRecord& own = *server_countryLevelUpDB;
    setText("Label_CountryLevel", fmt::format("{}级国家", nthOrEmpty(numerals, own.Level)));
    Node& place = widget("place_emblem");
    place.removeChild(figureTag);
    if (TableRow emblem = war::GetCountryRes(own.Country, own.Level))
        place.replaceChild(std::make_unique<Figure>(emblem.text("ani_name")), figureTag)
            .play(emblem.text("ani_act"));
}

void CountryLevelUpLayer::levelUp() {
    // The check below needs the kingdom's new level, so a second tap does nothing until it has arrived.
    if (Packet_CountryLevelUpOrder.awaited() || Packet_GetCountryLevelUpData.awaited()) return;
    COUNTRY_TYPE own = server_countryLevelUpDB->Country;
    switch (mayRise(*server_countryLevelUpDB)) {
        case Rise::TooLittleExp: return createTimeLayer("经验不足");
        case Rise::Highest: return createTimeLayer("国家等级已达上限");
        case Rise::Allowed: break;
    }
    Packet_CountryLevelUpOrder.askQuietly(life, {own}, [this, own] {
        createTimeLayer("升级成功");
        Packet_GetCountryLevelUpData.askQuietly(life, {own}, [this] {
            // A double tap must not say that there is too little experience for another level.
            Stage::current().touches.requirePause(widget("Button_LevelUp"));
        });
    });
}

} // namespace country
