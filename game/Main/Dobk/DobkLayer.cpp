// The cache holds the fragments of both tabs (DOBK_TYPE), so switching tabs sends no request.
#include "game/Main/Dobk/DobkLayer.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Common/finger.h"
#include "game/Common/icons.h"
#include "game/Common/itemtip.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/Dobk/DobkLogic.h"
#include "game/Main/Dobk/raid.h"
#include "game/Main/Item/GetGoodsLayer.h"
#include "game/Main/Item/ItemData.h"
#include "game/Network/packet/dobk.h"
#include "game/Network/packet/item.h"
#include "game/Rules/bags.h"

using namespace engine;

namespace plunder {

namespace {

constexpr auto chest = "Image/imgres/effectfile/pata_baoxiang01.ExportJson";
constexpr auto chestShut = "Animation1", chestReady = "Animation2", chestOpens = "Animation3";
constexpr int chestTag = 1;
constexpr float percentAStep = 55;
constexpr double scrollSeconds = .1;

} // namespace

DobkLayer::DobkLayer(DOBK_TYPE wanted, ItemId fragment)
    : Screen("DobkLayer"), kind(wanted == DOBK_TYPE_BW ? DOBK_TYPE_BW : DOBK_TYPE_SW), selected(fragment) {
    AddCoinBar(*this, EnumLayerType_Dobk);
    onTap("btn_back", [this] { remove(); });
    onTap("btn_ld", [this] { act(); });
    onTap("Image_9", [this] { openBox(); });
    onTap("btn_right", [this] { scrollOn(); });
    onTap("btn_left", [this] { scrollBack(); });
    setText("Label_info", fmt::format("X{}", GetExpendNL()));
    life.keep(server_dobkDB.changed.listen([this](Change) { UpdateDobkLayer(); }));

    tabs.choose(kind);
    if (!fragment) return;
    auto fragments = GetTabSPData(kind);
    cells.scrollTo(int(std::ranges::find(fragments, selected, &ItemAmount::id) - fragments.begin()));
    pointAt(*this, "btn_ld");
}

// Drawing.

void DobkLayer::showKind(DOBK_TYPE chosen) {
    kind = chosen;
    arrowSteps = 0;
    UpdateDobkLayer();
    cells.scrollTo(0);
}

void DobkLayer::UpdateDobkLayer() {
    showBox();
    showFragments();
    setText("Label_luck", fmt::format("X{}", server_dobkDB->luckyClover));
}

void DobkLayer::showBox() {
    setProgress("bar_jd", server_dobkDB->boxExp, boxFull);
    setNumber("Label_num_box", server_dobkDB->boxCount);
    if (boxOpening) return;
    bool ready = server_dobkDB->boxCount > 0;
    widget("Image_9").touchable = ready;
    Figure& box = widget("place_box").replaceChild(std::make_unique<Figure>(chest), chestTag);
    box.play(chestShut);
    if (ready) box.run(sequence(wait(.5), call([&box] { box.play(chestReady); })));
}

void DobkLayer::showFragments() {
    auto fragments = GetTabSPData(kind);
    if (std::ranges::count(fragments, selected, &ItemAmount::id) == 0) selected = nthOrEmpty(fragments, 1).id;
    cells.fill(fragments, [this](View cell, const ItemAmount& fragment) {
        cell.setIcon("img_icon", fragment.id);
        cell.setText("Label_held", fmt::format("{}/{}", fragment.count, GetItemNeedCount(fragment.id)));
        cell.setShown("img_ready", !CheckBDobk(fragment.id, kind));
        cell.setShown("img_selected", fragment.id == selected);
        setSubject(cell.node(), fragment.id);
        cell.onTap([this, id = fragment.id] {
            if (std::exchange(selected, id) != id) showFragments();
        });
    });
    showDetail();
}

void DobkLayer::showDetail() {
    setShown("Panel_detail", bool(selected));
    setShown("Label_none", !selected);
    setEnabled("btn_ld", bool(selected));
    setText("btn_ld", !selected || CheckBDobk(selected, kind) ? "夺宝" : "合成");
    if (!selected) return;

    Count held = GetItemCount(selected, kind), needed = GetItemNeedCount(selected);
    setIcon("img_sp", selected);
    explain(widget("img_sp"), selected);
    setText("img_name_bg", infoOf(selected).name);
    setText("Label_about", infoOf(selected).description);
    setText("Label_num", fmt::format("{}/{}", held, needed));
    widget<LoadingBar>("bar_sp").percent = held >= needed ? 100 : percentFull(held, needed);
}

void DobkLayer::scrollOn() {
    if (arrowSteps >= std::ssize(GetTabSPData(kind))) return;
    auto& list = widget<ListView>("ListView_sp");
    // The list may already be further on, because it was dragged or shows the selected fragment.
    list.scrollTo({std::max(list.percent().x, percentAStep * float(++arrowSteps)), 0}, scrollSeconds);
}

void DobkLayer::scrollBack() {
    arrowSteps = std::max(0, arrowSteps - 1);
    widget<ListView>("ListView_sp").scrollTo({0, 0}, scrollSeconds);
}

// Requests.

void DobkLayer::GetDobkLayerData() { Packet_DobkInfo.ask(life, {kind}); }

void DobkLayer::act() {
    if (!CheckBDobk(selected, kind)) return ToSPHC();
    DeleteGuide();
    ToDobkSelect(life, selected, [this, target = Target{kind, selected}] {
        CreateDobkSelectLayer(life, target, [this] { GetDobkLayerData(); });
    });
}

void DobkLayer::ToSPHC() {
    if (!checkRoom({Bag::Equipment})) return;
    Packet_UseItem.ask(
        life, {bag::GetItemGridByID(selected), 1, selected}, [this] { GetDobkLayerData(); },
        [this](int code) {
            if (code != connectionLost) GetDobkLayerData();
        });
}

void DobkLayer::openBox() {
    if (!CheckBOpenBox()) return createTimeLayer("背包已满");
    boxOpening = true;
    widget("Image_9").touchable = false;
    Figure& box = widget("place_box").replaceChild(std::make_unique<Figure>(chest), chestTag);
    box.onMovement = [this](MovementEvent what, const std::string&) {
        if (what == MovementEvent::Complete) ToGetGoods();
    };
    box.play(chestOpens);
}

void DobkLayer::ToGetGoods() {
    boxOpening = false;
    auto opened = [this] {
        showBox();
        GetDobkLayerData();
        createGetGoods(life, {{}, server_dobkOpenBox->items});
    };
    Packet_OpenDobkBox.ask(life, {}, opened, [this](int) { showBox(); });
}

} // namespace plunder
