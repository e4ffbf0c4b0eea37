// Legions: those that can be found, and the lord's own with its people.
#include "game/Network/packet/corps.h"

#include <algorithm>

#include "game/serverDB/DataTable.h"
#include "server/answers/all.h"
#include "server/world/goods.h"
#include "server/world/legion.h"

namespace {

constexpr int aPage = 10;
constexpr Count pauseAfterLeaving = 600;

/// Who has just left a legion has to wait. An empty reply when he need not.
Reply waiting(Player& player) {
    Count left = Legion::of(player).leftAt + pauseAfterLeaving - player.clock.now();
    return left > 0 ? Reply{{0, 1059, left}} : Reply{};
}

bool isName(const std::string& name) {
    return name.size() >= 3 && name.size() <= 24 && name.find_first_of(" \n") == name.npos;
}
bool isTaken(const std::string& name) {
    for (int number = 1; number <= otherLegions; ++number)
        if (otherLegion(number).name == name) return true;
    return false;
}

Reply create(Player& player, const std::string& name, ImageId icon) {
    if (Legion::of(player)) return refuse(0);
    if (Reply wait = waiting(player); !wait.body.empty()) return wait;
    if (!isName(name) || table("legioicon").getArrDataByField("iconid", icon).empty()) return refuse(1072);
    if (isTaken(name)) return refuse(1041);
    if (int code = pay(player, price(ConsumeId(setting("CorpsCamp", 1))))) return refuse(code);
    foundLegion(player, name, icon);
    return reply();
}

/// An open legion takes the lord in at once. The others think about it.
Reply apply(Player& player, CorpsId id) {
    Legion& own = Legion::of(player);
    CorpsInfoRecord wanted = otherLegion(numberOf(id));
    if (own) return refuse(1051);
    if (Reply wait = waiting(player); !wait.body.empty()) return wait;
    if (!wanted.id) return refuse(0);
    if (wanted.limitType == CorpsAdmission::Closed) return refuse(1063);
    if (player.main.level < wanted.needLevel) return refuse(1049);
    if (wanted.cur_num >= wanted.people) return refuse(1055);
    if (std::ranges::count(own.appliedTo, id)) return refuse(1224);
    if (own.appliedTo.size() >= 5) return refuse(1214);
    if (wanted.limitType == CorpsAdmission::Open)
        joinLegion(player, numberOf(id));
    else
        own.appliedTo.push_back(id);
    return reply();
}

Reply answerApplicant(Player& player, Legion& legion, PlayerId id, bool accept) {
    auto found = std::ranges::find(legion.applicants, id, &CorpsApplicant::userID);
    if (found == legion.applicants.end() || positionOf(player) == CorpsOfficial::Member) return refuse(0);
    if (accept) {
        if (legion.info.cur_num >= legion.info.people) return refuse(1055);
        legion.members.push_back({id, found->faceID, found->level, found->power, CorpsOfficial::Member,
                                  player.clock.now(), 0, 0, found->name});
        legion.info.cur_num = int(legion.members.size());
        legion.note(player, CorpsEvent::Joined, found->name);
    }
    legion.applicants.erase(found);
    return reply();
}

/// The lord's own line and the sums are those of this moment.
void bringUpToDate(Player& player, Legion& legion) {
    if (CorpsMemberRecord* self = legion.find(player.id)) {
        self->faceID = player.main.nHeadID;
        self->level = player.main.level;
        self->power = player.main.power;
        self->lastTime = player.clock.now();
        self->name = player.main.name;
    }
    legion.info.CorpsPower = 0;
    for (const CorpsMemberRecord& member : legion.members) legion.info.CorpsPower += member.power;
}

Reply set(Player& player, Legion& legion, CorpsSettingKind kind, const std::string& value) {
    if (positionOf(player) > CorpsOfficial::Deputy) return refuse(1057);
    Count number = toNumber(value, -1);
    CorpsInfoRecord& info = legion.info;
    switch (kind) {
        case CorpsSettingKind::Icon:
            if (table("legioicon").getArrDataByField("iconid", number).empty()) return refuse(1052);
            info.flag = ImageId(number);
            break;
        case CorpsSettingKind::Name:
            if (!isName(value) || isTaken(value)) return refuse(1072);
            info.name = player.main.corpsName = value;
            break;
        case CorpsSettingKind::Admission:
            if (number < 0 || number > 2) return refuse(1052);
            info.limitType = CorpsAdmission(number);
            break;
        case CorpsSettingKind::NeedLevel:
            if (number < 0 || number > 100 || number % 10) return refuse(1052);
            info.needLevel = int(number);
            break;
        case CorpsSettingKind::Camp:
            if (number < 1 || number > 3) return refuse(1052);
            info.country = int(number);
            break;
        case CorpsSettingKind::Brief:
        case CorpsSettingKind::Notice:
            if (value.size() < 3 || value.size() > 90) return refuse(1072);
            (kind == CorpsSettingKind::Brief ? info.brief : info.m_notice) = value;
            break;
        default: return refuse(1052);
    }
    return reply(kind, value);
}

/// How many may hold a post.
Count seats(const Legion& legion, CorpsOfficial position) {
    switch (position) {
        case CorpsOfficial::Leader:
        case CorpsOfficial::Deputy: return 1;
        case CorpsOfficial::Protector: return legion.effect(E_SCIENCE_TYPE_CORPS_OFFICER, 1, 1);
        case CorpsOfficial::Saintess: return legion.effect(E_SCIENCE_TYPE_CORPS_OFFICER, 1, 2);
        default: return legion.info.people;
    }
}

Reply appoint(Player& player, Legion& legion, CorpsOfficial position, PlayerId id) {
    CorpsMemberRecord* self = legion.find(player.id);
    CorpsMemberRecord* member = legion.find(id);
    if (!member || member == self) return refuse(1216);
    if (position < CorpsOfficial::Leader || position > CorpsOfficial::Member) return refuse(0);
    // Everybody deals with those below him only. The leader may hand over his own place.
    bool handsOver = self->position == CorpsOfficial::Leader && position == CorpsOfficial::Leader;
    if (self->position >= member->position || (self->position >= position && !handsOver)) return refuse(1057);
    if (handsOver)
        self->position = CorpsOfficial::Member;
    else if (std::ranges::count(legion.members, position, &CorpsMemberRecord::position) >=
             seats(legion, position))
        return refuse(1215);
    member->position = position;
    legion.note(player, CorpsEvent::Appointed, member->name, Count(position));
    return reply();
}

Reply expel(Player& player, Legion& legion, PlayerId id) {
    CorpsMemberRecord* member = legion.find(id);
    if (!member || positionOf(player) >= member->position) return refuse(1057);
    legion.note(player, CorpsEvent::Left, member->name);
    std::erase_if(legion.members, [&](auto& one) { return one.userID == id; });
    legion.info.cur_num = int(legion.members.size());
    return reply();
}

} // namespace

void answerCorps(Answers& answers) {
    answers.on(Packet_CreateCorps, create);
    answers.on(Packet_CorpsFind, [](Player&, int page) {
        CorpsPage found{page, (otherLegions + aPage - 1) / aPage, {}};
        if (page < 1 || page > found.pages) return refuse(0);
        for (int number = (page - 1) * aPage + 1; number <= std::min(page * aPage, otherLegions); ++number)
            found.list.push_back(otherLegion(number));
        return replyFields(found);
    });
    answers.on(Packet_CorpsFindOne, [](Player&, Body& body) {
        body.skip();
        CorpsSummary found = otherLegion(numberOf(body.next<CorpsId>()));
        return found.id ? reply(found) : refuse(0);
    });
    answers.on(Packet_CorpsApply, apply);
    answers.on(Packet_CorpsApplyCanncel, [](Player& player, CorpsId id) {
        return std::erase(Legion::of(player).appliedTo, id) ? reply() : refuse(1062);
    });
    answers.on(Packet_CorpsGetList, [](Player& player, Body& body) {
        body.skip();
        Legion& legion = Legion::of(player);
        if (body.next<Applications>() == Applications::Received) return reply(legion.applicants);
        std::vector<CorpsSummary> sent;
        for (CorpsId id : legion.appliedTo) sent.push_back(otherLegion(numberOf(id)));
        return reply(sent);
    });
    onMember(answers, Packet_CorpsApplyOperator, answerApplicant);

    onMember(answers, Packet_CorpsGetInfo, [](Player& player, Legion& legion) {
        bringUpToDate(player, legion);
        return reply(legion.info);
    });
    onMember(answers, Packet_CorpsGetMemList, [](Player& player, Legion& legion) {
        bringUpToDate(player, legion);
        return reply(legion.members);
    });
    onMember(answers, Packet_CorpsDynamic, [](Player&, Legion& legion) { return reply(legion.log); });
    onMember(answers, Packet_CorpsPersonInfo, [](Player& player, Legion& legion) {
        bringUpToDate(player, legion);
        const CorpsMemberRecord& self = *legion.find(player.id);
        return replyFields(CorpsPersonRecord{self.userID, self.level, self.power, self.faceID, self.position,
                                             self.seven, self.totalContibute, self.lastTime, self.name,
                                             player.main.Family_Prestige});
    });
    answers.on(Packet_CorpsRecomCountry, [](Player&) {
        Count powers[3] = {};
        for (int number = 1; number <= otherLegions; ++number) {
            CorpsInfoRecord info = otherLegion(number);
            powers[info.country - 1] += info.CorpsPower;
        }
        auto weakest = std::ranges::min_element(powers) - powers;
        return replyFields(RecommendedCountry{int(weakest) + 1, powers[0], powers[1], powers[2]});
    });
    onMember(answers, Packet_CorpsSettingInfo, set);
    onMember(answers, Packet_CorpsAppoint, appoint);
    onMember(answers, Packet_CorpsExpel, expel);
    answers.on(Packet_CorpsLeave, [](Player& player) {
        if (!Legion::of(player)) return refuse(1047);
        if (positionOf(player) == CorpsOfficial::Leader) return refuse(1057);
        leaveLegion(player);
        Legion::of(player).leftAt = player.clock.now();
        return reply();
    });
    onMember(answers, Packet_CorpsDelete, [](Player& player, Legion&) {
        if (positionOf(player) != CorpsOfficial::Leader) return refuse(1057);
        leaveLegion(player);
        return reply();
    });
}
