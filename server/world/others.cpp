// The other lords are generated from pseudo-random numbers that depend only on their rank.
#include "server/world/others.h"

#include <algorithm>
#include <cmath>

#include "game/Fight/FightServer.h"
#include "game/Main/Matrix/MatrixLayerLogic.h"
#include "game/serverDB/DataTable.h"
#include "server/world/ranks.h"

static constexpr std::int64_t firstId = 1'000'000;

static constexpr int lowestLevel = 8, highestLevel = 100;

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
    Count rank = 1;
    while (levelAt(rank) > std::max(level, lowestLevel)) ++rank;
    return rank;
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

/// Draw the name before anything else: lordNamed() draws only the name.
static std::string drawName(Draws& next) {
    static constexpr const char* family[] = {
        "赵", "钱", "孙", "李", "周", "吴", "郑", "王", "诸葛", "司马", "夏侯", "公孙", "太史", "皇甫"};
    static constexpr const char* given[] = {
        "破军", "长歌", "问天", "惊鸿", "听雨", "无忌", "凌云", "望舒", "逐日",
        "踏雪", "临渊", "承影", "断水", "揽月", "怀远", "定远", "平川", "墨尘"};
    std::string name = family[next(std::size(family))];
    return name + given[next(std::size(given))];
}

OtherLord otherLord(Count rank) {
    static constexpr const char* corps[] = {"虎贲营", "青龙会", "白马义从", "铜雀台", "卧龙岗", "锦帆军", ""};
    Draws next(rank);
    OtherLord lord;
    lord.rank = rank;
    lord.id = PlayerId(firstId + rank);
    lord.name = drawName(next);
    lord.corps = corps[next(std::size(corps))];
    lord.level = levelAt(rank);
    lord.head = ImageId(141 + next(6));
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

OtherLord otherLord(PlayerId id) { return id.value > firstId ? otherLord(id.value - firstId) : OtherLord(); }

OtherLord lordNamed(std::string_view name) {
    constexpr Count lastRank = 10'000;
    for (Count rank = 1; rank <= lastRank; ++rank)
        if (Draws next(rank); drawName(next) == name) return otherLord(rank);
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
