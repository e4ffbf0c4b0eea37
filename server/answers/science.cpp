// The legion's technologies: its money pays the steps to the next level, then research takes its time.
#include "game/Network/packet/science.h"

#include "game/serverDB/DataTable.h"
#include "server/answers/all.h"
#include "server/world/goods.h"
#include "server/world/legion.h"

namespace {

/// The row of a technology at its level; none when it cannot rise any more.
TableRow rowToRise(const Legion& legion, Science_Type type) {
    const DataTable& rows = table("technolog");
    int level = legion.level(type);
    TableRow now = rows.first("TechnologyID", type, "TechLv", level);
    TableRow next = rows.first("TechnologyID", type, "TechLv", level + 1);
    return next ? now : TableRow();
}

void settleResearch(Player& player) {
    Legion& legion = Legion::of(player);
    if (!legion || !legion.researched || player.clock.now() < legion.researchEnds) return;
    auto type = std::exchange(legion.researched, {});
    legion.raise(type, legion.level(type) + 1);
    if (type == E_SCIENCE_TYPE_CORPS_TREE)
        legion.note(player, CorpsEvent::LevelUp, legion.info.name, legion.info.level);
    player.push(MS_C_CORPS_SCIENCE_LEVEL_UP, type, legion.level(type));
}

Reply fund(Player& player, Legion& legion, Science_Type type) {
    TableRow row = rowToRise(legion, type);
    if (positionOf(player) == CorpsOfficial::Member) return refuse(1057);
    if (!row || legion.researched == type) return refuse(0);
    Count& steps = legion.sciences[type - 1].m_CurAmount;
    Gains cost = price(row.id<ConsumeId>("UpConsumeID"));
    if (steps >= row.number("ConsumeNum") || cost.coins.empty()) return refuse(0);
    if (legion.info.m_uCorpsMoney < cost.coins[0].count) return refuse(1218);
    legion.info.m_uCorpsMoney -= cost.coins[0].count;
    return reply(type, ++steps);
}

Reply research(Player& player, Legion& legion, Science_Type type) {
    TableRow row = rowToRise(legion, type);
    if (positionOf(player) == CorpsOfficial::Member) return refuse(1057);
    if (!row || legion.sciences[type - 1].m_CurAmount < row.number("ConsumeNum")) return refuse(0);
    if (legion.researched) return refuse(1222);
    for (TableRow condition :
         table("condition").getArrDataByField("ConditionID", row.number("UpConditionID"))) {
        auto other = Science_Type(condition.number("Subclass"));
        Count needed = condition.number("Number");
        if (legion.level(other) < needed) return {{0, 1220, int(other), needed}};
    }
    Count seconds = row.number("ResearchTime");
    legion.researched = type;
    legion.researchEnds = player.clock.now() + seconds;
    return reply(type, seconds);
}

Reply speedUp(Player& player, Legion& legion, Science_Type type, Count items) {
    if (legion.researched != type || items < 1) return refuse(0);
    if (!player.addItem(ItemId(setting("Technology", 2)), -items)) return refuse(1023);
    legion.researchEnds -= items * setting("Technology", 1) * 60;
    Count left = std::max<Count>(0, legion.researchEnds - player.clock.now());
    settleResearch(player);
    return reply(left);
}

} // namespace

void answerScience(Answers& answers) {
    answers.eachSecond(settleResearch);
    onMember(answers, Packet_ScienceLevel, [](Player& player, Legion& legion) {
        settleResearch(player);
        for (ScienceRecord& one : legion.sciences)
            one.m_time = one.m_nType == legion.researched ? legion.researchEnds - player.clock.now() : 0;
        return reply(legion.sciences);
    });
    onMember(answers, Packet_CorpsASSET_INJECTION, fund);
    onMember(answers, Packet_CorpsScienceUp, research);
    onMember(answers, Packet_CorpsScienceSpeedUp, speedUp);
}
