// A legion that the lord joins has members and some history, and one that he founds has applicants, so that
// its lists are not empty. Members come online at random moments, each about once or twice a day.
#include "server/world/legion.h"

#include <algorithm>

#include "game/Base/times.h"
#include "game/Main/Corps/CorpsContentData.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"
#include "game/Main/Corps/CorpsWelfare/welfare.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "server/world/army.h"
#include "server/world/goods.h"
#include "server/world/others.h"

namespace {

constexpr const char* names[otherLegions] = {
    "虎贲营",   "青龙会",   "白马义从", "铜雀台",   "卧龙岗", "锦帆军",   "白毦兵", "陷阵营",
    "西凉铁骑", "丹阳精兵", "无当飞军", "解烦营",   "先登营", "虎卫军",   "逐鹿盟", "烽火连城",
    "落凤坡",   "华容道",   "江东子弟", "荆襄水师", "定军山", "乌巢夜火", "春秋社", "醉卧沙场"};
constexpr const char* briefs[] = {
    "有酒同饮，有仗同打。", "每日捐献，共建军团。", "新人必看：先入团，后论英雄。",
    "国战缺人，速来！",     "人不在多，齐心就行。", "不求第一，只求痛快。",
    "兄弟同心，其利断金。", "慢慢来，一起变强。",   "攻城守城，一呼百应。",
    "聊天喝酒，顺便打仗。", "来了就是自家人。",     "粮草充足，只缺猛将。"};

constexpr std::int64_t firstId = 100;

/// Copies what lists show of another lord.
void describe(const OtherLord& lord, CorpsMemberRecord& out) {
    out.userID = lord.id;
    out.faceID = lord.head;
    out.level = lord.level;
    out.power = power(lord.lineUp());
    out.name = lord.name;
}
CorpsApplicant applicant(const OtherLord& lord) {
    return {lord.id, lord.head, lord.level, lord.name, power(lord.lineUp())};
}

/// Adds members. The first of them get the positions from `position` downwards, one each, if the legion has
/// them; the others are ordinary members. Only women become saintess.
void addMembers(Legion& legion, int count, CorpsOfficial position, Count firstRank) {
    constexpr ImageId firstWoman{144};
    int officers = legion.level(E_SCIENCE_TYPE_CORPS_OFFICER);
    for (int i = 0; i < count; ++i) {
        OtherLord lord = otherLord(firstRank + i * 37);
        LegionMember one;
        describe(lord, one);
        one.totalContibute = 120'000 / (lord.rank + 20); // the better their rank, the more they have donated
        bool suits = position != CorpsOfficial::Saintess || lord.head >= firstWoman;
        if (position < CorpsOfficial::Member && suits && legion::GetOfficalLimitNum(position, officers) > 0) {
            one.position = position;
            position = CorpsOfficial(int(position) + 1);
        }
        legion.members.push_back(one);
    }
}

constexpr std::size_t mostApplicants = 6; ///< if more apply, the first of them withdraws

/// Another lord wants to join.
void receiveApplicant(Player& player, Legion& legion, Count time, engine::Dice& dice) {
    const CorpsInfoRecord& info = legion.info;
    if (info.limitType == CorpsAdmission::Closed || info.cur_num >= info.people) return;
    Count near = rankOfLevel(player.main.level);
    OtherLord lord = otherLord(dice.roll(near / 2 + 1, near * 5 / 4 + 100));
    if (lord.level < info.needLevel || legion.find(lord.id) ||
        std::ranges::count(legion.applicants, lord.id, &CorpsApplicant::userID))
        return;
    // If the lord may not answer applications, the officers accept them.
    if (info.limitType == CorpsAdmission::Open || !may(positionOf(player), legion::Right::Applications))
        return legion.admit(lord, time);
    legion.applicants.push_back(applicant(lord));
    if (legion.applicants.size() > mostApplicants) legion.applicants.erase(legion.applicants.begin());
}

void receiveApplicants(Player& player, Legion& legion, Count time) {
    engine::Dice dice{std::uint32_t(time)};
    for (std::size_t i = 0; i < mostApplicants; ++i) receiveApplicant(player, legion, time, dice);
}

void setSciences(Legion& legion, int headquarters) {
    legion.sciences.clear();
    for (int type = E_SCIENCE_TYPE_CORPS_TREE; type <= E_SCIENCE_TYPE_CORPS_BATTLE; ++type)
        legion.sciences.push_back({Science_Type(type), std::clamp(headquarters / 2, 1, 4), 1});
    legion.raise(E_SCIENCE_TYPE_CORPS_TREE, headquarters);
    legion.raise(E_SCIENCE_TYPE_CORPS_MEMBER, legion.level(E_SCIENCE_TYPE_CORPS_MEMBER));
}

void enter(Player& player, CorpsOfficial position) {
    Legion& legion = Legion::of(player);
    legion.members.push_back({{player.id}});
    legion.members.back().position = position;
    legion.info.cur_num = int(legion.members.size());
    player.main.nCorps = legion.info.id;
    player.main.corpsName = legion.info.name;
}

/// A random member comes online.
void letOneVisit(Player& player, Legion& legion, Count time, engine::Dice& dice) {
    constexpr int morning = 7;
    if (player.clock.date(time).hour < morning && dice.roll(1, 10) > 1) return;
    LegionMember& one = legion.members[std::size_t(dice.roll(0, std::ssize(legion.members) - 1))];
    // The lord acts for himself. In his place, somebody applies to the legion.
    if (one.userID == player.id) return receiveApplicant(player, legion, time, dice);
    one.lastTime = time;
    if (dice.roll(1, 6) == 1) {
        int tier = int(std::max<Count>(1, dice.roll(-5, legion::bestTier)));
        auto offer = legion::GetRewardConsumID(
            E_SCIENCE_TYPE_CORPS_DONATE, legion.level(E_SCIENCE_TYPE_CORPS_DONATE), tier);
        for (const CoinAmount& coin : reward(offer.reward).coins) legion.credit(one, coin, time);
    }
    // Until the lord has joined, the legion keeps the level at which he found it.
    if (one.position == CorpsOfficial::Leader && legion.find(player.id) && dice.roll(1, 4) == 1)
        startResearch(player, time);
}

} // namespace

void LegionMember::donate(Count contribution, Count time) {
    auto& [day, sum] = donations[std::size_t(time / aDay) % donations.size()];
    if (std::exchange(day, time / aDay) != time / aDay) sum = 0;
    sum += contribution;
    totalContibute += contribution;
}

Count LegionMember::ofWeek(Count now) const {
    Count sum = 0;
    for (auto [day, donated] : donations)
        if (Count ago = now / aDay - day; ago >= 0 && ago < std::ssize(donations)) sum += donated;
    return sum;
}

Legion& Legion::of(Player& player) { return player.stored<Legion>(); }

Count Legion::effect(Science_Type type, int value, int which) const {
    if (level(type) < 1) return 0;
    return legion::GetScienceEffect(legion::GetScienceInfo(type, level(type)), which)
        .number({"EffectPara#", value});
}

void Legion::raise(Science_Type type, int level) {
    sciences[type - 1].m_nLevel = level;
    sciences[type - 1].m_CurAmount = 0;
    if (type == E_SCIENCE_TYPE_CORPS_MEMBER) info.people = int(legion::GetTotalLimitNum(level));
    if (type != E_SCIENCE_TYPE_CORPS_TREE) return;
    info.level = level;
    // The prison is not researched: it follows the legion's level.
    sciences[E_SCIENCE_TYPE_CORPS_STORAGE - 1].m_nLevel = std::min(level, 5);
}

LegionMember* Legion::find(PlayerId id) {
    auto found = std::ranges::find(members, id, &CorpsMemberRecord::userID);
    return found == members.end() ? nullptr : &*found;
}

void Legion::admit(const OtherLord& lord, Count time) {
    describe(lord, members.emplace_back());
    members.back().lastTime = time;
    info.cur_num = int(members.size());
    note(time, CorpsEvent::Joined, lord.name);
}

void Legion::credit(LegionMember& member, CoinAmount coin, Count time) {
    if (coin.id == coins::legionFunds) info.m_uCorpsMoney += coin.count;
    if (coin.id != coins::contribution) return;
    member.donate(coin.count, time);
    info.m_uContribute += coin.count;
    note(time, CorpsEvent::Contributed, member.name, coin.count);
}

void Legion::note(Count time, CorpsEvent event, const std::string& who, Count parameter) {
    log.push_back({event, who, parameter, time});
    if (log.size() > 50) log.erase(log.begin());
}

int numberOf(CorpsId id) {
    return id.value > firstId && id.value <= firstId + otherLegions ? int(id.value - firstId) : 0;
}

CorpsInfoRecord otherLegion(int number) {
    CorpsInfoRecord info;
    if (number < 1 || number > otherLegions) return info;
    info.id = CorpsId(firstId + number);
    info.name = names[number - 1];
    info.level = std::max(1, 9 - number / 3);
    info.people = 20 * std::clamp(info.level / 2, 1, 4);
    info.needLevel = number * 3 / 2 % 4 * 10;       // neighbours in the list should not form a series
    info.flag = legion::GetIconByLegio(number + 1); // the first icon is the veteran's
    info.brief = briefs[number % std::size(briefs)];
    info.limitType = number % 5 == 4 ? CorpsAdmission::Closed : CorpsAdmission(number % 2);
    info.cur_num = number % 6 == 5 ? info.people : info.people / 2 + number * 5 % 7; // some legions are full
    info.m_notice = "每晚八点，同赴国战。";
    info.m_uCorpsMoney = info.level * 5000;
    info.m_uContribute = info.level * 2000;
    info.CorpsPower = Count(info.cur_num) * info.level * 9000;
    return info;
}

void foundLegion(Player& player, const std::string& name, ImageId icon) {
    Legion& legion = Legion::of(player);
    legion = {};
    legion.info.id = CorpsId(firstId + otherLegions + player.id.value);
    legion.info.name = name;
    legion.info.flag = icon;
    legion.info.brief = "同心协力，共图大业。";
    legion.info.m_notice = "欢迎加入" + name + "！";
    legion.info.limitType = CorpsAdmission::Approval;
    legion.info.m_uCorpsMoney = 20000;
    setSciences(legion, 1);
    legion.raise(E_SCIENCE_TYPE_CORPS_ANIMAL, 0); // the temple has to be researched first
    enter(player, CorpsOfficial::Leader);
    Count now = legion.nextVisit = player.clock.now();
    legion.note(now, CorpsEvent::Founded, player.main.name);
    receiveApplicants(player, legion, now);
}

void foundGreatLegion(Player& player, const std::string& name, ImageId icon) {
    foundLegion(player, name, icon);
    Legion& legion = Legion::of(player);
    setSciences(legion, 5);
    legion.log.front().time -= 20 * aDay; // older than all other entries
    legion.applicants.clear();
    addMembers(legion, 14, CorpsOfficial::Deputy, 40);
    legion.info.cur_num = int(legion.members.size());
    legion.nextVisit = 0;
    liveOn(player);
    receiveApplicants(player, legion, player.clock.now());
    legion.info.m_uCorpsMoney = 300'000;
}

void joinLegion(Player& player, int number) {
    Legion& legion = Legion::of(player);
    legion = {};
    legion.info = otherLegion(number);
    setSciences(legion, legion.info.level);
    addMembers(legion, legion.info.cur_num, CorpsOfficial::Leader, 10 * number);
    liveOn(player);
    enter(player, CorpsOfficial::Member);
    legion.note(player.clock.now(), CorpsEvent::Joined, player.main.name);
}

void liveOn(Player& player) {
    constexpr Count longest = 30 * aDay;
    Legion& legion = Legion::of(player);
    if (legion.members.empty()) return;
    Count now = player.clock.now();
    Count& next = legion.nextVisit;
    if (!next) {
        next = now - 7 * aDay;
        // In saves of older builds, other lords have other names, and donations have no date.
        for (LegionMember& one : legion.members) {
            if (one.userID != player.id) describe(otherLord(one.userID), one);
            one.donations[std::size_t(now / aDay) % one.donations.size()] = {now / aDay, one.seven};
        }
        for (CorpsApplicant& one : legion.applicants) one = applicant(otherLord(one.userID));
    }
    next = std::max(next, now - longest);
    if (next > now + aDay) next = now; // the clock was set back
    while (next <= now) {
        engine::Dice dice{std::uint32_t(next)};
        settleResearch(player, next);
        letOneVisit(player, legion, next, dice);
        next += dice.roll(1, aDay / std::ssize(legion.members));
    }
    settleResearch(player, now);
}

void leaveLegion(Player& player) {
    Legion::of(player) = {};
    player.main.nCorps = {};
    player.main.corpsName.clear();
}

CorpsOfficial positionOf(Player& player) {
    auto self = Legion::of(player).find(player.id);
    return self ? self->position : CorpsOfficial::Member;
}

void creditLegion(Player& player, CoinId coin, Count count) {
    Legion& legion = Legion::of(player);
    LegionMember* self = legion.find(player.id);
    if (!self) return;
    self->name = player.main.name;
    legion.credit(*self, {coin, count}, player.clock.now());
}

std::string legionOf(Player& player, const OtherLord& lord) {
    Legion& own = Legion::of(player);
    if (own.find(lord.id)) return own.info.name;
    return lord.corps == own.info.name ? "" : lord.corps;
}
