// The bag of items: using, selling and smelting.
#pragma once

#include <string>

#include "game/Network/message.h"
#include "game/serverDB/gains.h"

extern Request<Returns<ReplyId>> Packet_GetItemList;

enum class Sale { Item = 0, Equip = 1 };
/// Sells items or a piece of equipment. Returns the refund for what was invested in the piece.
extern Request<Returns<Gains>, Grid, Count, Sale>& Packet_SellItem;

enum ENUM_REFINING_TYPE : int { ENUM_REFINING_TYPE_ITEM, ENUM_REFINING_TYPE_EQUIP, ENUM_REFINING_TYPE_WJ };
/// Smelts souls, pills or equipment. The yield is published by `goodsReceived`.
extern Request<Returns<>, Grid, Count, ENUM_REFINING_TYPE> Packet_Refining_Equip;

/// Uses items of a stack. Most results are published by `itemUsed` or `goodsReceived`.
class UseItem : public Request<Returns<>, Grid, Count, ItemId> {
public:
    using Request::Request;
    /// Sets the item that the next reply refers to, and how many of it were used. Only needed if another
    /// request causes that reply.
    void SetTempIDAndNum(ItemId item, Count count) { used = {item, count}; }

protected:
    NetPacket packet(const ArgumentTuple& arguments) override;
    Then succeeded(Body& body) override;

private:
    ItemAmount used;
};
extern UseItem Packet_UseItem;

/// Published after an item was used, unless it was a box or gave experience to the lord. The argument is the
/// text that tells the player what he got; it is shown in a dialog with one button.
inline engine::Signal<const std::string&> itemUsed;
