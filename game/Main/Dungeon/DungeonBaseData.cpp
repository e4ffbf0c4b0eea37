// Nothing is cached: the tables are small and read only when a screen is drawn or tapped.
#include "game/Main/Dungeon/DungeonBaseData.h"

#include <algorithm>

#include "game/Rules/costs.h"
#include "game/serverDB/DataTable.h"

namespace campaign {

namespace {

TableRow sceneRow(SceneIndex scene) { return table("scence").getDataById(scene); }
TableRow mapRow(SceneIndex chapter) { return table("nor_copy").getDataById(chapter); }
TableRow pointRow(Point point) { return table("point").getDataById(GetPointId(point)); }
TableRow detailRow(Point point) { return table("nor_copydata").getDataById(GetPointId(point)); }

/// Whether the tables have columns for this point.
bool listed(Point point) { return point.index && point.index.value <= MAXPOINTCOUNT; }

} // namespace

SceneRule ruleOf(RuleId rule) {
    constexpr Count everyDay = 127;
    TableRow row = table("scenerule").getDataById(rule);
    return {.PremiseID = row.id<PointId>("PremiseID"),
            .Times = row.number("Times", -1),
            .Only = row.number("Only") == 1,
            .ConsumeID = row.id<ConsumeId>("ConsumeID"),
            .User_lv = row.number("User_lv"),
            .Week = row.number("Week", everyDay)};
}

Count GetNeedTiLi(RuleId rule) {
    ConsumeId cost = ruleOf(rule).ConsumeID;
    return cost ? nthOrEmpty(GetConsumeTab(cost), 1).ItemNeedNum : 0;
}

SceneId GetSceneId(SceneIndex scene) { return sceneRow(scene).id<SceneId>("ID"); }
SceneIndex GetSceneIdxById(SceneId scene) { return table("scence").first("ID", scene).id<SceneIndex>(); }
DungeonsType GetSceneType(SceneIndex scene) { return sceneRow(scene).id<DungeonsType>("SceneType"); }
int GetSceneCount(DungeonsType type) {
    return int(table("scence").getArrDataByField("SceneType", type).size());
}
RuleId GetSceneRuleId(SceneIndex scene) { return sceneRow(scene).id<RuleId>("RuleID"); }
std::string_view GetMapName(SceneIndex scene) { return sceneRow(scene).text("Name"); }
std::string_view GetMapImage(SceneIndex chapter) { return mapRow(chapter).text("map"); }
int GetPointCount(SceneIndex scene) { return int(sceneRow(scene).number("Count")); }

SceneIndex activityDungeon(int number) { return SceneIndex(globalParameter("HuoDongTimes", number + 1)); }
Count GetActivityTimes() { return globalParameter("HuoDongTimes", 1); }

PointId GetPointId(Point point) {
    return listed(point) ? sceneRow(point.scene).id<PointId>({"ID_#", point.index.value}) : PointId();
}

Point GetSceneIdxAndPointIdxByPointId(PointId point) {
    if (!point) return {};
    for (TableRow scene : table("scence").rows())
        for (int index = 1; index <= MAXPOINTCOUNT; ++index)
            if (scene.id<PointId>({"ID_#", index}) == point)
                return {scene.id<SceneIndex>(), PointIndex(index)};
    return {};
}

RuleId GetPointRuleId(Point point) { return pointRow(point).id<RuleId>("RuleID"); }
std::string_view GetPointName(Point point) { return pointRow(point).text("Name"); }
std::string_view GetPointDesc(Point point) { return detailRow(point).text("point_des"); }
bool CheckPointIsBoss(Point point) { return point.index.value == GetPointCount(point.scene); }

PointType GetPointType(Point point) {
    return mapRow(point.scene).id<PointType>({"point_res#", point.index.value});
}

engine::Vec MakePointPos(Point point) {
    auto place = mapRow(point.scene).numbers({"point_pos#", point.index.value});
    return {float(nthOrEmpty(place, 1)), float(nthOrEmpty(place, 2))};
}

std::vector<ItemId> GetRewardList(Point point) {
    std::vector<ItemId> items;
    for (int column = 1; column <= MAX_REWARDITEM_COUNT; ++column) {
        auto item = detailRow(point).id<ItemId>({"point_item#", column});
        if (item && std::find(items.begin(), items.end(), item) == items.end()) items.push_back(item);
    }
    return items;
}

std::vector<MonsterPreview> GetMonsterList(Point point) {
    std::vector<MonsterPreview> monsters;
    for (int slot = 1; slot <= MAX_MONSTER_COUNT; ++slot) {
        std::string_view position = detailRow(point).text({"point_pos_#", slot});
        if (!table("point").has(position)) continue;
        if (TableRow monster = table("monst").getDataById(pointRow(point).number(position)))
            monsters.push_back({monster.id<MonsterId>(), monster.id<MonsterType>("Type"),
                                monster.text("Military"), monster.number("resID")});
    }
    std::stable_sort(monsters.begin(), monsters.end(),
                     [](auto& one, auto& other) { return one.MonsterType < other.MonsterType; });
    return monsters;
}

} // namespace campaign
