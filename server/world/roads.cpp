// Reads the net of roads that is painted on the map.
#include "server/world/roads.h"

#include <cmath>
#include <map>

#include "engine/files.h"
#include "engine/json.h"

static constexpr double speed = 100; ///< units of the map in a second

/// The painted points stand at equal distances, and as far from the cities at both ends.
static Count timeAlong(const engine::Json& points) {
    std::size_t count = points.list().size();
    if (count < 2) return 1;
    double length = 0;
    for (std::size_t i = 1; i < count; ++i)
        length += std::hypot(points[i][0].number().value_or(0) - points[i - 1][0].number().value_or(0),
                             points[i][1].number().value_or(0) - points[i - 1][1].number().value_or(0));
    return std::max<Count>(1, std::lround(length * (count + 1) / (count - 1) / speed));
}

/// Times by both cities.
static const std::map<CityId, std::map<CityId, Count>>& roads() {
    static const auto all = [] {
        std::map<CityId, std::map<CityId, Count>> roads;
        auto net = engine::Json::parse(engine::readFile("tables/cityroad_edit.json").value_or("[]"));
        if (!net) return roads;
        for (const engine::Json& city : net->list())
            for (const engine::Json& road : city[1].list())
                roads[CityId(city[0].whole().value_or(0))][CityId(road[0].whole().value_or(0))] =
                    timeAlong(road[1]);
        return roads;
    }();
    return all;
}

std::vector<CityId> neighbours(CityId city) {
    std::vector<CityId> out;
    if (auto found = roads().find(city); found != roads().end())
        for (const auto& [other, time] : found->second) out.push_back(other);
    return out;
}

Count walkingTime(CityId from, CityId to) {
    auto city = roads().find(from);
    if (city == roads().end()) return 0;
    auto road = city->second.find(to);
    return road == city->second.end() ? 0 : road->second;
}
