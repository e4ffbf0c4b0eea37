// The figure on a general's card is replaced only when the general changes, so that updates do not interrupt
// its movement.
#include "game/Main/Wujiang/pages.h"

#include <fmt/format.h>

#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Main/Wujiang/GeneralFateLogic.h"

using namespace engine;

namespace generals {

static std::string_view landscapeOf(GeneralId general) {
    static const std::vector<std::string_view> kingdoms{"card/wei", "card/shu", "card/wu"};
    std::string_view own = nthOrEmpty(kingdoms, rowOf(general).number("countries"));
    return own.empty() ? "card/free" : own;
}

GeneralCard::GeneralCard(View card, BrowseList list, std::function<void()> browsed)
    : card(card), list(std::move(list)), browsed(std::move(browsed)) {
    card.onTap("Button_Left", [this] { browse(-1); });
    card.onTap("Button_Right", [this] { browse(1); });
    card.onTap("Panel_Armature", [this] { nextMovement(); }, false);
    UpdateBaseInfo();
}

void GeneralCard::UpdateBaseInfo() {
    constexpr float figureScale = 2.6f, maxHeight = 372, nameRoom = 160;
    Grid grid = GetCurGeneralGrid();
    GeneralId general = templateOf(grid);
    showBadges(card, general);
    card.setText("Label_Name", GetGeneralName(grid), nameRoom);
    card.setText("Label_Lv", levelText(GetGeneralLv(grid)));
    card.setText("lbDanYaoLv", GetDanYaoLvText(grid));
    for (int star = 1; star <= MAX_STAR_COUNT; ++star)
        card.setShown(fmt::format("Image_star_{}", star), star <= GetGeneralStar(grid));
    card.setShown("Button_Left", list.hasStep(-1));
    card.setShown("Button_Right", list.hasStep(1));

    if (!general || std::exchange(drawn, general) == general) return;
    card.setPicture("Image_Land", landscapeOf(general));
    figure = PlayGeneralAnimationByGeneralId(
        general, card.widget("place_figure"), fight::Ani_stand, figureScale, maxHeight);
}

void GeneralCard::PlayGeneralAnimation(fight::Ani_Def_Key movement) {
    if (figure) perform(*figure, drawn, movement);
}

void GeneralCard::browse(int step) {
    list.SetCurGeneralIdx(step);
    UpdateBaseInfo();
    browsed();
}

void GeneralCard::nextMovement() {
    auto keys = GetAniKeyDef(GetCurGeneralGrid());
    PlayGeneralAnimation(keys[++taps % keys.size()]);
}

PageTabs::PageTabs(std::vector<Node*> boxes, Node& holder, Make make)
    : Tabs(std::move(boxes), [this](int) { enter(); }), holder(holder), make(std::move(make)) {}

void PageTabs::show() {
    if (auto* page = holder.child<GeneralPage>(chosen())) page->show();
}

void PageTabs::enter() {
    auto* page = holder.child<GeneralPage>(chosen());
    if (!page) page = &holder.replaceChild(make(chosen()), chosen());
    for (auto& one : holder.children()) one->visible = one.get() == page;
    page->enter();
}

} // namespace generals
