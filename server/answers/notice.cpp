// The table `announcementquote` lists the feats that are announced. Every five minutes the server announces a
// random one of them, as the feat of another lord.
#include "server/world/notice.h"

#include "game/Network/PacketCmd.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/world/missionsets.h"
#include "server/world/others.h"

void announce(Player& player, const std::string& who, Feat feat, Count which) {
    for (TableRow row : table("announcementquote").getArrDataBy2Field("type", int(feat), "para1", which))
        player.push(MS_C_SYSTEM_NOTICE, row.number("AnnouncementID"), who, feat, which);
}

static const Feature noticeAnswers([](Answers& answers) {
    answers.eachSecond([](Player& player) {
        if (player.main.name.empty()) return;
        Count left = untilNewSets(player);
        for (auto [id, minutes] : {std::pair{19, 30}, {20, 15}, {21, 10}, {22, 5}, {23, 0}})
            if (left == minutes * 60)
                player.push(
                    MS_C_CUSTOM_NOTICE, id, std::string(table("announcement").getDataById(id).text("text")));
        if (player.clock.now() % 300) return;
        const DataTable& quotes = table("announcementquote");
        TableRow row = quotes.rows()[player.dice.roll(0, quotes.rows().size() - 1)];
        announce(
            player, otherLord(player.dice.roll(1, 200)).name, Feat(row.number("type")), row.number("para1"));
    });
});
