// The legion's technologies. Each level is first paid for in steps, from the legion's funds, and then
// researched.
#include "game/Network/packet/science.h"

#include "game/Main/Corps/CorpsContentData.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"
#include "game/Network/PacketCmd.h"
#include "server/answers.h"
#include "server/world/goods.h"
#include "server/world/legion.h"

namespace {

using legion::ScienceStateType;

/// A technology with the seconds left of its research. An unknown type counts as fully developed.
ScienceRecord technology(const Player& player, const Legion& legion, Science_Type type) {
    ScienceRecord one = nthOrEmpty(legion.sciences, type);
    // Nothing depends on these two here, so they are complete and nobody can pay for them.
    if (type == E_SCIENCE_TYPE_CORPS_TASK || type == E_SCIENCE_TYPE_CORPS_EVENT)
        for (one.m_nLevel = 1; legion::GetSItemNeedCount(type, one.m_nLevel) > 0;) ++one.m_nLevel;
    one.m_time = type == legion.researched ? legion.researchEnds - player.clock.now() : 0;
    return one;
}

/// A technology that has to reach a level before the next research of another one.
struct Requirement {
    Science_Type type{};
    Count level = 0;
};
std::optional<Requirement> missingFor(const Legion& legion, TableRow technology) {
    for (TableRow condition :
         table("condition").getArrDataByField("ConditionID", technology.number("UpConditionID"))) {
        Requirement one{Science_Type(condition.number("Subclass")), condition.number("Number")};
        if (legion.level(one.type) < one.level) return one;
    }
    return {};
}

/// Begins the research of a technology's next level. Returns how many seconds it takes.
Count beginResearch(Legion& legion, TableRow technology, Count time) {
    Count seconds = technology.number("ResearchTime");
    legion.researched = Science_Type(technology.number("TechnologyID"));
    legion.researchEnds = time + seconds;
    return seconds;
}

Reply fund(Player& player, Legion& legion, Science_Type type) {
    TableRow row = legion::GetScienceInfo(type, legion.level(type));
    if (!may(positionOf(player), legion::Right::Fund)) return refuse(NoRight);
    if (legion::stateOf(technology(player, legion, type)) != ScienceStateType::Zhuzi) return refuse();
    Count& steps = legion.sciences[type - 1].m_CurAmount;
    Gains cost = price(row.id<ConsumeId>("UpConsumeID"));
    if (cost.coins.empty()) return refuse();
    if (legion.info.m_uCorpsMoney < cost.coins[0].count) return refuse(LegionTooPoor);
    legion.info.m_uCorpsMoney -= cost.coins[0].count;
    return reply(type, ++steps);
}

Reply research(Player& player, Legion& legion, Science_Type type) {
    TableRow row = legion::GetScienceInfo(type, legion.level(type));
    if (!may(positionOf(player), legion::Right::Research)) return refuse(NoRight);
    ScienceStateType state = legion::stateOf(technology(player, legion, type));
    if (state == ScienceStateType::Zhuzi || state == ScienceStateType::highest) return refuse();
    if (legion.researched) return refuse(ResearchRunning);
    if (auto missing = missingFor(legion, row))
        return refuse(TechnologyMissing, missing->type, missing->level);
    return reply(type, beginResearch(legion, row, player.clock.now()));
}

Reply speedUp(Player& player, Legion& legion, Science_Type type, Count items) {
    if (legion.researched != type || items < 1) return refuse();
    legion::SpeedUpItem speedUp = legion::GetSpeedUpDataByID();
    if (!player.addItem(speedUp.item, -items)) return refuse(TooFewItems);
    legion.researchEnds -= items * speedUp.minutes * 60;
    Count left = std::max<Count>(0, legion.researchEnds - player.clock.now());
    settleResearch(player, player.clock.now());
    return reply(left);
}

} // namespace

void settleResearch(Player& player, Count time) {
    Legion& legion = Legion::of(player);
    if (!legion || !legion.researched) return;
    // Older builds also researched the technologies that are complete now.
    if (legion::stateOf(technology(player, legion, legion.researched)) == ScienceStateType::highest)
        return void(legion.researched = {});
    Count longest =
        legion::GetScienceInfo(legion.researched, legion.level(legion.researched)).number("ResearchTime");
    // If the research seems to need longer than it ever takes, the clock was set back.
    if (legion.researchEnds > time && legion.researchEnds <= player.clock.now() + longest) return;
    auto type = std::exchange(legion.researched, {});
    legion.raise(type, legion.level(type) + 1);
    if (type == E_SCIENCE_TYPE_CORPS_TREE)
        legion.note(
            std::min(legion.researchEnds, time), CorpsEvent::LevelUp, legion.info.name, legion.info.level);
    player.push(MS_C_CORPS_SCIENCE_LEVEL_UP, type, legion.level(type));
}

void startResearch(Player& player, Count time) {
    Legion& legion = Legion::of(player);
    if (legion.researched) return;
    TableRow cheapest;
    Count cost = 0;
    for (const ScienceRecord& one : legion.sciences) {
        TableRow row = legion::GetScienceInfo(one.m_nType, one.m_nLevel);
        if (legion::stateOf(technology(player, legion, one.m_nType)) == ScienceStateType::highest ||
            missingFor(legion, row))
            continue;
        Count needed = price(row.id<ConsumeId>("UpConsumeID")).coins.at(0).count * legion::GetNeedNum(one);
        if (!cheapest || needed < cost) cheapest = row, cost = needed;
    }
    if (!cheapest || legion.info.m_uCorpsMoney < cost) return;
    legion.info.m_uCorpsMoney -= cost;
    beginResearch(legion, cheapest, time);
}

static const Feature scienceAnswers([](Answers& answers) {
    onMember(answers, Packet_ScienceLevel, [](Player& player, Legion& legion) {
        settleResearch(player, player.clock.now());
        for (ScienceRecord& one : legion.sciences) one = technology(player, legion, one.m_nType);
        return reply(legion.sciences);
    });
    onMember(answers, Packet_CorpsASSET_INJECTION, fund);
    onMember(answers, Packet_CorpsScienceUp, research);
    onMember(answers, Packet_CorpsScienceSpeedUp, speedUp);
});
