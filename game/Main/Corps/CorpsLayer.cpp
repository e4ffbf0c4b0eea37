// The lord may found a legion, join one directly or be accepted later. In each case his own record changes,
// so the screen listens to that instead of the replies to its requests.
#include "game/Main/Corps/CorpsLayer.h"

#include <algorithm>
#include <charconv>

#include <fmt/format.h>

#include "game/Base/services.h"
#include "game/Common/home.h"
#include "game/Common/icons.h"
#include "game/Common/sources.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/Corps/CorpsChangeIconLayer.h"
#include "game/Main/Corps/CorpsLogic.h"
#include "game/Main/Corps/CorpsScene.h"
#include "game/Main/Corps/emblems.h"
#include "game/Network/packet/corps.h"
#include "game/Rules/costs.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace legion {

namespace {

constexpr TipId levelTooLow{1404}, applicationSent{1407}, notANumber{1412}, foundingCosts{1414};
constexpr int randomIcons = 35;
constexpr int smallLegion = 33; ///< legions with a higher member limit show their member count in green
constexpr Colour largeColour{99, 216, 53}, smallColour{255, 87, 35};

ConsumeSlot foundingCost() { return nthOrEmpty(GetConsumeTab(GetCorpsCamp()), 1); }

} // namespace

CorpsLayer::CorpsLayer(E_Corps_Type tab)
    : Screen("Image/CreateCorpsLayer.json"),
      tabs({&widget("CheckBox_Add"), &widget("CheckBox_Find"), &widget("CheckBox_Create")},
           [this](int chosen) { show(E_Corps_Type(E_Corps_Add + chosen)); }) {
    AddCoinBar(*this, EnumLayerType_CreateCrops);
    onTap("Button_Return", [this] { remove(); });
    widget<ListView>("ListView_Add").onScroll = [this](Scroll what) {
        if (what == Scroll::ToBottom && pagesListed > 0 && pagesListed < server_CorpsInfoDB->pages)
            loadNextPage();
    };
    onTap("Button_Find", [this] { search(); });
    onTap("Button_AddGuid", [this] { CreateCorpsCallBack(); });
    onTap(
        "Button_Random", [this] { ChangedIconItem(GetIconByLegio(int(clientDice().roll(1, randomIcons)))); });
    subview("Panel_Create").onTap("Image_Item", [this] {
        showPopup<CorpsChangeIconLayer>(life, CorpsChangeIconLayer::tag, [this](ImageId picked) {
            ChangedIconItem(picked);
            CorpsChangeIconLayer::close();
        });
    });
    GetAnimationByCountryID(widget("Image_53"), server_mainDB->nCountry);
    ChangedIconItem(icon);
    showCost();

    life.keep(server_mainDB.changed.listen([this](Change) { EnterCorpsScene(); }));
    life.keep(server_CorpsGetListDB.changed.listen([this](Change) {
        applied.clear();
        for (const CorpsSummary& corps : server_CorpsGetListDB->sent) applied.push_back(corps.id);
        showLegions();
    }));
    tabs.again = true;
    tabs.choose(tab - E_Corps_Add);
}

void CorpsLayer::onSceneEvent(SceneEvent event) {
    Screen::onSceneEvent(event);
    // A legion may have accepted the lord while another screen covered this one.
    if (event == SceneEvent::EnterTransitionFinish) EnterCorpsScene();
    if (event == SceneEvent::Cleanup) tabLife.restart();
}

void CorpsLayer::show(E_Corps_Type tab) {
    current = tab;
    tabLife.restart();
    setShown("Panel_Add", tab == E_Corps_Add);
    setShown("Panel_Find", tab == E_Corps_Find);
    setShown("Panel_Create", tab == E_Corps_Create);
    setShown("Panel_Search", true);
    setShown("Panel_Found", false);
    nameBox.setText("");
    searchBox.setText("");

    listed.clear();
    pagesListed = 0;
    showLegions();
    if (tab == E_Corps_Add) loadApplications();
}

void CorpsLayer::EnterCorpsScene() {
    if (!server_mainDB->nCorps || !onStage() || Packet_CorpsGetInfo.awaited()) return;
    Packet_CorpsGetInfo.ask(life, {}, [this] {
        if (!onStage()) return;
        HomeScene::host()->closeScreens(); // the top-up screen may be open in front of this one
        CreateCorpsScene();
    });
}

// Joining.

void CorpsLayer::loadApplications() {
    Packet_CorpsGetList.ask(tabLife, {Applications::Sent}, [this] {
        list(server_CorpsGetListDB->sent);
        loadNextPage();
    });
}

void CorpsLayer::loadNextPage() {
    if (Packet_CorpsFind.awaited()) return;
    Packet_CorpsFind.ask(tabLife, {pagesListed + 1}, [this] {
        ++pagesListed;
        list(server_CorpsInfoDB->list);
    });
}

void CorpsLayer::list(std::vector<CorpsSummary> more) {
    for (CorpsSummary& corps : more) {
        // Minor countries have no seal, so their legions are shown with the seal of a random kingdom.
        if (GetCountry(corps.country).empty()) corps.country = int(clientDice().roll(1, 3));
        listed.push_back(std::move(corps));
    }
    showLegions();
}

void CorpsLayer::showLegions() {
    (current == E_Corps_Find ? result : all).fill(listed, [this](View row, const CorpsSummary& corps) {
        drawLegion(row, corps);
    });
}

void CorpsLayer::drawLegion(View row, const CorpsSummary& corps) {
    constexpr float nameRoom = 190, briefRoom = 600;
    row.setIcon("Image_Item", bannerOf(corps.flag));
    row.setText("Image_Kuang", fmt::format("lv.{}", corps.level));
    row.setPicture("Image_Belong", GetCountry(corps.country));
    row.setText("Label_CorpsName", corps.name, nameRoom);
    row.setText("Label_CorpsMember", fmt::format("{}/{}", corps.cur_num, corps.people));
    row.setColour("Label_CorpsMember", corps.people > smallLegion ? largeColour : smallColour);
    row.setNumber("Label_Level", corps.needLevel);
    row.setText("Label_Info", corps.brief, briefRoom);

    bool waits = std::ranges::count(applied, corps.id) > 0;
    row.setText("Button_48", waits ? "取消申请" : "申请加入");
    if (waits) row.widget<Button>("Button_48").setPictures("kit/secondary", "kit/secondary-pressed");
    row.onTap("Button_48", [this, corps, waits] { waits ? withdraw(corps.id) : applyTo(corps); });
}

void CorpsLayer::applyTo(const CorpsSummary& corps) {
    if (corps.needLevel > server_mainDB->level) return ShowCommonTips(levelTooLow);
    Packet_CorpsApply.ask(life, {corps.id}, [this, corps] {
        applied.push_back(corps.id);
        showLegions();
        if (corps.limitType == CorpsAdmission::Approval) ShowCommonTips(applicationSent);
    });
}

void CorpsLayer::withdraw(CorpsId corps) {
    Packet_CorpsApplyCanncel.ask(life, {corps}, [this, corps] {
        std::erase(applied, corps);
        showLegions();
    });
}

void CorpsLayer::search() {
    std::string text = CheckSentText(searchBox.text());
    CorpsId wanted;
    auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), wanted.value);
    if (fault != std::errc() || end != text.data() + text.size()) return ShowCommonTips(notANumber);
    Packet_CorpsFindOne.ask(tabLife, {wanted}, [this] {
        setShown("Panel_Search", false);
        setShown("Panel_Found", true);
        list({*server_CorpsGetOneInfo});
    });
}

// Founding. The server checks whether the lord can pay.

void CorpsLayer::showCost() {
    ConsumeSlot cost = foundingCost();
    CoinId coin = cost.coin();
    setPicture("Image_Money", smallIcon(coin));
    setNumber("Label_Money", cost.ItemNeedNum);
    RegisteGuide(widget("Image_Money"), coin);
}

void CorpsLayer::ChangedIconItem(ImageId chosen) {
    icon = chosen;
    subview("Panel_Create").setIcon("Image_Item", bannerOf(icon));
}

void CorpsLayer::CreateCorpsCallBack() {
    if (TipId fault = CheckNameIsSuit(nameBox.text())) return ShowCommonTips(fault);
    confirm(life, foundingCosts, {foundingCost().ItemNeedNum, GetCreateCorpsConsumName()},
            [this, name = CheckSentText(nameBox.text())] { createLegion(name); });
}

void CorpsLayer::createLegion(const std::string& name) {
    if (server_mainDB->nCorps) return createTimeLayer("已经加入军团!!!");
    if (TipId fault = checkFoundingName(name, server_CorpsInfoDB->list)) return ShowCommonTips(fault);
    Packet_CreateCorps.ask(life, {name, icon});
}

} // namespace legion
