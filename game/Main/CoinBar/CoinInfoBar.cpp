// A bar lies inside its screen: only that of the screen in front is ever seen, and none outlives its screen.
#include "game/Main/CoinBar/CoinInfoBar.h"

#include <fmt/format.h>

#include "engine/label.h"
#include "game/Common/costs.h"
#include "game/Common/figures.h"
#include "game/Common/screen.h"
#include "game/Common/things.h"
#include "game/Common/widgets.h"
#include "game/Main/TipsMessage/TipsMessage.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/corps.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace {

enum ENUM_TYPE_BAR { ENUM_TYPE_BAR_COIN = 1, ENUM_TYPE_BAR_ITEM, ENUM_TYPE_BAR_FIGHT };

/// 1,286,400
std::string grouped(Count count) {
    std::string text = std::to_string(count);
    for (int place = int(text.size()) - 3; place > int(count < 0); place -= 3) text.insert(place, ",");
    return text;
}

std::string amountOf(int type, int id) {
    const MainDataRecord& lord = *server_mainDB;
    if (type == ENUM_TYPE_BAR_FIGHT) return grouped(lord.power);
    if (type == ENUM_TYPE_BAR_ITEM) return grouped(payable(ItemId(id)));
    if (id == 3) return fmt::format("{}/{}", lord.tili, lord.max_tili);
    if (id == 4) return fmt::format("{}/{}", lord.naili, lord.max_naili);
    if (id == 13) return grouped(server_CorpsGetInfoDB->m_uCorpsMoney);
    return grouped(GetCoinNum(CoinId(id)));
}

class CoinInfoBar : public Screen {
public:
    explicit CoinInfoBar(EnumLayerType kind) : Screen("Image/TipsCoinBar.json") {
        position = {260, 590};
        for (int number = 1; number <= columns; ++number) {
            auto named = [&](const char* name) { return name + std::to_string(number); };
            int type = value(kind, "ColumnType", number), id = value(kind, "Column", number);
            Node& column = widget(named("img_icon_bg"));
            column.visible = type > 0;
            if (type <= 0) continue;
            Sprite& icon = widget<Sprite>(named("img_coin"));
            icon.setPicture(type == ENUM_TYPE_BAR_ITEM ? thing(ItemId(id)).picture : glyph(CoinId(id)));
            explains(column, 0, id);
            amounts.push_back({widget<Label>(named("label_amount")), type, id, widget(named("img_icon_"))});
        }
        int type = value(kind, "ColumnType", 5);
        Node& fight = widget("img_fight_bg");
        fight.visible = type > 0;
        explains(fight, 1, 1);
        amounts.push_back({widget<Label>("label_amount5"), type, 1, fight});

        life.keep(server_mainDB.changed.listen([this](Change) { Update(); }));
        life.keep(server_CorpsGetInfoDB.changed.listen([this](Change) { Update(); }));
        Update();
    }

private:
    static constexpr int columns = 4;
    struct Amount {
        Label& label;
        int type, id;
        Node& icon;
    };

    static int value(EnumLayerType kind, const char* column, int number) {
        return int(table("coinshow").number(int(kind), column + std::to_string(number)));
    }

    /// A tap tells below the widget what it shows.
    static void explains(Node& widget, int about, int id) {
        ::onTap(widget, [&widget, about, id] {
            Rect area = widget.toStage().around(widget.area());
            CreateTipsMessage(1, about, id, {area.x, area.y - 6});
        }, false);
    }

    void Update() {
        for (auto& [label, type, id, icon] : amounts) {
            if (type <= 0) continue;
            label.setText(amountOf(type, id));
            label.scale = Vec{1, 1} * std::min(1.f, room / std::max(1.f, label.size.width));
            if (type == ENUM_TYPE_BAR_COIN && (id == 1 || id == 2))
                GetAnimationByName(icon, "yuanbaoyinbi_texiao", id == 1 ? "Animation2" : "Animation1", {}, {}, 100).scale =
                    {.5f, .5f};
        }
    }
    static constexpr float room = 96;

    std::vector<Amount> amounts;
};

} // namespace

void AddCoinBar(Node& screen, EnumLayerType kind) {
    auto bar = std::make_unique<CoinInfoBar>(kind);
    if (bar->whole()) screen.put(std::move(bar), layerCoinBar_Tag);
}
