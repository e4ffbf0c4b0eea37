// The lists of several tabs may be requested at once. Each builds its page when it arrives, but only the tab
// tapped last is shown.
#include "game/Main/MissionNormal/MissionNormalLayer.h"

#include <algorithm>

#include "game/Common/home.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace missions {

namespace {

struct TabKind {
    MissionKind kind;
    std::string_view button, panel;
    std::unique_ptr<Page> (*page)(Page::Host);
    bool quiet; ///< whether the tab's list is requested without the waiting overlay
};
constexpr TabKind kinds[] = {
    {Mission_MainLine, "Image_MainLineBtn", "Panel_MainLine", mainLinePage, true},
    {Mission_Daily, "Image_DailyBtn", "Panel_Daily", dailyPage, true},
    {Mission_Corps, "Image_CorpsBtn", "Panel_Corps", corpsPage, false},
    {Mission_CountryWar, "Image_CountryWarBtn", "Panel_CountryWar", countryWarPage, false},
    {Mission_Special, "Image_SpecialBtn", "Panel_Special", specialPage, false},
};
constexpr float chosenSpecial = 1.3f;

} // namespace

MissionNormalLayer::MissionNormalLayer(MissionKind first) : Screen("MissionNormalLayer"), wanted(first) {
    onTap("Button_Return", [this] { remove(); });
    for (const TabKind& tab : kinds) {
        auto built = [this, kind = tab.kind] {
            if (wanted == kind) tabs.choose(kind);
        };
        // Sets `wanted` back to the open tab. Otherwise the refused tab would open by itself if its list
        // arrived later.
        auto refused = [this, kind = tab.kind] {
            if (wanted == kind) wanted = MissionKind(tabs.chosen());
        };
        pages.push_back(tab.page({*this, life, widget(tab.panel), built, refused}));
    }
    tabs.mayOpen = [this](int tab) { return mayOpen(MissionKind(tab)); };
    if (!GetCurParent() && first >= Mission_Corps) hideOwnTabs();

    life.keep(server_MissionPromptDB.changed.listen([this](Change) { RefreshRedPoint(); }));
    // A legion may accept the lord while this screen is open.
    life.keep(server_mainDB.changed.listen([this, legion = server_mainDB->nCorps](Change) mutable {
        if (std::exchange(legion, server_mainDB->nCorps) == server_mainDB->nCorps) return;
        if (pages[Mission_Corps]->built()) pages[Mission_Corps]->load(true);
        show(MissionKind(tabs.chosen()));
    }));
    life.keep(Stage::current().scheduler.every(
        1, [this] { pages[std::size_t(tabs.chosen())]->UpdateMissionTime(); }));
    RefreshRedPoint();
    pages[first]->build();
}

bool MissionNormalLayer::turnTo(MissionKind tab) {
    if (!checkTabUnlocked(tab)) return false;
    tabs.choose(tab);
    return true;
}

std::vector<Node*> MissionNormalLayer::tabButtons() {
    std::vector<Node*> buttons;
    for (const TabKind& tab : kinds) buttons.push_back(&widget(tab.button));
    return buttons;
}

/// In the legion's town, hides the tabs of the lord's own missions.
void MissionNormalLayer::hideOwnTabs() {
    Node &daily = widget("Image_DailyBtn"), &mainLine = widget("Image_MainLineBtn");
    Node &war = widget("Image_CountryWarBtn"), &corps = widget("Image_CorpsBtn");
    daily.visible = mainLine.visible = false;
    widget("Image_SpecialBtn").position.x -= corps.position.x - mainLine.position.x;
    war.position = mainLine.position;
    corps.position = daily.position;
}

bool MissionNormalLayer::mayOpen(MissionKind tab) {
    Page& page = *pages[tab];
    if (tab == wanted && page.built()) return true;
    bool filling = std::ranges::any_of(pages, [](const auto& one) { return one->filling(); });
    if (filling || !checkTabUnlocked(tab)) return false;
    wanted = tab;
    if (!page.built()) page.load(kinds[tab].quiet);
    return page.built();
}

void MissionNormalLayer::show(MissionKind shown) {
    bool noLegion = shown == Mission_Corps && !server_mainDB->nCorps;
    for (const TabKind& tab : kinds) setShown(tab.panel, tab.kind == shown && !noLegion);
    ShowCorpsInfo(noLegion);
    widget("Image_SpecialLook").scale = Vec{1, 1} * (shown == Mission_Special ? chosenSpecial : 1);
}

void MissionNormalLayer::ShowCorpsInfo(bool shown) {
    setShown("Label_CorpsInfo_1", shown);
    setShown("Label_CorpsInfo_2", shown);
}

void MissionNormalLayer::RefreshRedPoint() {
    const MissionPrompts& prompts = *server_MissionPromptDB;
    for (const TabKind& tab : kinds) {
        bool trial = tab.kind == Mission_Special && prompts.GetTypeState(Mission_ShiLian);
        subview(tab.button).setShown("Image_Point", trial || prompts.GetTypeState(tab.kind));
    }
}

} // namespace missions
