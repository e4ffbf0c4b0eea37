// A currency bar is a child of its screen, so it is covered and removed together with it.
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

std::string amountOf(int type, int id) {
    const MainDataRecord& lord = *server_mainDB;
    if (type == ENUM_TYPE_BAR_FIGHT) return withCommas(lord.power);
    if (type == ENUM_TYPE_BAR_ITEM) return withCommas(availableToPay(ItemId(id)));
    if (id == 3) return fmt::format("{}/{}", lord.tili, lord.max_tili);
    if (id == 4) return fmt::format("{}/{}", lord.naili, lord.max_naili);
    return withCommas(GetCoinNum(CoinId(id)));
}

class CoinInfoBar : public Screen {
public:
    explicit CoinInfoBar(EnumLayerType kind) : Screen("Image/TipsCoinBar.json") {
        position = barPlace;
        for (int number = 1; number <= 5; ++number) {
            auto named = [&](const char* name) { return name + std::to_string(number); };
            TableRow row = table("coinshow").getDataById(kind);
            int type = int(row.number({"ColumnType#", number})), id = int(row.number({"Column#", number}));
            Node& column = widget(number < 5 ? named("img_icon_bg") : "img_fight_bg");
            column.visible = type > 0;
            if (type <= 0) continue;

            if (type != ENUM_TYPE_BAR_FIGHT)
                widget<Sprite>(named("img_coin"))
                    .setPicture(
                        type == ENUM_TYPE_BAR_COIN ? smallIcon(CoinId(id)) : infoOf(ItemId(id)).picture);
            explainOnTap(column, type == ENUM_TYPE_BAR_FIGHT, id);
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
        Node* icon;
    };

    void Update() {
        for (auto& [type, id, amount, icon] : columns) {
            amount.setText(amountOf(type, id));
            fit(amount, type == ENUM_TYPE_BAR_FIGHT ? 130 : 96);
            if (type == ENUM_TYPE_BAR_COIN && (id == 1 || id == 2)) shine(*icon, CoinId(id));
        }
    }

    std::vector<Column> columns;
};

} // namespace

void AddCoinBar(Node& screen, EnumLayerType kind) {
    auto bar = std::make_unique<CoinInfoBar>(kind);
    if (bar->hasAllWidgets()) screen.replaceChild(std::move(bar), layerCoinBar_Tag);
}

std::string withCommas(Count count) {
    std::string text = std::to_string(count);
    for (int place = int(text.size()) - 3; place > int(count < 0); place -= 3) text.insert(place, ",");
    return text;
}

void explainOnTap(Node& column, bool power, Count id) {
    auto explain = [&column, power, id] {
        Rect area = column.toStage().boundingBoxOf(column.area());
        CreateTipsMessage(1, power, int(id), {area.x, area.y - 6});
    };
    onTap(column, explain, false);
}

void shine(Node& icon, CoinId coin) {
    constexpr int lightTag = 100;
    auto movement = coin == coins::silver ? "Animation2" : "Animation1";
    GetAnimationByName(icon, "yuanbaoyinbi_texiao", movement, {}, {}, lightTag).scale = {.5f, .5f};
}
