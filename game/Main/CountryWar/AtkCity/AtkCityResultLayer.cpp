// The result of a siege, a duel or a high order (a blood war, or holding a city). A siege can end on the
// screen before its result arrives; until then the dialog only says that it is over.
#include <fmt/format.h>

#include "engine/figure.h"
#include "engine/scroll.h"
#include "game/Common/icons.h"
#include "game/Main/CountryWar/AtkCity/dialogs.h"

using namespace engine;

namespace war {

namespace {

constexpr int markTag = 500, coinRows = 3;
constexpr float withoutItems = 170; ///< moves the currencies to the right if there are no items
constexpr float itemPitch = 110, itemSize = 96;
constexpr std::size_t mostItems = 40;

ServerCache<WarResult>& resultsOf(TYPE_RESULT type) {
    return type == TYPE_RESULT_ENDWAR   ? server_countrywarResultDB
           : type == TYPE_RESULT_SINGLE ? server_SingleResultDB
                                        : server_BloorOrDefenseResultDB;
}

class AtkCityResultLayer : public Screen {
public:
    AtkCityResultLayer(ServerCache<WarResult>& result, std::function<void()> closed)
        : Screen("AtkCityWarResultLayer"), result(result) {
        auto close = [this, closed = std::move(closed)] {
            remove();
            callBack(closed);
        };
        auto mayClose = [this, close] { onTap("Panel_WarResult", close, false); };
        // The lord may have stopped the order by a double click: its second click must not close the result.
        if (&result == &server_BloorOrDefenseResultDB)
            run(sequence(wait(.35), call(mayClose)));
        else
            mayClose();
        life.keep(result.changed.listen([this](Change) { showResult(); }));
        showResult();
    }

private:
    void showResult() {
        showMark(result ? result->win : -1);
        setShown("img_bg_result", bool(result));
        setNumber("Label_streak", result->MaxLS);
        setNumber("Label_hurt", result->Hurt);
        setNumber("Label_lost", result->Lost);
        bool nothing = result->BaseReward.empty() && result->ItemReWard.empty();
        setShown("Label_20", nothing);
        setShown("Image_spoils", !nothing);
        setShown("Panel_coins", !nothing);
        showCoins();
        showItems();
    }

    void showMark(int win) {
        Node& place = widget("img_wen");
        if (win == 0 || win == 1)
            place.replaceChild(std::make_unique<Figure>("Fight_Win_001_lq"), markTag)
                .play(win ? "Animation10" : "Animation11");
        else
            place.replaceChild(std::make_unique<Sprite>("Image/imgres/countrywar/xz_over.png"), markTag);
    }

    /// If the lord has won no currencies, the first two rows of the layout are shown with 0.
    void showCoins() {
        const auto& coins = result->BaseReward;
        widget("Panel_coins").position.x = result->ItemReWard.empty() ? withoutItems : 0;
        for (int row = 1; row <= coinRows; ++row) {
            View line = subview(fmt::format("img_r{}", row)); // {} = 1..3
            auto [coin, count] = nthOrEmpty(coins, row);
            line.node().visible = coins.empty() ? row < coinRows : !smallIcon(coin).empty();
            line.setNumber("Label_num", count);
            if (!smallIcon(coin).empty())
                setPicture(fmt::format("img_r{}1", row), smallIcon(coin)); // {} = 1..3
        }
    }

    void showItems() {
        auto& view = widget<ScrollView>("ScrollView_jl");
        std::size_t count = std::min(result->ItemReWard.size(), mostItems);
        view.inner().removeChildren();
        view.setInnerSize({itemPitch * float(count), view.size.height});
        // If there is nothing to scroll, taps here must reach the panel below, which closes the dialog.
        view.touchable = itemPitch * float(count) > view.size.width;
        for (std::size_t place = 0; place < count; ++place) {
            ItemId item = result->ItemReWard[place].id;
            if (infoOf(item).name.empty()) continue;
            auto& slot = view.inner().add<Sprite>();
            slot.size = {itemSize, itemSize};
            slot.fixed = true;
            slot.position = {itemPitch * (float(place) + .5f), view.size.height / 2};
            MakeHeadIcon(slot, item);
        }
    }

    const ServerCache<WarResult>& result;
};

} // namespace

std::unique_ptr<Screen> CreateAtkWarResultLayer(TYPE_RESULT type, std::function<void()> closed) {
    return std::make_unique<AtkCityResultLayer>(resultsOf(type), std::move(closed));
}

} // namespace war
