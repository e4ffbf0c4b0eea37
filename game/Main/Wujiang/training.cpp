// The client's check of training costs, against the lord's currencies and bag in the caches.
#include "game/Main/Wujiang/training.h"

namespace generals {

std::string_view Step::lacking() const {
    for (const ConsumeItemData& one : costs())
        if (!one.Enough()) return one.Name;
    return "";
}

Obstacle Step::forLord() const {
    if (obstacle != Obstacle::None) return obstacle;
    return std::ranges::all_of(costs(), &ConsumeItemData::Enough) ? Obstacle::None : Obstacle::Cost;
}

} // namespace generals
