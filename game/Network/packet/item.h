// The bag of items: using, selling and smelting.
#pragma once

#include <string>

#include "game/Network/message.h"
#include "game/serverDB/gains.h"

extern Request<Gives<ReplyId>> Packet_GetItemList;

/// Sells items (kind 0) or a piece of equipment (kind 1). Gives what had been put into the piece.
enum class Sale { Item = 0, Equip = 1 };
extern Request<Gives<Gains>, Grid, Count, Sale>& Packet_SellItem;

enum ENUM_REFINING_TYPE : int { ENUM_REFINING_TYPE_ITEM, ENUM_REFINING_TYPE_EQUIP, ENUM_REFINING_TYPE_WJ };
/// Smelts souls, pills or equipment. What they give is told through `goodsReceived`.
extern Request<Gives<>, Grid, Count, ENUM_REFINING_TYPE> Packet_Refining_Equip;

/// Uses some of a stack. What that does is told through `itemUsed` or `goodsReceived`.
class UseItem : public Request<Gives<>, Grid, Count, ItemId> {
public:
    using Request::Request;
    /// Says which item the next answer is about, when something else than this request asks for it.
    void SetTempIDAndNum(ItemId item, Count count) { used = {item, count}; }

protected:
    NetPacket packet(const Asked& asked) override;
    Then succeeded(Body& body) override;

private:
    ItemAmount used;
};
extern UseItem Packet_UseItem;

/// The result of using an item, in words, for a dialog with one button.
inline engine::Signal<const std::string&> itemUsed;
