// A bar lies inside its screen: only that of the screen in front is ever seen, and none outlives its screen.
#include "game/Main/CoinBar/CoinInfoBar.h"

#include <fmt/format.h>

#include "engine/label.h"
#include "game/Common/figures.h"
#include "game/Common/screen.h"
#include "game/Common/widgets.h"
#include "game/Main/TipsMessage/TipsMessage.h"
#include "game/Rules/costs.h"
#include "game/Rules/things.h"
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
    return grouped(GetCoinNum(CoinId(id)));
}

class CoinInfoBar : public Screen {
public:
    explicit CoinInfoBar(EnumLayerType kind) : Screen("Image/TipsCoinBar.json") {
        position = {260, 590};
        for (int number = 1; number <= 5; ++number) {
            auto named = [&](const char* name) { return name + std::to_string(number); };
            TableRow row = table("coinshow").getDataById(kind);
            int type = int(row.number({"ColumnType#", number})), id = int(row.number({"Column#", number}));
            Node& column = widget(number < 5 ? named("img_icon_bg") : "img_fight_bg");
            column.visible = type > 0;
            if (type <= 0) continue;

            if (type != ENUM_TYPE_BAR_FIGHT)
                widget<Sprite>(named("img_coin"))
                    .setPicture(type == ENUM_TYPE_BAR_COIN ? glyph(CoinId(id)) : thing(ItemId(id)).picture);
            // A tap tells below the column what it shows.
            ::onTap(
                column,
                [&column, type, id] {
                    Rect area = column.toStage().around(column.area());
                    CreateTipsMessage(1, type == ENUM_TYPE_BAR_FIGHT, id, {area.x, area.y - 6});
                },
                false);
            columns.push_back(
                {type, id, widget<Label>(named("label_amount")), column.find(named("img_icon_"))});
        }
        life.keep(server_mainDB.changed.listen([this](Change) { Update(); }));
        life.keep(server_CorpsGetInfoDB.changed.listen([this](Change) { Update(); }));
        Update();
    }

private:
    struct Column {
        int type, id;
        Label& amount;
        Node* shine;
    };

    void Update() {
        for (auto& [type, id, amount, shine] : columns) {
            amount.setText(amountOf(type, id));
            fit(amount, type == ENUM_TYPE_BAR_FIGHT ? 130 : 96);
            if (type == ENUM_TYPE_BAR_COIN && (id == 1 || id == 2))
                GetAnimationByName(*shine, "yuanbaoyinbi_texiao", id == 1 ? "Animation2" : "Animation1", {},
                                   {}, 100)
                    .scale = {.5f, .5f};
        }
    }

    std::vector<Column> columns;
};

} // namespace

void AddCoinBar(Node& screen, EnumLayerType kind) {
    auto bar = std::make_unique<CoinInfoBar>(kind);
    if (bar->whole()) screen.put(std::move(bar), layerCoinBar_Tag);
}
