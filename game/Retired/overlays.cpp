// The currency bar uses the layout of its successor, which has the same four slots.
#include "game/Retired/overlays.h"

#include <fmt/format.h>

#include "engine/log.h"
#include "engine/utf8.h"
#include "game/Base/kinds.h"
#include "game/Common/popup.h"
#include "game/Common/widgets.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/NoticeBoard/NoticeSTiplayer.h"
#include "game/Rules/gate.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace retired {

namespace {

constexpr int coinSlots = 4;

std::string amountOf(CoinId coin) {
    constexpr CoinId stamina{3}, endurance{4};
    const MainDataRecord& lord = *server_mainDB;
    if (coin == stamina) return fmt::format("{}/{}", lord.tili, lord.max_tili);
    if (coin == endurance) return fmt::format("{}/{}", lord.naili, lord.max_naili);
    return std::to_string(GetCoinNum(coin));
}

class OkCancelLayer : public Popup {
public:
    OkCancelLayer(Life& opener, const std::string& text, std::function<void()> agreed)
        : Popup(opener, "Image/TipLayerOk_CancelLayer.json", "Image_1", "Button_Cancel") {
        setText("Label_Text", text);
        onTap("Button_Ok", [this, agreed] {
            remove();
            callBack(agreed);
        });
    }
};

class ItemInfoLayer : public Popup {
public:
    ItemInfoLayer(Life& opener, ItemId item, Count held)
        : Popup(opener, "Image/ItemInfoLayer.json", "img_bg_popInfo", "btn_closed_pop") {
        // The first picture is for `res_id` 2, the first colour for quality 2.
        const std::vector<std::string_view> pictures{
            "Image/daoju/icon_daoju_hao.png", "Image/daoju/icon_daoju_zhu.png",
            "Image/daoju/icon_daoju_baoshi.png", "Image/daoju/icon_daoju_gift.png",
            "Image/daoju/icon_daoju_juanzhou.png"};
        constexpr Colour colours[] = {{29, 255, 50}, {29, 167, 255}, {255, 115, 228}, {255, 231, 70}};

        ThingInfo shown = infoOf(item);
        std::string_view picture = nthOrEmpty(pictures, table("item").getDataById(item).number("res_id") - 1);
        setText("label_number_pop", fmt::format("持有： {}", held));
        setPicture("img_icon_pop", picture.empty() ? "Image/daoju/icon_daoju_shu.png" : picture);
        // {} = 1..7
        auto mark = fmt::format("Image/common/pinzhi_icon/icon_pingzhi_{}.png", std::max(1, shown.quality));
        setPicture("img_iconbg_pop", mark);
        setText("label_info_pop", shown.description);
        setText("label_name_pop", shown.name);
        if (int place = shown.quality - 2; place >= 0 && place < std::ssize(colours))
            setColour("label_name_pop", colours[place]);
    }
};

class NoticeTipLayer : public notices::NoticeSTiplayer {
public:
    NoticeTipLayer(const std::string& text, float size, Colour colour, Vec place) : NoticeSTiplayer(text, 0) {
        TextStyle style = label.style();
        style.size = size;
        style.colour = colour;
        label.setStyle(style);
        label.position = place;
        fitStrip();
    }
};

} // namespace

AniSkipLayer::AniSkipLayer(std::function<void()> skipped) : Screen("Image/AnimaitionSkipLayer.json") {
    constexpr double slideSeconds = .2;
    Node &top = widget("Image_Top"), &bottom = widget("Image_Bottom");
    top.run(moveBy(slideSeconds, {0, -top.size.height}));
    bottom.run(moveBy(slideSeconds, {0, bottom.size.height}));
    onTap("Button_Skip", [skipped] { skipped ? skipped() : log("no callBack"); });
}

std::string_view GetCoinPathByID(CoinId coin) { return coin ? infoOf(coin).picture : ""; }

CoinInfoBar& CoinInfoBar::AddCoinBar(Node& parent) {
    return parent.replaceChild(std::make_unique<CoinInfoBar>(), layerCoinBar_Tag);
}

CoinInfoBar::CoinInfoBar() : Screen("Image/TipsCoinBar.json") {
    position = barPlace;
    for (int slot = 1; slot <= coinSlots; ++slot) setText(fmt::format("label_amount{}", slot), "");
    UpdateFightNum(server_mainDB->power);
}

void CoinInfoBar::UpdateCoinBar(const std::vector<CoinId>& coins, bool showPower) {
    Count unused = coinSlots - std::ssize(coins);
    for (int slot = 1; slot <= coinSlots; ++slot) {
        CoinId coin = nthOrEmpty(coins, slot - unused);
        setShown(fmt::format("img_icon_bg{}", slot), slot > unused);
        setText(fmt::format("label_amount{}", slot), amountOf(coin));
        if (auto path = GetCoinPathByID(coin); !path.empty())
            setPicture(fmt::format("img_coin{}", slot), path);
    }
    setShown("img_fight_bg", showPower);
}

void CoinInfoBar::UpdateFightNum(Count power) { setNumber("label_amount5", power); }

void CoinInfoBar::ShowHideBar(bool shown) {
    for (int slot = 1; slot <= coinSlots; ++slot) setShown(fmt::format("img_icon_bg{}", slot), shown);
    setShown("img_fight_bg", shown);
}

void createOk_Cancel_TipLayer(Life& opener, const std::string& text, std::function<void()> agreed) {
    showPopup<OkCancelLayer>(opener, layerTip_Tag, text, std::move(agreed));
}

void showErrorTip(std::string_view text, double seconds) {
    constexpr std::size_t aRow = 21;
    auto layout = Layout::load("ErrorTip");
    Scene* scene = Stage::current().scene();
    if (!layout || !scene) return;
    View tip(scene->add(std::move(layout), layerTip_Tag, layerTip_Tag));
    auto signs = characters(text);
    auto cut = signs.size() > aRow ? std::size_t(signs[aRow].data() - text.data()) : text.size();
    tip.setText("Label_row1", text.substr(0, cut));
    tip.setText("Label_row2", text.substr(cut), 510);

    Node& box = tip.widget("Image_box");
    box.scale = {.7f, .7f};
    box.run(sequence(
        scaleTo(.1, 1.2f), scaleTo(.1, 1), wait(seconds), fadeOut(1), call([tip] { tip.node().remove(); })));
}

void ShowNoticeTipLayer(const std::string& text, float size, Colour colour, Vec place) {
    showScreen<NoticeTipLayer>(layerTip_Tag, text, size, colour, place);
}

void createItemInfo(Life& opener, ItemId item, Count held) {
    showPopup<ItemInfoLayer>(opener, layerItemInfo_Tag, item, held);
}

Node* TipVIPLayer(int function, Node& parent) {
    auto gate = CheckVIPFunction(function, *server_mainDB);
    if (!gate) return nullptr;
    auto& ribbon = parent.add<Sprite>("Image/imgres/dungeon/vip_bg.png");
    ribbon.position = {-24, 24};
    ribbon.rotation = -45; // the picture is horizontal, so it is rotated together with its text
    ribbon.add<Label>(fmt::format("VIP{}", gate->vipLevel), TextStyle{.size = 18, .colour = {255, 194, 30}})
        .anchor = {.5f, .5f};
    return &ribbon;
}

} // namespace retired
