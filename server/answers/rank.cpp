// The ranking lists: the lord among the others.
#include "game/Network/packet/rank.h"

#include "server/answers/all.h"
#include "server/world/army.h"
#include "server/world/others.h"
#include "server/world/standing.h"

static constexpr Count shown = 50;

/// The lord's place in a list that the others fill by their rank.
static Count placeOf(Player& player, RANKING_LIST_TYPE type) {
    if (type == RANKING_LIST_ATHLETICS) return Standing::of(player).rank;
    Count place = 1;
    auto stronger = [&](const OtherLord& other) {
        return type == RANKING_LIST_LEVEL ? other.level > player.main.level
                                          : power(other.lineUp()) > player.main.power;
    };
    while (place <= shown && stronger(otherLord(place))) ++place;
    return place;
}

void answerRank(Answers& answers) {
    answers.on(Packet_GetRankData, [](Player& player, RANKING_LIST_TYPE type) {
        Count own = placeOf(player, type);
        std::vector<RankRecord> list;
        for (Count place = 1, other = 1; place <= shown; ++place) {
            const MainDataRecord& main = player.main;
            if (place == own) {
                list.push_back({player.id, main.nHeadID, main.level, main.power, main.name, main.corpsName});
                continue;
            }
            OtherLord lord = otherLord(other++);
            list.push_back({lord.id, lord.head, lord.level, power(lord.lineUp()), lord.name, lord.corps});
        }
        // By power the client counts places from 0.
        return reply(type,
                     own > shown && type != RANKING_LIST_ATHLETICS ? 0 : own - (type == RANKING_LIST_FIGHT),
                     list);
    });

    answers.on(Packet_RankMatrix, [](Player&, int place) {
        std::vector<RankMatrixEntry> generals;
        OtherLord lord = otherLord(Count(std::clamp<Count>(place, 1, shown)));
        for (GeneralId general : lord.generals) generals.push_back({general, lord.level, lord.level / 20});
        return reply(generals);
    });
}
