// The messages about equipment and treasures.
#include "game/Network/packet/equip.h"

#include "game/Network/request.h"
#include "game/serverDB/equip.h"

namespace {

struct Strengthen : Request<Returns<std::vector<int>>, Grid, E_STRENGTHEN_TYPE> {
    using Request::Request;
    /// If there was only one strengthening step, a number arrives instead of a list. An unreadable value
    /// counts as no steps, not as a failure, because the piece was strengthened all the same.
    Then succeeded(Body& body) override {
        auto result = body.next<engine::Json>();
        if (!result.isList()) result = engine::Json::List{result};
        std::vector<int> steps;
        if (!codec::read(result, steps)) steps.clear();
        return give(std::move(steps));
    }
};

struct OneKeyStrengthen : Request<Returns<std::vector<std::pair<int, bool>>>, Position> {
    using Request::Request;
    /// Only the first four slots hold equipment that can be strengthened all at once.
    Then succeeded(Body& body) override {
        auto slots = body.next<std::vector<std::pair<int, bool>>>();
        if (slots.size() > 4) slots.resize(4);
        return give(std::move(slots));
    }
};

/// After the `Grid`, the servers expect a second value, which is always 0.
struct Padded : Request<Returns<>, Grid> {
    using Request::Request;
    NetPacket packet(const ArgumentTuple& arguments) override {
        return {type, id, {std::get<0>(arguments).value, 0}};
    }
};

Strengthen strengthen{
    TYPE_C_MS, C_MS_STRENGTHENEQUIP, MS_C_STRENGTHENEQUIP_RETURN, {{otherwise, toast("自动强化装备出错")}}};
OneKeyStrengthen oneKeyStrengthen{TYPE_C_MS, C_MS_STRENGTHENEQUIP_AUTO, MS_C_STRENGTHENEQUIP_AUTO};
Padded lingBaoStrengthen{TYPE_C_MS, C_MS_LBSTRENGTHEN, MS_C_LBSTRENGTHEN_RETURN};
Padded jingLianTreasure{TYPE_C_MS,
                        C_MS_XILIANTREASURE,
                        MS_C_XILIANTREASURE_RETURN,
                        {{CannotRefine, toast("洗炼消耗品不足")}, {NotOpenYet, notOpenYet}}};

/// Updates the cached equipment. An entry without a `TempID` means that the lord no longer has the piece.
Push Packet_UpdataEquipList(MS_C_UPDATEEQUIPBAG_RETURN,
                            updates(server_equipDB, [](const EquipRecord& one) { return bool(one.TempID); }));

} // namespace

Request<Returns<ReplyId>> Packet_GetEquipList{
    TYPE_C_MS, C_MS_GETEQUIPLIST, MS_C_GETEQUIPLIST_RETURN, {}, fills(server_equipDB), reads};

Request<Returns<std::vector<int>>, Grid, E_STRENGTHEN_TYPE>& Packet_StrengthenEquip = strengthen;
Request<Returns<std::vector<std::pair<int, bool>>>, Position>& Packet_OneKeyStrengthen = oneKeyStrengthen;
Request<Returns<>, Grid>& Packet_LingBaoStrengthen = lingBaoStrengthen;
Request<Returns<>, Grid>& Packet_JingLianTreasure = jingLianTreasure;

Request<Returns<>, Grid, Food, Food, Food, Food, Food> Packet_StrengthenTreasure{
    TYPE_C_MS, C_MS_STRENGTHENTREASURE, MS_C_STRENGTHENTREASURE_RETURN};

Request<Returns<std::vector<Reforged>>, Grid, int, int> Packet_EquipXiLian{
    TYPE_C_MS, C_MS_EQUIPXILIAN, MS_C_EQUIPXILIAN_RETURN};

Request<Returns<>, Grid, bool> Packet_EquipXiLianResult{
    TYPE_C_MS, C_MS_XILIANRESULT, MS_C_XILIANRESULT_RETURN};
