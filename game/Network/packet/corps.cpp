// The messages about legions and their members.
#include "game/Network/packet/corps.h"

#include <deque>

#include "game/Base/times.h"
#include "game/Network/request.h"
#include "game/serverDB/DataTable.h"

namespace {

/// A lord who has just left a legion has to wait before he can join another. The refusal says how long.
template <class... Arguments>
struct Joining : Request<Returns<>, Arguments...> {
    using Request<Returns<>, Arguments...>::Request;
    Then refused(Body& body, int code) override {
        if (code != LeftRecently) return Request<Returns<>, Arguments...>::refused(body, code);
        Count left = std::max<Count>(0, body.next<Count>());
        std::vector<std::string> time;
        for (Count part : {left / anHour, left / aMinute % 60, left % aMinute})
            time.push_back(std::to_string(part));
        PacketManage::current().prompts.tip(TipId(1475), time);
        return Then::Drop;
    }
};

struct CreateCorps : Joining<std::string, ImageId> {
    using Joining::Joining;
    /// The servers expect a third value, which is always 2.
    NetPacket packet(const ArgumentTuple& arguments) override {
        return {type, id, {std::get<0>(arguments), std::get<1>(arguments).value, 2}};
    }
    Then refused(Body& body, int code) override {
        if (code != CannotPay) return Joining::refused(body, code);
        PacketManage::current().prompts.tip(TipId(113), {std::string(GetCreateCorpsConsumName())});
        return Then::Drop;
    }
};

/// The servers expect a 1 in front of the argument.
template <class Argument>
struct PrefixedWithOne : Request<Returns<>, Argument> {
    using Request<Returns<>, Argument>::Request;
    NetPacket packet(const std::tuple<Argument>& arguments) override {
        return {this->type, this->id, {1, codec::write(std::get<0>(arguments))}};
    }
};

struct Setting : Request<Returns<>, CorpsSettingKind, std::string> {
    using Request::Request;
    /// Names, descriptions and notices are sent as strings, all other settings as numbers.
    NetPacket packet(const ArgumentTuple& arguments) override {
        const auto& [kind, value] = arguments;
        bool text = kind == CorpsSettingKind::Name || kind >= CorpsSettingKind::Brief;
        return {type, id, {int(kind), text ? engine::Json(value) : engine::Json(toNumber(value))}};
    }
};

/// A member's office in the legion determines his title and rights. An unknown office is treated as that of a
/// plain member.
void check(CorpsOfficial& position) {
    if (position < CorpsOfficial::Leader) position = CorpsOfficial::Member;
    position = std::min(position, CorpsOfficial::Member);
}

/// A reply does not say whether it lists sent or received applications. Replies arrive in the order of the
/// requests, so `kinds` keeps what was requested.
struct GetApplications : PrefixedWithOne<Applications> {
    using PrefixedWithOne::PrefixedWithOne;
    void dispatch(NetPacket packet, bool quietly, int slot) override {
        kinds.push_back(Applications(packet.body.at(1).integer().value_or(0)));
        PrefixedWithOne::dispatch(std::move(packet), quietly, slot);
    }
    void receive(Body* body) override {
        if (!kinds.empty()) {
            kind = kinds.front();
            kinds.pop_front();
        }
        PrefixedWithOne::receive(body);
    }
    Notifications dropPending() override {
        kinds.clear();
        return PrefixedWithOne::dropPending();
    }
    Notifications interrupt() override {
        kinds.clear();
        return PrefixedWithOne::interrupt();
    }
    Then succeeded(Body& body) override {
        CorpsApplications fresh;
        if (kind == Applications::Sent)
            fresh.sent = body.next<decltype(fresh.sent)>();
        else
            fresh.received = body.next<decltype(fresh.received)>();
        if (!body.malformed) server_CorpsGetListDB.fill(std::move(fresh), {body.asked});
        return give();
    }

    std::deque<Applications> kinds;
    Applications kind = Applications::Sent;
};

void checkMembers(std::vector<CorpsMemberRecord>& members) {
    for (CorpsMemberRecord& member : members) check(member.position);
}
void checkPerson(CorpsPersonRecord& person) { check(person.m_nOfficial); }

void markPage(CorpsPage& page) {
    for (CorpsSummary& one : page.list) one.is_tag = 1;
}
void markFound(CorpsSummary& found) { found.is_tag = 2; }

CreateCorps createCorps{
    TYPE_C_MS,
    C_MS_CORPS_CREATE,
    MS_C_CORPS_CREATE,
    {{KingdomTooStrong, tip(1058)},
     {BadText, tip(1072)},
     {TooLittleGold, tip(1611)},
     {NameTaken, tip(1041)},
     {otherwise, toast("创建军团失败,请重试")}}};
Joining<CorpsId> corpsApply{
    TYPE_C_MS,
    C_MS_CORPS_APPLY,
    MS_C_CORPS_APPLY,
    {{HasLegion, tip(1051)},
     {LegionFull, tip(1055)},
     {TooManyApplications, tip(1617)},
     {AlreadyApplied, toast("该军团已经申请过")},
     {BelowEntryLevel, tip(1049)},
     {LegionClosed, tip(1408)},
     {otherwise, toast("申请失败，请重试")}},
    {},
    {.anyPositive = true}};
PrefixedWithOne<CorpsId> corpsFindOne{
    TYPE_C_MS,
    C_MS_CORPS_FIND_ONE,
    MS_C_CORPS_FIND_ONE,
    {{otherwise, tip(1413)}},
    fillsFromList(server_CorpsGetOneInfo, markFound),
    reads};
GetApplications corpsGetList{
    TYPE_C_MS, C_MS_CORPS_GET_LIST, MS_C_CORPS_GET_LIST, {{otherwise, faultyData}}, {}, reads};
Setting corpsSettingInfo{
    TYPE_C_MS,
    C_MS_CORPS_SETTINGS,
    MS_C_CORPS_SETTINGS,
    {{BadText, tip(1072)}, {otherwise, tip(1052)}},
    fills(server_CorpsSettingDB)};

} // namespace

Request<Returns<>, std::string, ImageId>& Packet_CreateCorps = createCorps;
Request<Returns<>, CorpsId>& Packet_CorpsFindOne = corpsFindOne;
Request<Returns<>, CorpsId>& Packet_CorpsApply = corpsApply;
Request<Returns<>, Applications>& Packet_CorpsGetList = corpsGetList;
Request<Returns<>, CorpsSettingKind, std::string>& Packet_CorpsSettingInfo = corpsSettingInfo;

Request<Returns<>, int> Packet_CorpsFind{
    TYPE_C_MS, C_MS_CORPS_FIND, MS_C_CORPS_FIND, {}, fills(server_CorpsInfoDB, markPage), reads};

Request<Returns<>, CorpsId> Packet_CorpsApplyCanncel{
    TYPE_C_MS,
    C_MS_CORPS_APPLY_CANNCEL,
    MS_C_CORPS_APPLY_CANNCEL,
    {{AlreadyAnswered, tip(1062)}, {otherwise, toast("取消申请失败，请重试")}},
    {},
    {.anyPositive = true}};

Request<Returns<>, PlayerId, bool> Packet_CorpsApplyOperator{
    TYPE_C_MS,
    C_MS_CORPS_APPLY_OPERATOR,
    MS_C_CORPS_APPLY_OPERATOR,
    {{LegionFull, tip(1055)}, {otherwise, toast("军团长处理申请操作失败")}}};

Request<Returns<>> Packet_CorpsGetInfo{
    TYPE_C_MS, C_MS_CORPS_GET_INFO, MS_C_CORPS_GET_INFO, {}, fillsFromList(server_CorpsGetInfoDB), reads};

Request<Returns<>> Packet_CorpsGetMemList{
    TYPE_C_MS,
    C_MS_CORPS_GET_MEMBER_LIST,
    MS_C_CORPS_GET_MEMBER_LIST,
    {{NotAMember, toast(" 军团不存在")}, {otherwise, toast(" 获取军团成员列表失败")}},
    fills(server_CorpsMember, checkMembers),
    reads};

Request<Returns<>> Packet_CorpsDynamic{
    TYPE_C_MS, C_MS_CORPS_DYNAMIC, MS_C_CORPS_DYNAMIC, {}, fills(server_CorpsDynamicDB), reads};

Request<Returns<>> Packet_CorpsPersonInfo{
    TYPE_C_MS,
    C_MS_CORPS_GET_MEMBER_INFO,
    MS_C_CORPS_GET_MEMBER_INFO,
    {{DoneForToday, tip(1053)}},
    fills(server_CorpsPersonInfo, checkPerson),
    reads};

Request<Returns<>> Packet_CorpsRecomCountry{
    TYPE_C_MS,
    C_MS_CORPS_GET_RECOMMEND_COUNTRY,
    MS_C_CORPS_GET_RECOMMEND_COUNTRY,
    {{otherwise, noConnection}},
    fills(server_GetRecomCountryDB),
    reads};

Request<Returns<>, CorpsOfficial, PlayerId> Packet_CorpsAppoint{
    TYPE_C_MS,
    C_MS_CORPS_APPOINT,
    MS_C_CORPS_APPOINT,
    {{NoRight, tip(1057)}, {PositionFull, tip(1215)}, {MemberGone, tip(1216)}}};

Request<Returns<>, PlayerId> Packet_CorpsExpel{
    TYPE_C_MS, C_MS_CORPS_EXPEL, MS_C_CORPS_EXPEL, {{otherwise, tip(1646)}}};

Request<Returns<>> Packet_CorpsLeave{
    TYPE_C_MS, C_MS_CORPS_LEAVE, MS_C_CORPS_LEAVE, {{HasLeftLegion, tip(1047)}, {NoRight, tip(1057)}}};

Request<Returns<>> Packet_CorpsDelete{
    TYPE_C_MS, C_MS_CORPS_DELETE, MS_C_CORPS_DELETE, {{otherwise, faultyData}}};
