// Legions: finding and joining one, and managing the lord's own.
#include "game/Network/packet/corps.h"

#include <algorithm>

#include "game/Main/Corps/CorpsContentData.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsLogic.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/war.h"

using legion::Right;

namespace {

constexpr int pageSize = 10;
constexpr Count pauseAfterLeaving = 600;
constexpr Count approvalSeconds = 8; ///< seconds until an application is accepted

/// The refusal for a lord who left a legion too recently. Empty if he need not wait.
Reply waiting(Player& player) {
    Count left = player.secondsUntil(Legion::of(player).leftAt + pauseAfterLeaving, pauseAfterLeaving);
    return left ? refuse(LeftRecently, left) : Reply{};
}

bool allowed(Player& player, Right right) { return legion::may(positionOf(player), right); }

bool isName(const std::string& name) {
    return !legion::CheckNameIsSuit(name) && !legion::checkFoundingName(name) && name.find('\n') == name.npos;
}
bool isTaken(const std::string& name) {
    for (int number = 1; number <= otherLegions; ++number)
        if (otherLegion(number).name == name) return true;
    return false;
}

Reply create(Player& player, const std::string& name, ImageId icon) {
    if (Legion::of(player)) return refuse();
    if (Reply wait = waiting(player); !wait.body.empty()) return wait;
    bool isIcon = icon == legion::defaultIcon || table("legioicon").first("iconid", icon);
    if (!isName(name) || !isIcon) return refuse(BadText);
    if (isTaken(name)) return refuse(NameTaken);
    if (Reason why = pay(player, price(legion::GetCorpsCamp()))) return refuse(why);
    foundLegion(player, name, icon);
    return reply();
}

/// What the lord is shown of another legion.
CorpsSummary describeLegion(const Player& player, int number) {
    CorpsSummary legion = otherLegion(number);
    legion.country = player.main.nCountry;
    return legion;
}

/// An open legion accepts the lord at once. One that has to approve him takes some seconds.
Reply apply(Player& player, CorpsId id) {
    Legion& own = Legion::of(player);
    CorpsInfoRecord wanted = otherLegion(numberOf(id));
    if (own) return refuse(HasLegion);
    if (Reply wait = waiting(player); !wait.body.empty()) return wait;
    if (!wanted.id) return refuse();
    if (wanted.limitType == CorpsAdmission::Closed) return refuse(LegionClosed);
    if (player.main.level < wanted.needLevel) return refuse(BelowEntryLevel);
    if (wanted.cur_num >= wanted.people) return refuse(LegionFull);
    if (std::ranges::count(own.appliedTo, id)) return refuse(AlreadyApplied);
    if (own.appliedTo.size() >= 5) return refuse(TooManyApplications);
    own.appliedTo.push_back(id);
    own.appliedAt = player.clock.now();
    if (wanted.limitType == CorpsAdmission::Open) joinLegion(player, numberOf(id));
    return reply();
}

/// Some seconds after the lord's last application, the first legion on his list of applications accepts him.
void acceptApplication(Player& player) {
    Legion& own = Legion::of(player);
    if (!own && !own.appliedTo.empty() &&
        !player.secondsUntil(own.appliedAt + approvalSeconds, approvalSeconds))
        joinLegion(player, numberOf(own.appliedTo.front()));
}

Reply answerApplicant(Player& player, Legion& legion, PlayerId id, bool accept) {
    auto found = std::ranges::find(legion.applicants, id, &CorpsApplicant::userID);
    if (found == legion.applicants.end() || !allowed(player, Right::Applications)) return refuse();
    if (accept) {
        if (legion.info.cur_num >= legion.info.people) return refuse(LegionFull);
        legion.admit(otherLord(id), player.clock.now());
    }
    legion.applicants.erase(found);
    return reply();
}

/// Updates the lord's entry in the list of members, everybody's recent contribution, and the legion's power.
void updateMembers(Player& player, Legion& legion) {
    if (CorpsMemberRecord* self = legion.find(player.id)) {
        self->faceID = player.main.nHeadID;
        self->level = player.main.level;
        self->power = player.main.power;
        self->lastTime = player.clock.now();
        self->name = player.main.name;
    }
    legion.info.CorpsPower = 0;
    for (LegionMember& member : legion.members) {
        member.seven = member.ofWeek(player.clock.now());
        legion.info.CorpsPower += member.power;
    }
}

Right rightTo(CorpsSettingKind kind) {
    switch (kind) {
        case CorpsSettingKind::Icon: return Right::Icon;
        case CorpsSettingKind::Brief: return Right::Brief;
        case CorpsSettingKind::Notice: return Right::Notice;
        default: return Right::Admission;
    }
}

Reply set(Player& player, Legion& legion, CorpsSettingKind kind, const std::string& value) {
    if (!allowed(player, rightTo(kind))) return refuse(NoRight);
    if (kind == CorpsSettingKind::Name && (!isName(value) || isTaken(value))) return refuse(BadText);
    if (kind >= CorpsSettingKind::Brief && !legion::fitsAsNotice(value)) return refuse(BadText);
    if (!legion::apply({kind, value}, legion.info)) return refuse(BadSetting);
    player.main.corpsName = legion.info.name;
    return reply(kind, value);
}

/// How many members can hold a position.
Count seats(const Legion& legion, CorpsOfficial position) {
    if (position == CorpsOfficial::Member) return legion.info.people;
    return legion::GetOfficalLimitNum(position, legion.level(E_SCIENCE_TYPE_CORPS_OFFICER));
}

Reply appoint(Player& player, Legion& legion, CorpsOfficial position, PlayerId id) {
    CorpsMemberRecord* self = legion.find(player.id);
    CorpsMemberRecord* member = legion.find(id);
    if (!member || member == self) return refuse(MemberGone);
    if (position < CorpsOfficial::Leader || position > CorpsOfficial::Member) return refuse();
    // Members can only appoint those below them, and only to positions below their own. The leader can also
    // hand over his own position.
    bool handsOver = self->position == CorpsOfficial::Leader && position == CorpsOfficial::Leader;
    if (self->position >= member->position || (self->position >= position && !handsOver))
        return refuse(NoRight);
    if (handsOver)
        self->position = CorpsOfficial::Member;
    else if (std::ranges::count(legion.members, position, &CorpsMemberRecord::position) >=
             seats(legion, position))
        return refuse(PositionFull);
    member->position = position;
    legion.note(player.clock.now(), CorpsEvent::Appointed, member->name, Count(position));
    return reply();
}

Reply expel(Player& player, Legion& legion, PlayerId id) {
    CorpsMemberRecord* member = legion.find(id);
    if (!member || positionOf(player) >= member->position) return refuse(NoRight);
    legion.note(player.clock.now(), CorpsEvent::Left, member->name);
    std::erase_if(legion.members, [&](auto& one) { return one.userID == id; });
    legion.info.cur_num = int(legion.members.size());
    return reply();
}

} // namespace

static const Feature corpsAnswers([](Answers& answers) {
    answers.on(Packet_CreateCorps, create);
    answers.on(Packet_CorpsFind, [](Player& player, int page) {
        CorpsPage found{page, (otherLegions + pageSize - 1) / pageSize, {}};
        if (page < 1 || page > found.pages) return refuse();
        for (int number = (page - 1) * pageSize + 1; number <= std::min(page * pageSize, otherLegions);
             ++number)
            found.list.push_back(describeLegion(player, number));
        return replyFields(found);
    });
    answers.on(Packet_CorpsFindOne, [](Player& player, Body& body) {
        body.skip();
        CorpsSummary found = describeLegion(player, numberOf(body.next<CorpsId>()));
        return found.id ? reply(found) : refuse();
    });
    answers.on(Packet_CorpsApply, apply);
    answers.eachSecond(acceptApplication);
    answers.eachSecond(liveOn);
    answers.on(Packet_CorpsApplyCanncel, [](Player& player, CorpsId id) {
        return std::erase(Legion::of(player).appliedTo, id) ? reply() : refuse(AlreadyAnswered);
    });
    answers.on(Packet_CorpsGetList, [](Player& player, Body& body) {
        body.skip();
        Legion& legion = Legion::of(player);
        if (body.next<Applications>() == Applications::Received) return reply(legion.applicants);
        std::vector<CorpsSummary> sent;
        for (CorpsId id : legion.appliedTo) sent.push_back(describeLegion(player, numberOf(id)));
        return reply(sent);
    });
    onMember(answers, Packet_CorpsApplyOperator, answerApplicant);

    onMember(answers, Packet_CorpsGetInfo, [](Player& player, Legion& legion) {
        updateMembers(player, legion);
        legion.info.country = player.main.nCountry;
        return reply(legion.info);
    });
    onMember(answers, Packet_CorpsGetMemList, [](Player& player, Legion& legion) {
        updateMembers(player, legion);
        return reply(std::vector<CorpsMemberRecord>(legion.members.begin(), legion.members.end()));
    });
    onMember(answers, Packet_CorpsDynamic, [](Player&, Legion& legion) { return reply(legion.log); });
    onMember(answers, Packet_CorpsPersonInfo, [](Player& player, Legion& legion) {
        updateMembers(player, legion);
        const CorpsMemberRecord& self = *legion.find(player.id);
        return replyFields(CorpsPersonRecord{
            self.userID, self.level, self.power, self.faceID, self.position, self.seven, self.totalContibute,
            self.lastTime, self.name, player.main.Family_Prestige});
    });
    answers.on(Packet_CorpsRecomCountry, [](Player& player) {
        auto powers = powersOf(player);
        auto weakest = std::ranges::min_element(powers) - powers.begin();
        return replyFields(RecommendedCountry{int(weakest) + 1, powers[0], powers[1], powers[2]});
    });
    onMember(answers, Packet_CorpsSettingInfo, set);
    onMember(answers, Packet_CorpsAppoint, appoint);
    onMember(answers, Packet_CorpsExpel, expel);
    answers.on(Packet_CorpsLeave, [](Player& player) {
        if (!Legion::of(player)) return refuse(HasLeftLegion);
        if (!allowed(player, Right::Leave)) return refuse(NoRight);
        leaveLegion(player);
        Legion::of(player).leftAt = player.clock.now();
        return reply();
    });
    onMember(answers, Packet_CorpsDelete, [](Player& player, Legion&) {
        if (!allowed(player, Right::Disband)) return refuse(NoRight);
        leaveLegion(player);
        return reply();
    });
});
