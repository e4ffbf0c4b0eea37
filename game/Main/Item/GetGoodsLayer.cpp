// The window grows with the number of rows, up to three. If there are more rows, the player can scroll.
#include "game/Main/Item/GetGoodsLayer.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/label.h"
#include "engine/scroll.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"

using namespace engine;

namespace {

constexpr int perRow = 4, shownRows = 3;
constexpr int mostShown = 240; ///< as many as a bag holds; a longer list would only stall the game
constexpr float columnWidth = 140, rowHeight = 135;

class GetGoodsLayer : public Screen {
public:
    GetGoodsLayer(const Gains& gains, std::function<void()> closed)
        : Screen("GetGoodsLayer"), closed(std::move(closed)) {
        onTap("btn_confirm", [this] {
            remove();
            callBack(this->closed);
        });
        int total = std::min(int(gains.coins.size() + gains.items.size()), mostShown);
        int rows = (total + perRow - 1) / perRow;
        resize(std::min(rows, shownRows));
        auto& goods = widget<ScrollView>("sv_goods");
        goods.setInnerSize({goods.size.width, rows * rowHeight});
        goods.vertical = rows > shownRows;

        int place = 0;
        float left = goods.size.width / 2 - (std::min(total, perRow) - 1) * columnWidth / 2;
        auto add = [&](const ThingInfo& thing, Icon icon, std::string count) {
            if (place == total) return;
            Vec middle{left + place % perRow * columnWidth, (rows - place / perRow) * rowHeight - 56};
            auto& slot = goods.add<Sprite>("Image/imgres/common/kuang_getgoods.png");
            slot.position = middle;
            icon.count = std::move(count);
            MakeHeadIcon(slot, icon);
            auto& name = goods.add<Label>(thing.name, TextStyle{.size = 19, .colour = {74, 42, 31}});
            name.anchor = {.5f, .5f};
            name.position = middle - Vec{0, 63};
            ++place;
        };
        for (auto [coin, count] : gains.coins) add(infoOf(coin), coin, std::to_string(count));
        for (auto [item, count] : gains.items) add(infoOf(item), item, fmt::format("x{}", count));

        auto& body = widget("Panel_action");
        body.scale = {.4f, .4f};
        body.opacity = 100;
        body.run(fadeIn(.3));
        body.run(sequence(scaleTo(.2, 1.2f), scaleTo(.1, 1), call([this] { celebrate(); })));
    }

private:
    /// Makes the window taller, to fit this many rows. Its widgets keep their distance to the top or the
    /// bottom edge.
    void resize(int rows) {
        float more = (rows - 1) * rowHeight;
        widget("img_caidai").position.y += more / 2;
        for (auto name : {"img_kuang", "img_bg_nei", "sv_goods"}) widget(name).size.height += more;
        for (auto name : {"btn_confirm", "sv_goods"}) widget(name).position.y -= more / 2;
    }

    /// Plays the opening effect: a ribbon unrolls while light falls over it.
    void celebrate() {
        auto effect = [this]() -> Figure& {
            return widget("img_caidai").add<Figure>("StrengthenEquip_effect_01");
        };
        playThenLoop(effect(), "huodejianli01_01", "huodejianli01_02");
        playThenLoop(effect(), "huodejianli02_01", "huodejianli02_02");
    }

    std::function<void()> closed;
};

} // namespace

void createGetGoods(Life& opener, const Gains& gains, std::function<void()> closed) {
    if (gains.coins.empty() && gains.items.empty()) return callBack(closed);
    auto* popup = showScreen<GetGoodsLayer>(layerGetGoodsTag, gains, std::move(closed));
    if (!popup) return;
    popup->z = layerLoading_Tag - 1; // later screens with tags below this open behind the popup
    removeWhenEnded(opener, *popup);
}
