// The messages about items.
#include "game/Network/packet/item.h"

#include <fmt/format.h>

#include "game/Network/request.h"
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

/// The name of the resource that an item gives. `type` is the item's `event_type`, 1 or 8; `which` is its
/// `event_para_A`. Returns "" if there is no such resource.
static std::string_view resourceName(std::int64_t type, std::int64_t which) {
    static constexpr std::string_view resources[] = {
        "",     "",         "武将经验", "宝物经验", "体力",     "耐力",     "银币",    "金币",
        "星魂", "比武声望", "军团贡献", "军团银币", "国战声望", "国家经验", "国家经验"};
    static constexpr std::string_view souls[] = {"", "青龙之魂", "白虎之魂", "朱雀之魂", "玄武之魂"};
    if (which < 0) return "";
    if (type == 8) return std::size_t(which) < std::size(souls) ? souls[which] : "";
    return std::size_t(which) < std::size(resources) ? resources[which] : "";
}

Then UseItem::succeeded(Body& body) {
    ItemAmount item = used;
    if (!item.id)
        if (auto listed = body.next<std::vector<ItemAmount>>(); !listed.empty()) item = listed.front();
    item.count = std::clamp<Count>(item.count, 0, 1'000'000);
    TableRow row = table("item").getDataById(item.id);
    switch (auto event = row.number("event_type")) {
        case 1:
            if (row.number("event_para_A") == 1) break; // no message if the lord himself gains experience
            [[fallthrough]];
        case 8: {
            auto word = resourceName(event, row.number("event_para_A"));
            auto amount = row.number("event_para_B") * item.count;
            itemUsed.publish(word.empty() ? "恭喜您获得" : fmt::format("恭喜您获得{}{}", amount, word));
            break;
        }
        case 2:
            if (auto items = body.next<std::vector<ItemAmount>>(); !body.malformed)
                goodsReceived.publish({{}, items});
            break;
        case 3: {
            auto made = table("item").getDataById(row.number("event_para_B")).text("name");
            itemUsed.publish(fmt::format("恭喜您成功合成{}", made));
            break;
        }
    }
    if (awaited()) used = {};
    return give();
}
