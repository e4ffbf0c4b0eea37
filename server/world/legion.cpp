// Legions start with members and some history, so that no list is empty.
#include "server/world/legion.h"

#include <algorithm>

#include "game/Base/times.h"
#include "game/Main/Corps/CorpsContentData.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"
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
    "有酒同饮，有仗同打。", "每日捐献，共建军团。", "新人必看：先入团，后论英雄。", "国战缺人，速来！"};

constexpr std::int64_t firstId = 100;

CorpsMemberRecord member(const OtherLord& lord, CorpsOfficial position, Count now) {
    // Members were last seen some hours ago. The better their rank, the more they contribute.
    Count give = 10000 / (lord.rank + 20);
    Count seen = now - lord.rank % 50 * anHour;
    return {lord.id, lord.head, lord.level, power(lord.lineUp()), position, seen, give, give * 12, lord.name};
}

/// Adds members. The first of them get the positions from `position` downwards, one each; the others are
/// ordinary members.
void addMembers(Legion& legion, int count, int position, Count firstRank, Count now) {
    constexpr int givers = 5;
    for (int i = 0; i < count; ++i, position = std::min(position + 1, 4)) {
        CorpsMemberRecord one = member(otherLord(firstRank + i * 37), CorpsOfficial(position), now);
        if (i < givers) legion.log.push_back({CorpsEvent::Contributed, one.name, one.seven, one.lastTime});
        legion.members.push_back(one);
    }
    std::ranges::sort(legion.log, {}, &CorpsEventRecord::time);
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
    legion.members.push_back({player.id});
    legion.members.back().position = position;
    legion.info.cur_num = int(legion.members.size());
    legion.appliedTo.clear();
    player.main.nCorps = legion.info.id;
    player.main.corpsName = legion.info.name;
}

} // namespace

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

CorpsMemberRecord* Legion::find(PlayerId id) {
    auto found = std::ranges::find(members, id, &CorpsMemberRecord::userID);
    return found == members.end() ? nullptr : &*found;
}

void Legion::note(const Player& player, CorpsEvent event, const std::string& who, Count parameter) {
    log.push_back({event, who, parameter, player.clock.now()});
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
    info.needLevel = number % 4 * 10;
    info.flag = legion::GetIconByLegio(number + 1); // the first icon is the veteran's
    info.country = number % 3 + 1;
    info.brief = briefs[number % std::size(briefs)];
    info.limitType = CorpsAdmission(number % 5 == 4 ? 2 : number % 2);
    info.cur_num = number % 6 == 5 ? info.people : info.people / 2 + number % 7; // some legions are full
    info.m_notice = "今晚八点，同赴国战。";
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
    legion.info.country = player.main.nCountry;
    legion.info.brief = "同心协力，共图大业。";
    legion.info.m_notice = "欢迎加入" + name + "！";
    legion.info.limitType = CorpsAdmission::Approval;
    legion.info.m_uCorpsMoney = 20000;
    setSciences(legion, 1);
    legion.raise(E_SCIENCE_TYPE_CORPS_ANIMAL, 0); // the temple has to be researched first
    enter(player, CorpsOfficial::Leader);
    legion.note(player, CorpsEvent::Founded, player.main.name);
    // Some lords have applied already.
    for (int i = 1; i <= 6; ++i) {
        OtherLord lord = otherLord(900 + 131 * i);
        legion.applicants.push_back({lord.id, lord.head, lord.level, lord.name, power(lord.lineUp())});
    }
}

void foundGreatLegion(Player& player, const std::string& name, ImageId icon) {
    foundLegion(player, name, icon);
    Legion& legion = Legion::of(player);
    setSciences(legion, 5);
    legion.log.front().time -= 20 * aDay; // older than all other entries
    addMembers(legion, 14, 1, 40, player.clock.now());
    legion.info.cur_num = int(legion.members.size());
    legion.info.m_uCorpsMoney = 300'000;
}

void joinLegion(Player& player, int number) {
    Legion& legion = Legion::of(player);
    legion = {};
    legion.info = otherLegion(number);
    addMembers(legion, legion.info.cur_num, 0, 10 * number, player.clock.now());
    setSciences(legion, legion.info.level);
    enter(player, CorpsOfficial::Member);
    legion.note(player, CorpsEvent::Joined, player.main.name);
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
    CorpsMemberRecord* self = legion.find(player.id);
    if (!self) return;
    if (coin == coins::legionFunds) legion.info.m_uCorpsMoney += count;
    if (coin != coins::contribution) return;
    self->seven += count;
    self->totalContibute += count;
    legion.info.m_uContribute += count;
    legion.note(player, CorpsEvent::Contributed, player.main.name, count);
}
