// Which feats are announced stands in `announcementquote`. Now and then another lord has one.
#include "server/answers/notice.h"

#include "game/Network/PacketCmd.h"
#include "game/serverDB/DataTable.h"
#include "server/answers/all.h"
#include "server/world/missionsets.h"
#include "server/world/others.h"

void announce(Player& player, const std::string& who, Feat feat, Count which) {
    const DataTable& quotes = table("announcementquote");
    for (auto row : quotes.getArrDataBy2Field("type", int(feat), "para1", which))
        player.push(MS_C_SYSTEM_NOTICE, quotes.number(row, "AnnouncementID"), who, feat, which);
}

void answerNotice(Answers& answers) {
    answers.eachSecond([](Player& player) {
        if (player.main.name.empty()) return;
        Count left = untilNewSets(player);
        for (auto [id, minutes] : {std::pair{19, 30}, {20, 15}, {21, 10}, {22, 5}, {23, 0}})
            if (left == minutes * 60)
                player.push(MS_C_CUSTOM_NOTICE, id,
                            std::string(table("announcement").getFieldByIdAndIndex(id, "text")));
        if (player.clock.now() % 300) return;
        const DataTable& quotes = table("announcementquote");
        auto row = quotes.ids()[player.dice.roll(0, quotes.ids().size() - 1)];
        announce(player, otherLord(player.dice.roll(1, 200)).name, Feat(quotes.number(row, "type")),
                 quotes.number(row, "para1"));
    });
}
