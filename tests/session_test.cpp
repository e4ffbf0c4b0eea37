// A session without UI: login, reconnects after all kinds of failures, payments and updates.
#include <fcntl.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <mutex>

#include "engine/files.h"
#include "engine/log.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/chat.h"
#include "game/Network/packet/dobk.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/mail.h"
#include "game/Network/packet/shop.h"
#include "game/Network/packet/vip.h"
#include "game/Network/packet/war.h"
#include "game/Session/payments.h"
#include "game/serverDB/item.h"
#include "game/serverDB/shop.h"
#include "server/world/others.h"
#include "tests/folder.h"
#include "tests/log.h"
#include "tests/online.h"
#include "tests/updates.h"

namespace {

/// Records the requests to the map server, and counts those for the server list.
struct RecordedRequests {
    explicit RecordedRequests(std::unique_ptr<Server>& server) {
        server->onRequest = [this](int type, int id, const engine::Json::List& body) {
            if (type != TYPE_C_GS) ids.push_back(id), tokens.push_back(body[0].string());
            if (type == TYPE_C_GS && id == C_GS_GETSRVLIST_NEW) ++lists;
        };
    }
    std::vector<int> ids;
    std::vector<std::string> tokens;
    int lists = 0;
};

struct OnlineSdk : Online {
    OnlineSdk() : Online(1) {}
};

/// Records what was flushed to the disk or renamed, in order: only that would survive a power cut.
struct Disk {
    void add(std::string step) {
        std::lock_guard lock(mutex); // stores save in threads
        done.push_back(std::move(step));
    }
    std::mutex mutex;
    std::vector<std::string> done;
    std::string broken; ///< flushing a file fails if its path ends with this
} disk;

} // namespace

// These replace the system's functions.
extern "C" int fsync(int file) {
    std::string path = std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(file));
    if (!disk.broken.empty() && path.ends_with(disk.broken)) return errno = EIO, -1;
    disk.add(path);
    return int(syscall(SYS_fsync, file));
}
extern "C" int rename(const char* from, const char* to) noexcept {
    disk.add(std::string(from) + " becomes " + to);
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}

TEST_F(Online, ANewPlayerCreatesALordAndEntersTheCity) {
    session->login.SaveUserInfo("zhangfei", "changban");
    session->login.handleToMainLayer();
    settle();
    EXPECT_EQ(screens.scene, "creation");
    EXPECT_FALSE(screens.overlay);

    Packet_CreateCharacter.ask(life, {1, ImageId(1001), otherLord(Count(1)).name, 0, 2});
    settle();
    EXPECT_EQ(screens.said, std::vector<std::string>{"901"}) << "the name is taken";
    Packet_CreateCharacter.ask(
        life, {1, ImageId(1001), "张翼德", 0, 2}, [&] { session->login.HandelRoleLogin(); });
    settle();
    EXPECT_EQ(screens.scene, "city");
    EXPECT_EQ(session->data.g_MainDataTable.name, "张翼德");
    EXPECT_FALSE(screens.overlay);
    EXPECT_EQ(session->time.GetCurTime(), clock.now());

    Packet_CreateCharacter.ask(life, {1, ImageId(1001), "关云长", 0, 2});
    settle();
    EXPECT_EQ(session->data.g_MainDataTable.name, "张翼德") << "a second creation replaces the lord";
    session->login.SaveUserInfo("zhangfei", "yanren");
    session->login.handleToMainLayer();
    settle();
    EXPECT_EQ(screens.said, (std::vector<std::string>{"901", "901", "密码错误"}));
}

TEST_F(Online, ANewLordEntersTheCityEvenIfTheReplyToHisCreationIsLost) {
    session->login.SaveUserInfo("zhangfei", "changban");
    session->login.handleToMainLayer();
    settle();
    server->breakConnectionsAfter(Packet_CreateCharacter);
    Packet_CreateCharacter.ask(life, {1, ImageId(1001), "张翼德", 0, 2});
    pass(1.1);
    EXPECT_EQ(screens.scene, "city");
    EXPECT_EQ(server_mainDB->name, "张翼德");
}

TEST_F(OnlineSdk, ChannelPlayersLogInAndReconnectWithoutAccountScreens) {
    server->lord(Server::channelPlayer);
    store->set("server_name", "虎牢关前"); // chosen by somebody with an account
    session->login.SdkLogin();
    settle();
    EXPECT_EQ(screens.cities, 0);
    sdkStandIn.then(server->ticket(), "9");
    settle();
    EXPECT_EQ(screens.cities, 1);

    server->breakConnections();
    settle();
    int answered = 0;
    Packet_GetShopList.ask(life, {ShopType::Mall}, [&] { ++answered; });
    pass(1.1);
    EXPECT_EQ(answered, 1);
    EXPECT_EQ(screens.cities, 1);
    pass(1);
    EXPECT_EQ(session->time.GetCurTime(), clock.now());

    server->refuseWith(Packet_ServerList, {1, engine::Json::List()});
    session->network.leave();
    session->login.SdkLogin();
    sdkStandIn.then(server->ticket(), "9");
    settle();
    EXPECT_EQ(screens.said, std::vector<std::string>{"没有服务器列表"});
    EXPECT_FALSE(screens.overlay);
}

TEST_F(OnlineSdk, AChannelPlayerNeedsAValidTicket) {
    server->lord(Server::channelPlayer);
    for (std::string ticket : {"", "1"}) {
        session->login.SdkLogin();
        settle(); // the second time, the client first checks for updates
        sdkStandIn.then(ticket, "0");
        settle();
        EXPECT_EQ(std::exchange(screens.said, {}), std::vector<std::string>{"登陆失败，请重新登陆"});
    }
    session->data.g_SDK_Version = 0;
    session->login.SaveUserInfo(Server::channelPlayer, "taoyuan3");
    session->login.handleToMainLayer();
    settle();
    EXPECT_EQ(screens.said, std::vector<std::string>{"账号名错误"});
    EXPECT_EQ(screens.scene, "");
}

TEST_F(Online, InitialDataMayArriveInAnyOrderAndInPieces) {
    server->fragment(3);
    server->lord("liubei1");
    session->login.SaveUserInfo("liubei1", "taoyuan3");
    session->login.getServerList([this] {
        session->login.handleToMainLayer([this] { screens.scene = "leaving"; });
    });
    settle();
    ASSERT_EQ(screens.cities, 1);
    EXPECT_EQ(server_itemDB->size(), server->lord("liubei1").items.size());

    server->hold();
    session->login.HandelRoleLogin();
    settle();
    EXPECT_EQ(screens.cities, 1);
    EXPECT_TRUE(screens.overlay);
    server->release(true);
    settle();
    EXPECT_EQ(screens.cities, 2);
    EXPECT_FALSE(screens.overlay);
}

TEST_F(Online, RefusedInitialDataIsRequestedAgainOnce) {
    server->refuse(Packet_GetMailList, 7);
    server->refuse(Packet_GetFuBenInfo, 7); // one of three requests; the reply does not say which
    enter();
    EXPECT_EQ(screens.said, std::vector<std::string>(2, "获取数据失败，正在重试"));

    server->refuse(Packet_GetMailList, 7);
    server->refuse(Packet_GetMailList, 7);
    session->login.HandelRoleLogin();
    settle();
    EXPECT_EQ(screens.scene, "login");
    EXPECT_FALSE(screens.overlay);
}

TEST_F(Online, RequestsMadeWhileDisconnectedAreSentInOrderWithTheNewToken) {
    enter();
    std::string old = session->packets.token;
    server->breakConnections();
    settle();
    RecordedRequests requests(server);
    int answered = 0;
    Life first, second, third;
    Packet_GetMailList.ask(first, {}, [&](ReplyId) { answered = answered * 10 + 1; });
    Packet_GetShopList.ask(second, {ShopType::Mall}, [&] { answered = answered * 10 + 2; });
    Packet_RandName.ask(third, {1}, [&](auto...) { answered = answered * 10 + 3; });
    pass(0.5);
    EXPECT_TRUE(requests.ids.empty());
    server->breakConnections();
    pass(1.1);
    EXPECT_EQ(answered, 123);
    EXPECT_FALSE(screens.overlay);
    EXPECT_NE(session->packets.token, old);
    EXPECT_EQ(requests.ids.front(), C_MS_LOGIN);
    EXPECT_EQ(std::vector(requests.ids.end() - 4, requests.ids.end()),
              (std::vector<int>{C_MS_MAIL_GET_FULL, C_MS_SHOPLIST, C_MS_RANDNAME, C_MS_HEART}));
    for (std::size_t i = 1; i + 1 < requests.tokens.size(); ++i)
        EXPECT_EQ(requests.tokens[i], session->packets.token);
    EXPECT_EQ(screens.cities, 1);
}

TEST_F(Online, ReadOnlyRequestsAreRepeatedOnceHoweverManyReconnectsFail) {
    enter();
    int listed = 0, bought = 0, lost = 0;
    Packet_GetShopList.ask(life, {ShopType::Mall});
    settle();
    server->hold();
    Packet_GetShopList.ask(life, {ShopType::Legion}, [&] { ++listed; });
    Packet_BuyItem.ask(
        life, {ShopType::Mall, ShopId(1), GoodsGrid(1), 1}, [&] { ++bought; }, [&](int) { ++lost; });
    settle();
    server->listen(false);
    server->breakConnections();
    server->release();
    pass(4); // two attempts to reconnect
    EXPECT_EQ(lost, 1);
    server->lord("liubei1").main.gold += 7; // the client is not notified
    RecordedRequests requests(server);
    server->listen(true);
    pass(4.1);
    EXPECT_EQ(listed, 1) << "the caller still gets the reply";
    EXPECT_EQ(bought, 0);
    EXPECT_EQ(server_shopDB->head.nShopType, ShopType::Legion);
    EXPECT_EQ(server_mainDB->gold, server->lord("liubei1").main.gold);
    std::erase(requests.ids, C_MS_LOGIN);
    std::map<int, int> times;
    for (int id : requests.ids) ++times[id];
    EXPECT_EQ(times[C_MS_FUBENBTNINFO], 3) << "once for each kind";
    times.erase(C_MS_FUBENBTNINFO);
    for (auto [id, count] : times) EXPECT_EQ(count, 1) << id;
    EXPECT_FALSE(times.contains(C_MS_BUYITEM));
    EXPECT_TRUE(times.contains(C_MS_GETMATRIX));
}

TEST_F(Online, RepliesToRepeatedRequestsDoNotAnswerLaterOnes) {
    enter();
    Packet_GetShopList.ask(life, {ShopType::Mall});
    settle();
    server->breakConnections();
    settle();
    ShopType told{};
    Packet_GetShopList.ask(life, {ShopType::Legion}, [&] { told = server_shopDB->head.nShopType; });
    pass(1.1);
    EXPECT_EQ(told, ShopType::Legion);
}

TEST_F(Online, ThePlayerIsNotToldThatARepeatedRequestWasRefused) {
    enter();
    server->breakConnections();
    settle();
    server->refuse(Packet_GetItemList, 9);
    screens.said.clear();
    pass(1.1);
    EXPECT_EQ(screens.said, std::vector<std::string>());
}

TEST_F(Online, APaymentIsConfirmedAfterAReconnect) {
    enter();
    const MainDataRecord& other = server->lord("caocao1").main;
    Count gold = other.gold;
    bool paid = false;
    Packet_RechargeVIP.expect(life, [&] { paid = true; });
    server->breakConnections();
    pass(1.1);
    EXPECT_FALSE(paid);
    server->paid({.productId = "4", .player = session->packets.player.value});
    settle();
    EXPECT_TRUE(paid);
    EXPECT_EQ(other.gold, gold) << "another lord gets nothing";
}

TEST_F(Online, APaymentContainsServerAndLord) {
    enter();
    session->data.g_nCurServerMapID = 0x100000002; // ids can be longer than 32 bits
    SdkPay("6", "1", "60元宝", "60");
    EXPECT_EQ(sdkStandIn.paid.server, 0x100000002);
    EXPECT_EQ(sdkStandIn.paid.player, session->packets.player.value);
}

TEST_F(Online, HeartbeatsContinueAfterAReconnect) {
    clock.set(1704067200 + 123); // 123 s past midnight UTC
    enter();
    RecordedRequests requests(server);
    pass(76.5);
    EXPECT_TRUE(requests.ids.empty());
    pass(1);
    EXPECT_EQ(requests.ids, std::vector<int>{C_MS_HEART});
    EXPECT_EQ(session->time.GetCurTime(), clock.now());
    server->breakConnections();
    pass(1.5);
    requests.ids.clear();
    pass(200);
    EXPECT_EQ(requests.ids, std::vector<int>{C_MS_HEART});
}

TEST_F(Online, ADisconnectDuringAReconnectStartsOneNewAttempt) {
    enter();
    RecordedRequests requests(server);
    server->hold();
    server->breakConnections();
    pass(1.1);
    server->breakConnections();
    pass(2.1);
    server->breakConnections();
    pass(4.1);
    EXPECT_EQ(requests.lists, 3);
    server->release();
    pass(8.1);
    EXPECT_EQ(requests.lists, 3);
    EXPECT_FALSE(screens.overlay);
}

TEST_F(Online, AFailedReconnectReturnsToTheLoginWhichWorksAgain) {
    auto fails = [&](const AnyRequest& request, engine::Json::List reply) {
        enter();
        server->breakConnections();
        settle();
        Packet_GetMailList.ask(
            life, {}, [](ReplyId) { ADD_FAILURE() << "got a reply after the login had failed"; });
        server->refuseWith(request, std::move(reply));
        pass(1.1);
        EXPECT_EQ(screens.scene, "login");
        EXPECT_FALSE(screens.overlay);
        EXPECT_EQ(screens.answer, nullptr);
    };
    fails(Packet_ServerList, {0});
    fails(Packet_ServerList, {1, engine::Json::List()});
    EXPECT_EQ(screens.said.back(), "没有服务器列表");
    fails(Packet_LoginGS, {0, 1001});
    EXPECT_EQ(screens.said.back(), "密码错误");
    fails(Packet_JoinMS, {0});
    // The error code is the third value, so neither reply says that the account is in use (45).
    for (const engine::Json::List& reply : {engine::Json::List{2}, {0, 45, 3}}) {
        fails(Packet_LoginMS, reply);
        EXPECT_EQ(screens.said.back(), "登陆失败，请重新登陆");
    }
    fails(Packet_LoginMS, {1, 1}); // the lord no longer exists
    enter();
}

TEST_F(Online, AnAccountInUseElsewhereRestartsFromTheUpdateCheck) {
    enter();
    for (auto [request, reply] : {std::pair<const AnyRequest*, engine::Json::List>{&Packet_LoginGS, {0, 45}},
                                  {&Packet_LoginMS, {0, 0, 45}}}) {
        for (bool reconnect : {true, false}) {
            screens.scene = "";
            server->refuseWith(*request, reply);
            if (reconnect) {
                server->breakConnections();
                pass(1.1);
            } else {
                session->login.handleToMainLayer();
                settle();
            }
            EXPECT_EQ(screens.said.back(), "1484");
            EXPECT_EQ(screens.scene, "");
            // The game continues when the dialog is confirmed, and also when it is destroyed with its scene.
            auto answer = std::exchange(screens.answer, {});
            if (reconnect) answer(true);
            answer = {};
            pass(0.02);
            EXPECT_EQ(screens.scene, "loading ");
            EXPECT_FALSE(screens.overlay);
            enter();
        }
    }
}

TEST_F(Online, ALoginOnAnotherDeviceForcesThisOneOut) {
    enter();
    server->lord("liubei1").pushBody(MS_C_FORCE_OFFLINE, {0, 7});
    settle();
    EXPECT_EQ(screens.scene, "city");

    auto device = openSockets();
    int connection = device->CnnGS("127.0.0.1", server->port());
    engine::Json reply;
    device->OnNetRecv = [&](const Frame& frame) { reply = engine::Json::parse(frame.data).value(); };
    auto ask = [&](int type, int id, const engine::Json::List& body) {
        device->SendPack(connection, {type, id, 0, 0, engine::Json(body).serialized()});
        ::settle(*server, *device);
        return reply[0].integer();
    };
    std::string old = session->packets.token;
    auto player = session->packets.player.value;
    ASSERT_EQ(ask(TYPE_C_GS, C_GS_LOGIN, {"0", 0, "liubei1", "taoyuan3", 1}), 1);
    engine::Json token = reply[4];
    EXPECT_EQ(ask(TYPE_C_MS, C_MS_LOGIN, {old, player, 1}), 2) << "only the newest token is valid";
    EXPECT_EQ(ask(TYPE_C_MS, C_MS_LOGIN, {token, player, 1}), 1);
    EXPECT_EQ(ask(TYPE_C_MS, C_MS_RANDNAME, {old, player, 1}), 0);
    EXPECT_EQ(ask(TYPE_C_MS, C_MS_RANDNAME, {token, player, 1}), 1);
    settle();
    EXPECT_EQ(screens.scene, "forced out");
    RecordedRequests requests(server);
    pass(250);
    EXPECT_TRUE(requests.ids.empty());
    EXPECT_EQ(session->time.GetCurTime(), clock.now()) << "the clock runs on without heartbeats";
}

TEST_F(Online, RequestsAreRepeatedUntilTheGatewayIsBack) {
    server->listen(false);
    int lists = 0;
    session->login.getServerList([&] { ++lists; });
    pass(3);
    EXPECT_EQ(lists, 0);
    EXPECT_TRUE(screens.overlay);
    server->listen(true);
    pass(5.1);
    EXPECT_EQ(lists, 1);
    EXPECT_FALSE(screens.overlay);

    server->lord("liubei1");
    session->login.SaveUserInfo("liubei1", "taoyuan3");
    server->hold();
    session->login.handleToMainLayer();
    settle();
    server->breakConnections();
    server->release();
    pass(1.1);
    EXPECT_EQ(screens.scene, "city");
}

TEST_F(Online, FailingServersAreNotRetriedForever) {
    auto login = [&](const std::string& account) {
        server->lord(account);
        session->login.SaveUserInfo(account, "taoyuan3");
        session->login.handleToMainLayer();
    };
    // The gateway can be reached, but the chosen map server cannot.
    server->refuseWith(Packet_ServerList, {1, *engine::Json::parse(R"([["127.0.0.1",1,"死服",1]])")});
    login("liubei1");
    pass(20);
    EXPECT_EQ(screens.scene, "login");
    EXPECT_FALSE(screens.overlay);
    EXPECT_EQ(screens.said.back(), "连接不上服务器，请稍后再试");
    session->login.getServerList([] {});
    settle();

    // The server breaks the connection at the same request each time, before and after the city is entered.
    int logins = 0;
    auto breaks = [&](int type, int id, const engine::Json::List&) {
        logins += type == TYPE_C_GS && id == C_GS_LOGIN;
        if (type != TYPE_C_GS && id == C_MS_GETMATRIX) server->breakConnections();
    };
    server->onRequest = breaks;
    screens.scene = "";
    login("liubei1");
    pass(20);
    EXPECT_EQ(screens.scene, "login");
    EXPECT_EQ(logins, 5);

    server->onRequest = {};
    enter();
    server->onRequest = breaks;
    server->breakConnections();
    logins = 0;
    screens.answer = {};
    pass(120);
    EXPECT_LE(logins, 8);
    EXPECT_EQ(screens.scene, "city");
    EXPECT_TRUE(screens.overlay);
    ASSERT_TRUE(screens.answer) << "he is asked whether he wants to wait";
    screens.answer(false);
    EXPECT_EQ(screens.scene, "login");
    EXPECT_FALSE(screens.overlay);
    server->onRequest = {};
    enter();
}

TEST_F(Online, AnUnansweredRequestOrHeartbeatCountsAsALostConnection) {
    const engine::Json::List silence;
    server->refuseWith(Packet_LoginGS, silence);
    server->lord("liubei1");
    session->login.SaveUserInfo("liubei1", "taoyuan3");
    session->login.handleToMainLayer();
    pass(28);
    EXPECT_TRUE(screens.overlay);
    pass(5);
    ASSERT_EQ(screens.scene, "city");

    int code = 0;
    server->refuseWith(Packet_GetShopList, silence);
    Packet_GetShopList.ask(
        life, {ShopType::Mall}, [] { ADD_FAILURE() << "the server did not reply"; },
        [&](int why) { code = why; });
    pass(28);
    EXPECT_EQ(code, 0);
    RecordedRequests requests(server);
    pass(5);
    EXPECT_EQ(code, connectionLost);
    EXPECT_EQ(requests.lists, 1);
    EXPECT_FALSE(screens.overlay);
    EXPECT_FALSE(std::ranges::count(requests.ids, C_MS_SHOPLIST))
        << "a request that gets no reply is not repeated";

    server->refuseWith(Packet_Heart, silence);
    pass(240);
    EXPECT_EQ(requests.lists, 2);
    EXPECT_EQ(screens.cities, 1);
}

TEST_F(Online, RequestsWithoutTheOverlayTimeOutUnlessTheyOnlyRead) {
    enter();
    RecordedRequests requests(server);
    const engine::Json::List silence;
    server->refuseWith(Packet_GetGamerInfo, silence);
    Packet_GetGamerInfo.askQuietly(life, {PlayerId(1)});
    server->refuseWith(Packet_CountryLevelUpOrder, silence);
    Packet_CountryLevelUpOrder.send({COUNTRY_TYPE_SHU}); // nothing waits for the reply
    auto raid = [this] { Packet_GetDobkResult.askQuietly(life, {DOBK_TYPE_SW, {}, 1, {}}); };
    for (int i = 0; i < 20; ++i) { // on a slow connection, there is always one without a reply
        server->hold();
        raid();
        pass(2);
        server->release();
        settle();
    }
    EXPECT_EQ(requests.lists, 0);

    server->refuseWith(Packet_GetDobkResult, silence);
    raid();
    pass(35);
    EXPECT_EQ(requests.lists, 1);
}

TEST_F(Online, ASlowReconnectIsNotGivenUpForARequestThatWaitsForIt) {
    enter();
    RecordedRequests requests(server);
    server->breakConnections();
    settle();
    Packet_GetDobkResult.askQuietly(life, {DOBK_TYPE_SW, {}, 1, {}});
    server->hold();
    for (int replies = 0; replies < 6; ++replies) {
        pass(20);
        server->release();
        server->hold();
    }
    server->release();
    EXPECT_EQ(requests.lists, 1);
    EXPECT_FALSE(screens.overlay);
}

TEST_F(Online, InitialDataMayArriveSlowly) {
    enter();
    RecordedRequests requests(server);
    server->refuse(Packet_GetMailList, 7); // so that it is requested again when all others have arrived
    server->hold();
    session->login.HandelRoleLogin();
    for (int parts = 0; parts < 2; ++parts) {
        pass(20);
        server->release();
        server->hold();
    }
    settle();
    EXPECT_EQ(screens.cities, 2);
    EXPECT_EQ(requests.lists, 0) << "the client has given up the connection";
}

TEST_F(Online, NoLoginStartsDuringTheAccountInUseQuestion) {
    enter();
    Packet_GetShopList.ask(life, {ShopType::Mall}); // waits for the reconnect
    Packet_RechargeVIP.expect(life, {});            // a payment may be confirmed at any time
    for (bool reconnect : {true, false}) {
        server->refuse(Packet_LoginGS, usedElsewhere);
        reconnect ? server->breakConnections() : session->login.handleToMainLayer();
        pass(40);
        server->breakConnections();
        pass(40);
        EXPECT_EQ(screens.said, std::vector<std::string>{"1484"});
        EXPECT_EQ(screens.cities, 1);
        screens.answer(true);
        pass(.1);
        EXPECT_EQ(std::exchange(screens.scene, ""), "loading ");
        screens.said.clear();
    }
    enter();
}

TEST_F(Online, CachesAreClearedWhenAnotherLordLogsIn) {
    enter("liubei1");
    Packet_GetShopList.ask(life, {ShopType::Mall});
    settle();
    ASSERT_TRUE(server_shopDB);
    server->breakConnections();
    pass(1.1);
    EXPECT_TRUE(server_shopDB);
    enter("caocao1");
    EXPECT_FALSE(server_shopDB);
    EXPECT_EQ(server_mainDB->name, "caocao1");
}

TEST_F(Online, ReconnectingAsAnotherLordEntersTheGameAnew) {
    server->lord("caocao1");
    // The connection breaks, and the client logs in again as caocao1. If `second` is set, the connection
    // breaks once more after this request. The account `last` is the one that finally logs in.
    for (auto [second, last] :
         {std::pair<const AnyRequest*, std::string>{nullptr, "caocao1"},
          {&Packet_LoginGS, "caocao1"},
          {&Packet_JoinMS, "caocao1"},
          {&Packet_LoginMS, "caocao1"},
          {&Packet_GetMailList, "caocao1"},
          {&Packet_JoinMS, "liubei1"}}) {
        enter("liubei1");
        Packet_GetShopList.ask(life, {ShopType::Mall});
        settle();
        screens.cities = 0;
        session->login.SaveUserInfo("caocao1", "taoyuan3");
        server->breakConnections();
        if (second) server->breakConnectionsAfter(*second);
        pass(1.1);
        session->login.SaveUserInfo(last, "taoyuan3");
        pass(5);
        EXPECT_EQ(screens.cities, 1);
        EXPECT_EQ(server_mainDB->name, last);
        EXPECT_FALSE(server_shopDB);
    }
}

TEST_F(Online, TheFirstServerReplacesARemovedOneWithoutItsPendingRequests) {
    session->login.getServerList([] {});
    settle();
    session->login.saveServerName(session->data.g_ServerListTable[1].ServerName);
    EXPECT_EQ(session->login.checkServer(), "");
    server->lord("liubei1"); // he has a lord on the first server, but not on this one
    session->login.SaveUserInfo("liubei1", "taoyuan3");
    session->login.handleToMainLayer();
    settle();
    ASSERT_EQ(screens.scene, "creation");
    server->breakConnections();
    settle();
    auto answered = [](auto...) { ADD_FAILURE() << "sent to another server"; };
    Packet_RandName.ask(life, {1}, answered, answered);
    auto rows = engine::Json::parse(fmt::format("[[\"127.0.0.1\",{},\"新服\",1]]", server->port()));
    server->refuseWith(Packet_ServerList, {1, *rows});
    std::int64_t wanted = -1;
    server->onRequest = [&](int type, int id, const engine::Json::List& body) {
        if (type == TYPE_C_GS && id == C_GS_LOGIN) wanted = body.back().integer().value_or(-1);
    };
    pass(1.1);
    EXPECT_EQ(wanted, 0) << "the gateway learns that the chosen server is gone";
    EXPECT_EQ(screens.scene, "city");
    EXPECT_EQ(session->login.checkServer(), "当前服务器不可用，请重新选择");
}

TEST_F(Online, PushedValuesUpdateTheRightFieldsOfTheLord) {
    enter();
    std::vector<int> levels;
    auto listening = lordLevelUp.listen([&](int level) { levels.push_back(level); });
    auto push = [&](const char* changes) {
        server->lord("liubei1").pushBody(MS_C_UPDATE_BASE, {1, *engine::Json::parse(changes)});
        settle();
    };
    push(
        R"([[3, 2], [33, 600, 900], [34, 5, 6], [35, 1], [51, "77"], [1, "刘备"], [52, 9], [0, 9], [-1, 9], [9, []], ["x"], 7])");
    const auto& lord = *server_mainDB;
    EXPECT_EQ(lord.level, 2);
    EXPECT_EQ(lord.MonthCardA, 600);
    EXPECT_EQ(lord.MonthCardB, 900);
    EXPECT_EQ(lord.VIP_Limite, 5);
    EXPECT_EQ(lord.VIP_Limite1, 6);
    EXPECT_EQ(lord.NameTimes, 1);
    EXPECT_EQ(lord.historyTour, 77);
    EXPECT_EQ(lord.name, "刘备");
    EXPECT_EQ(lord.gold, 20000);
    EXPECT_TRUE(levels.empty());
    push("[[3, 3], [3, 4]]");
    EXPECT_EQ(levels, std::vector<int>{3});
    // The complete data of a lord: 53 values, in the order in which they are sent.
    engine::Json::List values{1};
    for (int i = 1; i <= 53; ++i) values.push_back(1000 + i);
    session->packets.Excute(TYPE_MS_C, MS_C_GETBASEDATA_RETURN, engine::Json(values).serialized());
    EXPECT_EQ(lord.name, "1001");
    EXPECT_EQ(lord.silver, 1010);
    EXPECT_EQ(lord.nCorps, CorpsId(1030));
    EXPECT_EQ(lord.corpsName, "1032");
    EXPECT_EQ(lord.VIP_Limite, 1035);
    EXPECT_EQ(lord.Guide, 1051);
    EXPECT_EQ(lord.historyTour, 1053);
}

TEST_F(Online, SecretsReachNeitherLogsNorFiles) {
    Folder folder;
    std::string all;
    engine::setLogSink([&](std::string_view line) { all += std::string(line) + "\n"; });
    restart(folder.path);
    enter();
    std::string token = session->packets.token;
    server->breakConnections();
    pass(1.1);
    server->refuse(Packet_LoginGS, 9);
    server->breakConnections();
    pass(1.1);
    restart(folder.path);
    enter(); // the account and its password are stored by now
    engine::setLogSink({});
    for (const auto& file : std::filesystem::directory_iterator(folder.path)) {
        std::ifstream in(file.path());
        all.append(std::istreambuf_iterator<char>(in), {});
    }
    EXPECT_NE(all.find("liubei1"), all.npos);
    EXPECT_EQ(all.find("taoyuan3"), all.npos);
    for (auto& secret : {token, session->packets.token}) EXPECT_EQ(all.find(secret), all.npos);
    restart({});
}

TEST_F(Online, LordsKeepTheirIdsWhenTheServerStartsAgain) {
    Folder folder;
    restart(folder.path);
    PlayerId first = server->lord("zhangfei").id, second = server->lord("guanyu").id;
    server->save();
    restart(folder.path);
    EXPECT_EQ(server->lord("guanyu").id, second);
    EXPECT_EQ(server->lord("zhangfei").id, first);
    EXPECT_NE(server->lord("liubei").id, first);
    EXPECT_NE(server->lord("liubei").id, second);
    restart({});
}

TEST(SettingsFile, UnknownSettingsAndInvalidValuesAreReported) {
    Folder folder;
    std::ofstream(folder.path / "settings.json") << R"({"g_GSip": "", "g_GSPort": "x", "updateKeys": "k"})";
    engine::addContent(folder.path);
    Settings settings;
    EXPECT_EQ(settings.read({"g_GSIP=a", "g_GSPort=y"}),
              (std::vector<std::string>{"g_GSip", "g_GSPort", "g_GSPort=y"}));
    EXPECT_EQ(settings.updateKeys, std::vector<std::string>{"k"});
}

struct UpdatedSession : Online {
    UpdatedSession() { site.connect(*server, *session); }
    void restart(const std::filesystem::path& folder) {
        Online::restart(folder);
        site.connect(*server, *session);
    }
    void download() { site.download(*server, *transport, *session); }
    UpdateSite site;
};

TEST_F(UpdatedSession, OnlySignedUpdatesAreInstalled) {
    Folder folder;
    restart(folder.path);
    for (auto [answer, scene] : {std::pair{engine::Json::List{0}, "end"}, {{1, 5}, "loading "}}) {
        server->refuseWith(Packet_GetFtpUrl, answer);
        session->updates.CheckBNeedUpdate();
        settle();
        EXPECT_EQ(screens.scene, scene);
    }
    site.offer("9.1", {{"tables/test_update.tsv", "ID\tName\n1\t新\n"}});
    site.offer("9.2", {{"tables/test_update.tsv", "ID\tName\n1\t更新\n"}, {"empty", ""}});
    session->updates.CheckBNeedUpdate();
    download();
    EXPECT_EQ(screens.scene, "update 9.1/1|9.2/1|");
    site.files["/rootver.ini"].append(1 << 16, '\n');
    session->updates.CheckBNeedUpdate();
    download();
    EXPECT_EQ(screens.scene, "loading ") << "a list that is too long to be one is ignored";

    std::vector<Updates::Report> reports;
    session->updates.ShowDownLoadLayer = [&](Count done, Count total, Updates::Report report) {
        EXPECT_LE(done, total) << "more is downloaded than the update contains";
        if (report != Updates::Report::Progress) reports.push_back(report);
    };
    auto versions = readVersions("9.1/300|9.2/850|");
    auto update = [&] {
        session->updates.CheckUpdate(session->updates.addressOf(versions));
        download();
        session->updates.StartUpdate();
        download();
    };
    using enum Updates::Report;
    auto files = site.files;
    for (auto& [path, bytes] : site.files)
        if (path.starts_with("/pub/9.1")) bytes[bytes.size() / 2] ^= 1;
    {
        Log log;
        update();
        EXPECT_NE(log.text().find("not signed with a key in updateKeys"), std::string::npos) << log.text();
    }
    EXPECT_EQ(std::exchange(reports, {}), (std::vector{Refused}));
    site.files["/pub/9.1/ver.ini"] = files["/pub/9.1/ver.ini"];
    for (std::size_t excess : {0, 1 << 20}) {
        site.files["/pub/9.1/content.pack"].append(excess, 'x');
        update();
        EXPECT_EQ(std::exchange(reports, {}), (std::vector{Ready, Refused}));
    }
    EXPECT_FALSE(engine::readContent("tables/test_update.tsv"));
    site.files = files;
    update();
    EXPECT_EQ(std::exchange(reports, {}), (std::vector{Ready, Installed}));
    EXPECT_EQ(session->store.text("current-version-code"), "9.1");
    EXPECT_EQ(session->updates.addressOf(versions), "");
    versions.erase(versions.begin());
    update();
    EXPECT_EQ(std::exchange(reports, {}), (std::vector{Ready, Installed}));
    EXPECT_EQ(engine::readContent("tables/test_update.tsv"), "ID\tName\n1\t更新\n");
    // An older version is refused. A missing one ends the update.
    session->updates.CheckUpdate(session->data.g_szFtpUrl + "/pub/9.1/ver.ini");
    download();
    session->updates.CheckUpdate(session->data.g_szFtpUrl + "/pub/9.3/ver.ini");
    download();
    EXPECT_EQ(reports, (std::vector{Refused, GaveUp}));
    restart(folder.path);
    EXPECT_EQ(engine::readContent("tables/test_update.tsv"), "ID\tName\n1\t更新\n");
    std::filesystem::remove_all(folder.path / "updates");
    restart(folder.path);
    EXPECT_EQ(session->updates.newer("9.1/300|9.2/850|").size(), 2u) << "deleted updates are offered again";
    restart({});
}

TEST_F(UpdatedSession, WithoutAFolderNoUpdateIsInstalled) {
    site.offer("9.1", {{"tables/test_update.tsv", "ID\tName\n1\t新\n"}});
    std::vector<Updates::Report> reports;
    session->updates.ShowDownLoadLayer = [&](Count, Count, Updates::Report report) {
        reports.push_back(report);
    };
    session->updates.CheckUpdate(session->updates.addressOf(readVersions("9.1/300|")));
    download();
    session->updates.StartUpdate();
    download();
    EXPECT_EQ(reports, (std::vector{Updates::Report::Ready, Updates::Report::GaveUp}));
    EXPECT_FALSE(std::filesystem::exists("updates"));
}

TEST_F(UpdatedSession, TheCommandsInTheReadmePublishAnUpdate) {
    if (std::system("{ openssl version && xxd -v; } >/dev/null 2>&1"))
        GTEST_SKIP() << "needs openssl and xxd";
    Folder folder, work;
    restart(folder.path);
    std::string readme = engine::bytesOf("README.md").value_or("");
    auto begin = readme.find("openssl genpkey");
    ASSERT_NE(begin, readme.npos);
    std::ofstream(work.path / "commands") << readme.substr(begin, readme.find("```", begin) - begin);
    std::filesystem::create_directories(work.path / "changed/tables");
    std::ofstream(work.path / "changed/tables/test_update.tsv") << "ID\tName\n1\t新\n";
    ASSERT_EQ(
        std::system(fmt::format("cd {} && HOME=$PWD sh -e commands >key", work.path.string()).c_str()), 0);

    std::string key = engine::bytesOf(work.path / "key").value_or("");
    session->data.updateKeys = {key.substr(0, key.find('\n'))};
    for (const char* file : {"/pub/9.1/ver.ini", "/pub/9.1/pack"})
        site.files[file] = engine::bytesOf(work.path.string() + file).value_or("");
    std::vector<Updates::Report> reports;
    session->updates.ShowDownLoadLayer = [&](Count, Count, Updates::Report report) {
        if (report != Updates::Report::Progress) reports.push_back(report);
    };
    session->updates.CheckUpdate(site.address() + "/pub/9.1/ver.ini");
    download();
    session->updates.StartUpdate();
    download();
    EXPECT_EQ(reports, (std::vector{Updates::Report::Ready, Updates::Report::Installed}));
    EXPECT_EQ(engine::readContent("tables/test_update.tsv"), "ID\tName\n1\t新\n");
    restart({});
}

TEST_F(UpdatedSession, UpdatesOlderThanTheBuildOrWithAnotherVersionAreRejected) {
    Folder folder;
    for (std::string version : {"8.5", "9.01"}) {
        std::filesystem::create_directories(folder.path / "updates" / version);
        std::ofstream(folder.path / "updates" / version / (version + ".txt")) << "installed earlier";
    }
    restart(folder.path);
    EXPECT_FALSE(engine::readContent("8.5.txt"));
    EXPECT_TRUE(engine::readContent("9.01.txt"));

    Updates& updates = session->updates;
    session->store.set(CommonData::g_MYKEY_OF_VERSION, "8.5");
    for (const char* version : {"8.9", "9.1", "9.2"}) site.offer(version, {{"empty", ""}});
    EXPECT_EQ(updates.addressOf(updates.newer("8.9/1|9.1/1|")), site.address() + "/pub/9.1/ver.ini");
    site.files["/pub/9.1/ver.ini"] = site.files["/pub/9.2/ver.ini"];
    std::vector<Updates::Report> reports;
    updates.ShowDownLoadLayer = [&](Count, Count, Updates::Report report) { reports.push_back(report); };
    for (std::string version : {"8.9", "9.1", "9.2"}) {
        updates.CheckUpdate(site.address() + "/pub/" + version + "/ver.ini");
        download();
    }
    using enum Updates::Report;
    EXPECT_EQ(reports, (std::vector{Refused, Refused, Ready}));
    restart({});
}

TEST_F(UpdatedSession, APowerCutNeverLeavesHalfAnUpdate) {
    Folder folder;
    restart(folder.path);
    std::vector<Updates::Report> reports;
    session->updates.ShowDownLoadLayer = [&](Count, Count, Updates::Report report) {
        if (report != Updates::Report::Progress) reports.push_back(report);
    };
    auto install = [&](const std::string& version, const char* file) {
        site.offer(version, {{file, "bytes"}});
        session->updates.CheckUpdate(site.address() + "/pub/" + version + "/ver.ini");
        download();
        disk.done.clear();
        session->updates.StartUpdate();
        download();
        return std::exchange(reports, {}).back();
    };
    std::filesystem::path updates = folder.path / "updates";
    disk.broken = "broken.txt";
    for (const char* file : {"tables/broken.txt", "../outside.txt"}) {
        EXPECT_EQ(install("9.1", file), Updates::Report::GaveUp);
        EXPECT_TRUE(std::filesystem::is_empty(updates)) << file;
        EXPECT_EQ(session->store.text("current-version-code"), "");
    }
    // Left over from an installation that a power cut ended before the client had saved the new version.
    std::filesystem::create_directories(updates / "9.2/tables");
    EXPECT_EQ(install("9.2", "tables/whole.txt"), Updates::Report::Installed);
    std::string at = updates, values = folder.path / "values.json";
    EXPECT_EQ(disk.done, (std::vector{at + "/new/tables", at + "/new/tables/whole.txt", at + "/new",
                                      at + "/new becomes " + at + "/9.2", at, values + ".new",
                                      values + ".new becomes " + values, folder.path.string()}));
    restart({});
}

TEST_F(Online, ADisconnectWhileLoggedOutHidesTheWaitingOverlay) {
    server->hold();
    Packet_ServerList.ask(life, {});
    settle();
    ASSERT_TRUE(screens.overlay);
    server->breakConnections();
    pass(.2);
    EXPECT_FALSE(screens.overlay);
}

TEST(Versions, AreComparedAsNumbersAndInvalidOnesAreSkipped) {
    auto versions = readVersions("\ufeff9.10 / 300 |\r\n\n\t9.9|../x/1|1e5/2|9.1.2/3|/7|9\n10|9.2/4");
    ASSERT_EQ(versions.size(), 2u);
    EXPECT_LT(versions[0].number, versions[1].number);
    EXPECT_EQ(versions[0].kilobytes, 300);
}
