// Each team's row shows for how many battles its blessings last. A tap on the row explains all of them.
#include "game/Main/CountryWar/RaderPageManager.h"

#include <fmt/format.h>

#include "game/Main/CountryWar/heads.h"
#include "game/Main/TipsMessage/TipsMessage.h"

using namespace engine;

namespace war {

namespace {

constexpr float panelWidth = 285, bubbleWidth = 354;

struct Page {
    const char *tab, *panel;
};
constexpr Page pages[] = {
    {"Image_Btn_CiFu", "Panel_CiFu"}, {"Image_Btn_YZ", "Panel_YZ"}, {"Image_Btn_SJ", "Panel_SJ"}};

/// Two lines of text: which beast gives a bonus, and which beast decides how many battles the bonus lasts.
std::string blessingLines(const char* giver, const char* bonus, Count amount, const char* keeper,
                          Count battles) {
    return fmt::format(
        "|color|233,180,114||size|18|{0}赐福 : 战队{1}属性 + |color|25,254,235|{2}|n|1|"
        "|color|233,180,114||size|18|{3}赐福 : |color|25,254,235|{4}"
        "|color|233,180,114|次, "
        "{0}赐福攻击力加成效果可持续|color|25,254,235|{4}|color|233,180,114|次战斗|n|1|",
        giver, bonus, amount, keeper, battles);
}

} // namespace

RaderPageManager::RaderPageManager(View root, Teams& teams)
    : Root(root), teams(teams), rest(root.node().position) {
    for (RaderPageIndex page : {Page_CiFu, Page_YZ, Page_SJ})
        Root.onTap(pages[page - Page_CiFu].tab, [this, page] { showPage(page); }, false);
    Root.onTap("Button_Show", [this] { slide(); });
    life.keep(teams.changed.listen([this](TeamId) { Fun_UpdatePage_CiFu(); }));
    life.keep(server_CountryAnimalBuffDB.changed.listen([this](Change) { Fun_UpdatePage_CiFu(); }));
    showPage(Page_CiFu);
    Fun_UpdatePage_CiFu();
}

void RaderPageManager::showPage(RaderPageIndex page) {
    for (const Page& one : pages) {
        bool open = &one == &pages[page - Page_CiFu];
        Root.setPicture(one.tab, open ? "Image/imgres/countrywar/light_page.png"
                                      : "Image/imgres/countrywar/dark_page.png");
        Root.setShown(one.panel, open);
    }
}

void RaderPageManager::slide() {
    shown = !shown;
    Root.widget("Image_Arrow").scale.x *= -1;
    Root.node().stopActions();
    Root.node().run(moveTo(.2, rest - Vec{shown ? panelWidth : 0, 0}, easeOut));
}

void RaderPageManager::Fun_UpdatePage_CiFu() {
    for (TeamId team; exists(team); ++team.value) {
        View row = Root.subview(fmt::format("Image_Teamer{}", team.value + 1)); // {} = 1..4
        row.node().visible = teams.has(team);
        if (!teams.has(team)) continue;
        row.setIcon("Image_Head", teamIcon(teams.record(team)));
        row.setNumber("Label_Buff_1", server_CountryAnimalBuffDB->of(team, SpiritBeast_BaiHu));
        row.setNumber("Label_Buff_2", server_CountryAnimalBuffDB->of(team, SpiritBeast_XuanWu));
        row.onTap([this, team, row] { explain(team, row.node()); }, false);
    }
}

void RaderPageManager::explain(TeamId team, Node& row) {
    auto of = [&](SpiritBeastIndex beast) { return server_CountryAnimalBuffDB->of(team, beast); };
    Vec beside = row.toStage({row.area().x - bubbleWidth - 60, row.area().top()});
    CreateByStr(blessingLines("青龙", "穿透", of(SpiritBeast_QingLong), "白虎", of(SpiritBeast_BaiHu)) +
                    blessingLines("朱雀", "免伤", of(SpiritBeast_ZhuQue), "玄武", of(SpiritBeast_XuanWu)),
                bubbleWidth, beside);
}

} // namespace war
