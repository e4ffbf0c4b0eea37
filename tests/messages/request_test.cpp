// What all messages have in common, tested with those of the shop: requests, replies, pushes, faulty data.
#include "game/Network/packet/shop.h"
#include "game/serverDB/shop.h"
#include "tests/messages.h"

TEST_F(Messages, ARequestCarriesTokenPlayerAndArguments) {
    Packet_BuyItem.ask(life, {ShopType::Contest, ShopId(5), GoodsGrid(31), 10}, [&] { ++called; });
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].type, TYPE_C_MS);
    EXPECT_EQ(sent[0].id, C_MS_BUYITEM);
    EXPECT_EQ(engine::Json(sent[0].body).serialized(), R"(["t0k3n",7,2,5,31,10])");
    EXPECT_TRUE(notes.overlay);
    reply(MS_C_BUYITEM_RETURN, "[1]");
    reply(MS_C_BUYITEM_RETURN, "[1]");
    EXPECT_EQ(called, 1);
    EXPECT_FALSE(notes.overlay);
}

TEST_F(Messages, ARefusalShowsItsMessageAndCallsTheFailureCallback) {
    for (auto [code, said] :
         {std::pair{1025, "商店商品数量不足"}, {1026, "1621"}, {1212, "1212"}, {9999, "1023"}}) {
        int refused = 0;
        Packet_BuyItem.ask(
            life, {ShopType::Contest, ShopId(5), GoodsGrid(31), 10}, [&] { ++called; },
            [&](int code) { refused = code; });
        reply(MS_C_BUYITEM_RETURN, fmt::format("[0, {}]", code));
        EXPECT_EQ(notes.said, said);
        EXPECT_EQ(refused, code);
        EXPECT_FALSE(notes.overlay);
    }
    reply(MS_C_BUYITEM_RETURN, "[1]"); // no request is pending any more
    EXPECT_EQ(called, 0);
}

TEST_F(Messages, ACallbackIsDroppedWhenItsScreenCloses) {
    {
        Life gone;
        Packet_GetShopList.ask(gone, {ShopType::Contest}, [&] { called += 100; });
    }
    reply(MS_C_SHOPLIST_RETURN, R"([1,[2,5,3,0,60],[[31,"201",0,1]]])");
    EXPECT_EQ(called, 0);
    EXPECT_EQ(server_shopDB->goods.find(GoodsGrid(31))->ItemID, ItemId(201));
}

TEST_F(Messages, ASecondRequestReplacesTheFirst) {
    Packet_GetShopList.ask(life, {ShopType::Contest}, [&] { called += 100; });
    Packet_GetShopList.ask(life, {ShopType::Legion}, [&] { ++called; });
    reply(MS_C_SHOPLIST_RETURN, "[0]"); // refuses the first request; the second may still get its reply
    EXPECT_TRUE(notes.overlay);
    reply(MS_C_SHOPLIST_RETURN, "[1,[3,6],[]]");
    EXPECT_EQ(called, 1);
    EXPECT_FALSE(notes.overlay);
}

TEST_F(Messages, APushedUpdateKeepsTheOrderOfTheGoods) {
    reply(MS_C_UPDATATSHOP_RETURN, "[1,0,0,[[31,201,1,1]]]");
    EXPECT_FALSE(server_shopDB);
    reply(MS_C_SHOPLIST_RETURN, "[1,[2,5],[[31,201,0,1],[32,202,0,1]]]");
    int changes = 0;
    auto listening = server_shopDB.changed.listen([&](Change change) { changes += change.asked ? 100 : 1; });
    reply(MS_C_UPDATATSHOP_RETURN, "[1,0,0,[[31,201,4,0],[40,209,0,1]]]");
    ASSERT_EQ(server_shopDB->goods.size(), 3u);
    EXPECT_EQ(server_shopDB->goods[0].nReserves, 4);
    EXPECT_EQ(server_shopDB->goods[2].Grid, GoodsGrid(40));
    EXPECT_EQ(changes, 1);
}

TEST_F(Messages, MalformedRepliesChangeNothing) {
    reply(MS_C_SHOPLIST_RETURN, "[1,[2,5],[[31,201,0,1]]]");
    for (std::string body :
         {"", "{}", "[1,[2,5],7]", "[1,[2,5],[[[],201,0,1]]]", "[1,\"x\"]", "\xff", "[1,[2,5],[[{},1]]]"}) {
        Packet_GetShopList.ask(life, {ShopType::Contest}, [&] { ++called; });
        reply(MS_C_SHOPLIST_RETURN, body);
        EXPECT_FALSE(notes.overlay) << body;
        EXPECT_EQ(server_shopDB->goods.size(), 1u) << body;
    }
    packets.Excute(0, MS_C_SHOPLIST_RETURN, "[1]");
    packets.Excute(TYPE_MS_C, 99999, "[1]");
    EXPECT_EQ(called, 0);
}

TEST_F(Messages, FragmentsOfTwoMessagesCanBeInterleaved) {
    packets.OnNetRecvOrg(TYPE_MS_C, MS_C_SHOPLIST_RETURN, 2, "[1,[2,5],[[31,");
    packets.OnNetRecvOrg(TYPE_MS_C, MS_C_SHOP_OPEN, 1, "[1,4,");
    packets.OnNetRecvOrg(TYPE_MS_C, MS_C_SHOPLIST_RETURN, 1, "201,0,");
    packets.OnNetRecvOrg(TYPE_MS_C, MS_C_SHOP_OPEN, 0, "11,1]");
    packets.OnNetRecvOrg(TYPE_MS_C, MS_C_SHOPLIST_RETURN, 0, "1]]]");
    EXPECT_EQ(server_shopDB->goods.size(), 1u);
    EXPECT_TRUE(server_ShopOpenDB->shown);
    reply(MS_C_SHOP_OPEN, "[1,4,11,7]");
    EXPECT_TRUE(server_ShopOpenDB->shown);
}
