// The login messages. The heartbeat, and all requests before `Packet_JoinMS`, carry no token.
#include "game/Network/packet/login.h"

#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/luckydraw.h"
#include "game/Network/packet/matrix.h"
#include "game/Network/packet/mission.h"
#include "game/Network/request.h"
#include "game/serverDB/lord.h"

template <class Given, class... Arguments>
Then LoginRequest<Given, Arguments...>::refused(Body& body, int code) {
    if (code != usedElsewhere || !this->awaited()) return Request<Given, Arguments...>::refused(body, code);
    // Calls `refused` when the player confirms the tip that his account is in use, or when that tip vanishes
    // with its scene.
    struct Confirmation {
        typename LoginRequest::Pending pending;
        std::shared_ptr<void> question = std::make_shared<int>();
        ~Confirmation() { confirm(); }
        void confirm() {
            question.reset();
            auto refused = std::exchange(pending.refused, {});
            if (refused && !pending.life.expired()) refused(usedElsewhere);
        }
    };
    auto confirmation = std::make_shared<Confirmation>();
    confirmation->pending = std::move(this->waiting.begin()->second);
    this->waiting.clear();
    PacketManage::current().question = confirmation->question;
    PacketManage::current().prompts.tip(TipId(1484), {}, [confirmation](bool) { confirmation->confirm(); });
    return Then::Keep;
}

static constexpr Rules noToken{.blankToken = true};

Request<Returns<std::vector<std::string>>> Packet_GetFtpUrl{
    TYPE_C_GS, C_GS_FTPSERVER, GS_C_FTPSERVER_RETURN, {}, {}, noToken};
Request<Returns<std::vector<ServerRow>>> Packet_ServerList{
    TYPE_C_GS, C_GS_GETSRVLIST_NEW, GS_C_GETSRVLIST_NEW_RETURN, {}, {}, noToken};
LoginRequest<Returns<PlayerId, engine::Json, engine::Json, std::string, DynamicId>, std::string, std::string,
             DynamicId>
    Packet_LoginGS{
        TYPE_C_GS,
        C_GS_LOGIN,
        GS_C_LOGIN_RETURN,
        {{WrongPassword, toast("密码错误")},
         {BadAccountName, toast("账号名错误")},
         {otherwise, toast("登陆失败，请重新登陆")}},
        {},
        noToken};
Request<Returns<>, std::string, std::string, DynamicId> Packet_SDKLogin{
    TYPE_C_GS, C_GS_SDKLOGIN, noReply, {}, {}, noToken};
Request<Returns<>, DynamicId, DynamicId, std::string> Packet_JoinMS{
    TYPE_C_GS, C_GS_JOINMS, GS_C_JOINMS_RETURN};

LoginRequest<Returns<int>, DynamicId> Packet_LoginMS{
    TYPE_C_MS, C_MS_LOGIN,           MS_C_LOGIN_RETURN, {{otherwise, toast("登陆失败，请重新登陆")}},
    {},        {.thirdIsCode = true}};
Request<Returns<Count>> Packet_Heart{TYPE_C_MS, C_MS_HEART, MS_C_HEART_RETURN, {}, {}, noToken};
Request<Returns<std::string, int, int>, int> Packet_RandName{TYPE_C_MS, C_MS_RANDNAME, MS_C_RANDNAME_RETURN};
Request<Returns<>, int, ImageId, std::string, int, int> Packet_CreateCharacter{
    TYPE_C_MS, C_MS_CREATECHARACTER, MS_C_CREATECHARACTER_RETURN, {{otherwise, tip(901)}}};
Request<Returns<ReplyId>> Packet_GetBaseData{
    TYPE_C_MS, C_MS_GETBASEDATA, MS_C_GETBASEDATA_RETURN, {}, fills(server_mainDB), reads};
Request<Returns<ReplyId>> Packet_GetZhuanJing{
    TYPE_C_MS, C_MS_GETZHUANJIANG, MS_C_GETZHUANJIANG_RETURN, {}, fills(g_MainZhuanJingTable), reads};

SetNewGuide Packet_SetNewGuide{TYPE_C_MS, C_MS_SET_NEWBIE_GUIDE_FLAG, noReply};
AnyRequest* SetNewGuide::actionOf(std::size_t stage) {
    AnyRequest* const actions[stages]{
        nullptr,
        &Packet_LuckyDraw,
        &Packet_LuckyDraw,
        &Packet_ChangeMatrix,
        &Packet_ChangeMatrix,
        &Packet_UseItem,
        &Packet_GeneralUpLevel,
        &Packet_GetReceiveMissionNormalData,
        &Packet_GetReceiveMissionNormalData,
        &Packet_BattleEnd,
        &Packet_BattleEnd,
        &Packet_BattleEnd,
        &Packet_GetReceiveMissionNormalData,
        &Packet_ChangeMatrix,
        &Packet_StrengthenEquip,
    };
    return stage < stages ? actions[stage] : nullptr;
}

NetPacket SetNewGuide::packet(const ArgumentTuple& arguments) {
    NetPacket packet{type, id, std::get<1>(arguments)};
    packet.body.insert(packet.body.begin(), std::get<0>(arguments));
    return packet;
}

engine::Signal<> forcedOffline;
engine::Signal<int> lordLevelUp;

/// Reports that the account is in use on another device. This is not a `Push`, because the message always has
/// a failure status, and `Push` would then not call its handler.
static struct AccountNotify : Message {
    using Message::Message;
    void receive(Body* body) override {
        if (body && body->next<int>() != 1 && body->next<int>() == usedElsewhere) forcedOffline.publish();
    }
} Packet_AccountNotify{TYPE_MS_C, MS_C_FORCE_OFFLINE};

/// Sets one field of `record`. `place` is the field's position in the record's `wire` list, from 1. Ignores
/// unknown positions and values of the wrong type.
static void setValue(MainDataRecord& record, std::size_t place, const engine::Json& value) {
    std::size_t at = 0;
    auto set = [&](auto field) {
        if (++at != place) return;
        auto fresh = record.*field;
        if (codec::read(value, fresh)) record.*field = std::move(fresh);
    };
    [&]<auto... members>(Fields<members...>) { (set(members), ...); }(wire<MainDataRecord>);
}

static Push Packet_UpdateBaseInfo(MS_C_UPDATE_BASE, [](Body& body) {
    auto changes = body.next<engine::Json::List>();
    if (body.malformed) return;
    int risen = 0, last = server_mainDB->level;
    server_mainDB.update([&](MainDataRecord& lord) {
        for (const auto& change : changes) {
            auto index = change[0].integer().value_or(0);
            std::size_t place = wirePosition(index);
            setValue(lord, place, change[1]);
            if (hasExtraValue(index)) setValue(lord, place + 1, change[2]);
            if (index == 3 && !risen && lord.level > 2) risen = lord.level;
        }
    });
    if (risen && risen != last) lordLevelUp.publish(risen);
});
