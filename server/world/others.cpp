// The other lords are generated from pseudo-random numbers that depend only on their rank.
#include "server/world/others.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "game/Fight/FightServer.h"
#include "game/Main/Matrix/MatrixLayerLogic.h"
#include "game/serverDB/DataTable.h"
#include "server/world/legion.h"
#include "server/world/ranks.h"

static constexpr std::int64_t firstOtherLord = 1'000'000;

static constexpr int lowestLevel = 8, highestLevel = 100;
/// There are fewer lords than names. nameAt() needs a power of two.
static constexpr Count differentNames = 32 * 32 * 16;

/// The level of the lord with this rank. Levels fall quickly among the best and slowly further down, where
/// beginners find their first rivals.
static int levelAt(Count rank) {
    constexpr double crowdFrom = 2000, ranksToALevel = 180;
    double place = double(std::max<Count>(1, rank));
    double level = highestLevel - 9 * std::log(std::min(place, crowdFrom)) -
                   std::max(0., place - crowdFrom) / ranksToALevel;
    return int(std::max<double>(level, lowestLevel));
}

Count rankOfLevel(int level) {
    auto tooHigh = [&](Count rank) { return levelAt(rank) > std::max(level, lowestLevel); };
    return *std::ranges::partition_point(std::views::iota(Count(1), differentNames), tooHigh);
}

/// Pseudo-random numbers for the lord of a rank.
struct Draws {
    explicit Draws(Count rank) : draw(std::uint64_t(rank) * 0x9E3779B97F4A7C15u) {}
    std::size_t operator()(std::size_t count) {
        draw ^= draw >> 29;
        draw *= 0xBF58476D1CE4E5B9u;
        return std::size_t(draw >> 33) % count;
    }
    std::uint64_t draw;
};

/// The name of the lord with this rank. No two have the same.
static std::string nameAt(Count rank) {
    static constexpr const char* family[32] = {
        "赵", "钱", "孙", "李",   "周",   "吴",   "郑",   "王",   "冯",   "陈",  "沈",
        "韩", "杨", "秦", "许",   "何",   "吕",   "张",   "曹",   "魏",   "陆",  "程",
        "顾", "萧", "叶", "诸葛", "司马", "夏侯", "公孙", "太史", "皇甫", "上官"};
    static constexpr const char* given[2][32] = {
        {"听", "望", "踏", "逐", "问", "映", "惊", "揽", "怀", "凌", "飞", "醉", "寒", "玄", "苍", "孤",
         "白", "青", "破", "断", "千", "远", "素", "落", "倚", "观", "寻", "晓", "暮", "归", "沧", "流"},
        {"云", "雨", "月", "雪", "霜", "江", "山", "川", "星", "河", "鸿", "尘", "舟", "松", "秋", "影"}};
    // Shuffles the names, so that neighbours do not resemble each other. Different ranks keep different
    // numbers, because the factor is odd and `differentNames` is a power of two.
    Count number = rank % differentNames;
    for (int round = 0; round < 3; ++round) number = (number ^ number >> 7) * 9541 % differentNames;
    return std::string(family[number % 32]) + given[0][number / 32 % 32] + given[1][number / 1024];
}

OtherLord otherLord(Count rank) {
    constexpr int independent = 4; ///< for 24 lords with a legion, this many have none
    Draws next(rank);
    OtherLord lord;
    lord.rank = rank;
    lord.id = PlayerId(firstOtherLord + rank);
    lord.name = nameAt(rank);
    lord.level = levelAt(rank);
    lord.head = ImageId(141 + next(6));
    lord.corps = otherLegion(1 + int(next(otherLegions + independent))).name;
    // These two results are not used. Without them all lords would get other generals, and so would the
    // mercenaries whom players have hired.
    next(1), next(1);
    auto generals = table("general").getArrDataByField("Type", 4),
         guardians = table("general").getArrDataByField("Type", 5);
    for (int i = 0; i < 5 && !generals.empty(); ++i) {
        auto chosen = generals.begin() + next(generals.size());
        lord.generals.push_back(chosen->id<GeneralId>());
        generals.erase(chosen);
    }
    // Generals with a short range stand in front. All fighters walk towards the first living enemy: if that
    // were an archer, the sides would walk through each other.
    std::ranges::stable_sort(lord.generals, {}, [](GeneralId general) {
        return table("general").getDataById(general).number("dis");
    });
    lord.generals.push_back(
        GeneralId(guardians.empty() || lord.level < 20 ? 0 : guardians[next(guardians.size())].id()));
    return lord;
}

OtherLord otherLord(PlayerId id) {
    return id.value > firstOtherLord ? otherLord(id.value - firstOtherLord) : OtherLord();
}

OtherLord lordNamed(std::string_view name) {
    for (Count rank = 1; rank <= differentNames; ++rank)
        if (nameAt(rank) == name) return otherLord(rank);
    return {};
}

LineUp OtherLord::lineUp() const {
    LineUp side;
    for (std::size_t i = 0; i < generals.size() && i < side.size(); ++i)
        if (generals[i] && level >= formation::openingLevel(Position(i + 1)))
            side[i] = fight::generalAt(generals[i], level);
    formRanks(side);
    return side;
}
