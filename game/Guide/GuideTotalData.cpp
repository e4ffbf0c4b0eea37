// Each row of `dropguide` is a "road": one way to get an item or a currency. Its `Type` says which screen the
// road leads to (GotoUIType), and how its title and text are made. For dungeons, `para1` is the scene and
// `para2` the point.
#include "game/Guide/GuideTotalData.h"

#include <fmt/format.h>

#include "game/Base/templates.h"
#include "game/Main/Dungeon/DungeonBaseData.h"
#include "game/Main/Dungeon/DungeonLogic.h"
#include "game/Rules/things.h"
#include "game/serverDB/lord.h"

namespace sources {

namespace {

using Names = std::vector<std::string_view>;
// Titles of roads. A road's `para4` is the number of its title, from 1.
const Names taverns{"英雄酒馆", "银币酒馆", "金币酒馆"};
const Names plunders{"夺宝奇兵", "神武夺宝", "宝马夺宝"};
const Names bags{"背包", "消耗品背包", "碎片背包", "将魂背包", "装备背包", "宝物背包", "灵宝背包"};
const Names missionTabs{"任务", "主线任务", "日常任务", "国战任务", "军团任务", "试炼任务", "升级任务"};
// Names of shops. A road's `para1` is the number of its shop, from 1.
const Names shops{"澜舟小铺", "比武商店", "军团商店", "神秘商店"};

GotoUIType typeOf(TableRow road) { return GotoUIType(road.number("Type")); }

bool isDungeon(GotoUIType type) {
    return type == UI_NormalFB || type == UI_Pata || type == UI_EliteFB || type == UI_Activity;
}

campaign::Point pointOf(TableRow road) {
    return {campaign::GetSceneIdxById(road.id<SceneId>("para1")), road.id<PointIndex>("para2")};
}

std::string_view plainTitle(GotoUIType type) {
    switch (type) {
        case UI_NormalFB: return "主线副本";
        case UI_Pata: return "通天塔";
        case UI_EliteFB: return "精英副本";
        case UI_Activity: return "活动副本";
        case UI_BiWu: return "比武功能";
        case UI_DanYao: return "丹药炼化";
        case UI_Vip: return "充值";
        default: return "";
    }
}

} // namespace

std::string_view GetItemNameByType(Source subject) {
    return std::visit([](auto id) { return infoOf(id).name; }, subject);
}

std::optional<Count> GetOwnNum(Source subject) {
    if (auto* item = std::get_if<ItemId>(&subject)) return numberOwned(*item);
    CoinId coin = std::get<CoinId>(subject);
    bool own = table("coin").getDataById(coin).number("object") == 1 && purseOf(coin);
    return own ? std::optional(GetCoinNum(coin)) : std::nullopt;
}

std::vector<TableRow> GetRoadData(Source subject) {
    auto* item = std::get_if<ItemId>(&subject);
    auto group = item ? table("item").getDataById(*item).number("GoGroup")
                      : table("coin").getDataById(std::get<CoinId>(subject)).number("go");
    auto roads = table("dropguide").getArrDataByField("GuideID", group);
    return {roads.begin(), roads.end()};
}

std::string GetTitleByType(TableRow road, Source subject) {
    GotoUIType type = typeOf(road);
    auto variant = road.number("para4");
    if (variant == 0 || type == UI_DanYao) return std::string(plainTitle(type));
    if (type == UI_Shop && variant <= 2) {
        std::string_view shop = table("shop").getDataById(road.number("para1")).text("ShopName");
        return fmt::format("{}{}", shop, variant == 2 ? GetItemNameByType(subject) : "");
    }
    const Names* titles =
        type == UI_JiuGuan   ? &taverns
        : type == UI_Dobk    ? &plunders
        : type == UI_Bag     ? &bags
        : type == UI_Mission ? &missionTabs
                             : nullptr;
    return std::string(titles ? nthOrEmpty(*titles, variant) : "");
}

std::string GetCopyTimesInfo(TableRow road) {
    GotoUIType type = typeOf(road);
    if (!isDungeon(type) || type == UI_Pata || !road.number("para1")) return "";
    campaign::Attempts today = campaign::rulesNow().attempts(pointOf(road));
    return today.limited() ? fmt::format("( {}/{} )", today.left(), today.all) : "( 无限 )";
}

std::string GetSubTitle(TableRow road) {
    std::string_view text = road.text("text");
    auto with = [text](std::string_view first, std::string_view second = {}) {
        return fillTemplate(text, {std::string(first), std::string(second)});
    };
    GotoUIType type = typeOf(road);
    if (text.find('%') == text.npos) return std::string(text);
    if (isDungeon(type))
        return with(campaign::GetMapName(pointOf(road).scene), campaign::GetPointName(pointOf(road)));
    if (type == UI_Shop) return with(nthOrEmpty(shops, road.number("para1")));
    return type == UI_Bag ? with(infoOf(road.id<ItemId>("para2")).name) : "";
}

GoTo ToGuideSubUI(TableRow road) {
    GoTo way{typeOf(road)};
    std::int64_t first = isDungeon(way.id) ? pointOf(road).scene.value : road.number("para1");
    for (std::int64_t parameter : {first, road.number("para2"), road.number("para3")})
        if (parameter != 0) (!way.Cmd_1 ? way.Cmd_1 : !way.Cmd_2 ? way.Cmd_2 : way.Cmd_3) = parameter;
    return way;
}

} // namespace sources
