// The ranking lists, in which the lord appears among the others.
#include "game/Network/packet/rank.h"

#include <algorithm>

#include "server/answers.h"
#include "server/world/army.h"
#include "server/world/legion.h"
#include "server/world/others.h"
#include "server/world/standing.h"

namespace {

/// The ranking list that was last sent to the client. To request a lord's line-up, the client sends his
/// position in this list.
struct LastList {
    static constexpr auto name = "rank";
    RANKING_LIST_TYPE type = RANKING_LIST_ATHLETICS;
};

} // namespace

template <>
inline constexpr auto wire<LastList> = fields<&LastList::type>;

static constexpr Count shown = 50;

/// The first 50 entries of a ranking list. The candidates are the top 50 lords of the contest and the
/// player's own lord. In the contest, he has taken the place of another.
static std::vector<RankRecord> listOf(Player& player, RANKING_LIST_TYPE type) {
    const MainDataRecord& main = player.main;
    std::vector<RankRecord> list{
        {player.id, main.nHeadID, main.level, main.power, main.name, main.corpsName}};
    for (Count rank = 1; rank <= shown; ++rank) {
        OtherLord lord = otherLord(rank);
        list.push_back(
            {lord.id, lord.head, lord.level, power(lord.lineUp()), lord.name, legionOf(player, lord)});
    }
    if (type == RANKING_LIST_ATHLETICS) {
        if (Count own = Standing::of(player).rank; own <= shown) list[own] = list[0];
        list.erase(list.begin());
        return list;
    }
    auto worth = [type](const RankRecord& one) {
        return std::tuple(type == RANKING_LIST_LEVEL ? one.Level : 0, one.Power, one.UserID);
    };
    std::ranges::sort(list, std::greater(), worth);
    list.resize(shown);
    return list;
}

static const Feature rankAnswers([](Answers& answers) {
    answers.on(Packet_GetRankData, [](Player& player, RANKING_LIST_TYPE type) {
        player.stored<LastList>().type = type;
        auto list = listOf(player, type);
        if (type == RANKING_LIST_ATHLETICS) return reply(type, Standing::of(player).rank, list);
        Count before = std::ranges::find(list, player.id, &RankRecord::UserID) - list.begin();
        // In the ranking by power, the client counts ranks from 0.
        return reply(type, before == shown ? 0 : before + (type != RANKING_LIST_FIGHT), list);
    });

    answers.on(Packet_RankMatrix, [](Player& player, int place) {
        PlayerId id = nthOrEmpty(listOf(player, player.stored<LastList>().type), place).UserID;
        if (!id) return refuse();
        std::vector<RankMatrixEntry> generals;
        if (id == player.id) {
            for (const auto& position : player.matrix) {
                const GeneralRecord& general = player.generals.get(position.generalgrid);
                generals.push_back({general.ItemID, general.Lv, general.Star});
            }
        } else {
            OtherLord lord = otherLord(id);
            for (GeneralId general : lord.generals)
                generals.push_back({general, lord.level, lord.level / 20});
        }
        return reply(generals);
    });
});
