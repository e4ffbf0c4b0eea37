// The messages about items.
#include "game/Network/packet/item.h"

#include <fmt/format.h>

#include "game/Network/request.h"
#include "game/Rules/rewards.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/item.h"

Request<Returns<ReplyId>> Packet_GetItemList{
    TYPE_C_MS,
    C_MS_GETBAGITEMLIST,
    MS_C_GETBAGITEMLIST_RETURN,
    {{otherwise, faultyData}},
    fills(server_itemDB),
    reads};

static Push Packet_UpdataItemList(
    MS_C_UPDATEITEMBAG_RETURN, updates(server_itemDB, [](const ItemRecord& one) { return one.Count > 0; }));

namespace {

struct SellItem : Request<Returns<Gains>, Grid, Count, Sale> {
    using Request::Request;
    /// Only equipment gives a refund. For items, the reply may have a number in place of the refund.
    Then succeeded(Body& body) override {
        Gains back;
        if (auto result = body.next<engine::Json>(); result.isList() && !codec::read(result, back))
            body.malformed = true;
        return give(std::move(back));
    }
};
SellItem sellItem{TYPE_C_MS, C_MS_SELLITEM, MS_C_SELLITEM_RETURN};

} // namespace

Request<Returns<Gains>, Grid, Count, Sale>& Packet_SellItem = sellItem;

Request<Returns<>, Grid, Count, ENUM_REFINING_TYPE> Packet_Refining_Equip{
    TYPE_C_MS, C_MS_REFINING_EQUIP, MS_C_REFINING_EQUIP_RETURN, {}, [](Body& body) {
        auto gains = body.next<Gains>();
        if (!body.malformed) goodsReceived.publish(gains);
    }};

UseItem Packet_UseItem{TYPE_C_MS, C_MS_USEITEM, MS_C_USEITEM_RETURN, {{otherwise, tip(503)}}};

NetPacket UseItem::packet(const ArgumentTuple& arguments) {
    auto [grid, count, item] = arguments;
    SetTempIDAndNum(item, count);
    return {type, id, {grid.value, count}};
}

Then UseItem::succeeded(Body& body) {
    static const std::vector<std::string_view> souls{"青龙之魂", "白虎之魂", "朱雀之魂", "玄武之魂"};
    ItemAmount item = used;
    if (!item.id)
        if (auto listed = body.next<std::vector<ItemAmount>>(); !listed.empty()) item = listed.front();
    item.count = std::clamp<Count>(item.count, 0, 1'000'000);
    TableRow row = table("item").getDataById(item.id);
    Count kind = row.number("event_para_A");
    switch (auto event = row.id<ItemEvent>("event_type")) {
        case ItemEvent::Gain:
            if (currencyGained(kind).coin == coins::lordExp)
                break; // no message if the lord himself gains experience
            [[fallthrough]];
        case ItemEvent::BeastSoul: {
            auto word = event == ItemEvent::Gain ? currencyGained(kind).name : nthOrEmpty(souls, kind);
            auto amount = row.number("event_para_B") * item.count;
            itemUsed.publish(word.empty() ? "恭喜您获得" : fmt::format("恭喜您获得{}{}", amount, word));
            break;
        }
        case ItemEvent::Box:
            if (auto items = body.next<std::vector<ItemAmount>>(); !body.malformed)
                goodsReceived.publish({{}, items});
            break;
        case ItemEvent::Synthesis: {
            auto made = table("item").getDataById(row.number("event_para_B")).text("name");
            itemUsed.publish(fmt::format("恭喜您成功合成{}", made));
            break;
        }
        case ItemEvent::None: break;
    }
    if (awaited()) used = {};
    return give();
}
