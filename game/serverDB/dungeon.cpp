// The caches of the campaign and the tower.
#include "game/serverDB/dungeon.h"

#include <unordered_map>

ServerCache<Fuben> server_fubenDB;
ServerCache<std::vector<Gains>> server_MopupDB;

template <class Scenes>
static auto* findScene(Scenes& scenes, SceneId scene) {
    auto found =
        std::find_if(scenes.begin(), scenes.end(), [&](const auto& one) { return one.SceneID == scene; });
    return found == scenes.end() ? nullptr : &*found;
}

template <class Scenes>
static auto* findPoint(Scenes& scenes, SceneId scene, PointIndex point) {
    auto* found = findScene(scenes, scene);
    return found && point && point.value <= std::ssize(found->Point)
               ? &found->Point[point.value - 1]
               : nullptr;
}

static std::optional<Count> valueOf(const FubenScenes& scenes, SceneId scene, PointIndex point,
                                    Count FubenPoint::* field) {
    if (scenes.empty()) return {};
    auto* found = findPoint(scenes, scene, point);
    return found ? found->*field : -1;
}

const FubenScenes& Fuben::GetCopyTableByType(DungeonsType type) const {
    static const FubenScenes none;
    if (type == DungeonsType::ClimbingTower) return tower ? tower->floors : none;
    auto found = campaign.find(type);
    return found == campaign.end() ? none : found->second;
}

std::optional<Count> Fuben::GetPointStars(DungeonsType type, SceneId scene, PointIndex point) const {
    return valueOf(GetCopyTableByType(type), scene, point, &FubenPoint::Stars);
}

std::optional<Count> Fuben::GetPointCD(DungeonsType type, SceneId scene, PointIndex point) const {
    return valueOf(GetCopyTableByType(type), scene, point, &FubenPoint::CD);
}

std::optional<Count> Fuben::GetPointLeftTimes(DungeonsType type, SceneId scene, PointIndex point) const {
    const FubenScenes& all = GetCopyTableByType(type);
    if (type != DungeonsType::Activity || all.empty()) return valueOf(all, scene, point, &FubenPoint::Times);
    auto* found = findScene(all, scene);
    return found ? found->Times : -1;
}

std::optional<Count> Fuben::GetNormalFubenCanBuySurPlusTimes(SceneId scene, PointIndex point) const {
    return valueOf(GetCopyTableByType(DungeonsType::Normal), scene, point, &FubenPoint::SurPlusTimes);
}

SceneId Fuben::GetSceneIdByKey(DungeonsType type, std::size_t index) const {
    const FubenScenes& all = GetCopyTableByType(type);
    return index >= 1 && index <= all.size() ? all[index - 1].SceneID : SceneId();
}

PointIndex Fuben::GetActivityIdxBySceneId(SceneId scene) const {
    return PointIndex(findPoint(GetCopyTableByType(DungeonsType::Activity), scene, PointIndex(1)) ? 1 : 0);
}

void Fuben::SetPointLeftTimes(DungeonsType type, SceneId scene, PointIndex point, Count used) {
    if (type == DungeonsType::Activity) {
        if (auto* found = findScene(campaign[type], scene)) found->Times = used;
    } else if (auto* found = findPoint(campaign[type], scene, point)) {
        found->Times = used;
    }
}

void Fuben::UpdateNormalPointData(SceneId scene, PointIndex point, const FubenPoint& fresh) {
    if (auto* found = findPoint(campaign[DungeonsType::Normal], scene, point)) *found = fresh;
}

Gains SweptBattle::total() const {
    Gains sum{reward.coins, {}};
    std::unordered_map<ItemId, std::size_t> places;
    auto add = [&](const ItemAmount& item) {
        auto [place, isNew] = places.try_emplace(item.id, sum.items.size());
        if (isNew)
            sum.items.push_back(item);
        else
            sum.items[place->second].count += item.count;
    };
    for (const ItemAmount& item : reward.items) add(item);
    for (const auto& drop : drops)
        if (!drop.empty()) add(drop.front());
    std::erase_if(sum.items, [](const ItemAmount& item) { return item.count == 0; });
    return sum;
}
