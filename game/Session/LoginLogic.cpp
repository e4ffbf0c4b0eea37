// A login takes three requests (gateway, permission to join, map server), then twelve more for the lord's
// data. Whether it succeeds or fails, the waiting overlay is removed and exactly one callback runs. After
// leave(), none runs.
#include "game/Session/LoginLogic.h"

#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/mail.h"
#include "game/Network/packet/matrix.h"
#include "game/Network/packet/signin.h"
#include "game/Network/packet/vip.h"
#include "game/Network/reasons.h"
#include "game/Session/session.h"
#include "game/serverDB/cache.h"

// --- servers

void LoginLogic::getServerList(Callback done, Callback failed) {
    session.data.g_ServerListTable.clear(); // stays empty if the request fails
    session.network.repeatAfterBreak([=, this] { getServerList(done, failed); });
    auto arrived = [=, this](std::vector<ServerRow> rows) {
        session.network.ResetNetWork();
        session.network.repeatAfterBreak({});
        hasFailed |= rows.empty();
        session.data.g_ServerListTable = std::move(rows);
        if (done) done();
    };
    Packet_ServerList.ask(chain, {}, arrived, [=, this](int code) {
        if (code == connectionLost) return;
        session.network.repeatAfterBreak({});
        hasFailed = true;
        if (failed) failed();
    });
}

std::string LoginLogic::getServerName() const {
    const auto& rows = session.data.g_ServerListTable;
    if (rows.empty()) return "";
    std::string stored = session.store.text("server_name");
    return stored.empty() ? rows[0].ServerName : stored;
}

int LoginLogic::getServerID(const std::string& name) const {
    const auto& rows = session.data.g_ServerListTable;
    for (std::size_t i = 0; i < rows.size(); ++i)
        if (rows[i].ServerName == name) return int(i) + 1;
    return 0;
}

void LoginLogic::chooseServer(const std::string& name) {
    // Falls back to the first server if the named one is gone.
    session.data.g_nCurServerIndex = std::max(1, getServerID(name));
    if (auto server = session.data.server()) session.data.g_nCurServerMapID = server->MapServerDynamicID;
}
void LoginLogic::saveServerName(const std::string& name) {
    chooseServer(name);
    session.store.set("server_name", name);
    session.store.save();
}

std::string LoginLogic::checkServer() const {
    if (session.data.g_ServerListTable.empty()) return "没有服务器列表";
    return getServerID(getServerName()) ? "" : "当前服务器不可用，请重新选择";
}

// --- the player

void LoginLogic::SaveUserInfo(const std::string& name, const std::string& password) {
    session.store.set("userName", name);
    session.store.save();
    session.password.set(password);
}
std::string LoginLogic::GetUserName() const { return session.store.text("userName"); }
std::string LoginLogic::GetPassWord() const { return session.password.get(); }

void LoginLogic::SaveFightSet(bool on) {
    session.store.set("FightSet", on);
    session.store.save();
}
bool LoginLogic::GetFightSet() const { return session.store.flag("FightSet"); }

bool LoginLogic::CheckRegisterLogin(const std::string& account, const std::string& password,
                                    const std::string* again) {
    auto refuse = [&](int tip) { return session.prompts.tip(TipId(tip)), false; };
    // Shows only the first tip, because a second one would replace it before the player has read it.
    auto wellFormed = [&](const std::string& text, int rule) {
        bool space = false, foreign = false;
        for (unsigned char byte : text) {
            if (byte == ' ')
                space = true;
            else if (byte >= 128)
                foreign = true;
            else if (!std::isalnum(byte))
                return refuse(rule);
        }
        if (space) return refuse(1623);
        if (foreign) return refuse(1624);
        return (text.size() >= 6 && text.size() <= 12) || refuse(rule);
    };
    if (account.empty()) session.prompts.toast("请输入账号");
    if (!wellFormed(account, 1625) || !wellFormed(password, 1627)) return false;
    if (again && *again != password) return refuse(1628);
    return true;
}

// --- the chain of login requests

void LoginLogic::dealLogin(Entered then, Failed otherwise) {
    chain.restart();
    entered = std::move(then);
    failed = std::move(otherwise);
    overlay = session.packets.overlay();
    session.network.repeatAfterBreak([this] { dealLogin(entered, failed); });

    auto& data = session.data;
    auto accepted = [this](PlayerId player, auto, auto, std::string token, DynamicId gateway) {
        // If the player has logged in as another lord or on another server, all cached data is wrong.
        auto& data = session.data;
        if (player != session.packets.player ||
            (data.g_nDynamicMSID && data.g_nDynamicMSID != data.g_nCurServerMapID)) {
            resetCaches();
            outdated = true;
        }
        session.packets.player = player;
        session.packets.token = std::move(token);
        data.g_nDynamicGSID = gateway;
        join();
    };
    auto refused = [this](int code) { fail(code); };
    // If the chosen server is gone, the gateway gets 0, although the client then uses the first server.
    DynamicId world = getServerID(getServerName()) ? data.server()->MapServerDynamicID : 0;
    if (data.g_SDK_Version == 0)
        return Packet_LoginGS.ask(chain, {GetUserName(), GetPassWord(), world}, accepted, refused);
    Packet_LoginGS.expect(chain, accepted, 0, refused);
    Packet_SDKLogin.send({data.g_SDK_UserID, data.g_SDK_ChannelId, world});
}

void LoginLogic::join() {
    const ServerRow* server = session.data.server();
    if (!server) {
        session.prompts.toast("没有服务器列表");
        return fail(0);
    }
    auto answered = [this] { session.network.ResetNetWork(); };
    auto joined = [=, this, id = server->MapServerDynamicID] {
        answered();
        session.data.g_nDynamicMSID = id;
        enterMap();
    };
    Packet_JoinMS.ask(chain, {session.data.g_nDynamicGSID, server->MapServerDynamicID, server->ServerIP},
                      joined, [=, this](int code) {
                          if (code != connectionLost) answered();
                          fail(code);
                      });
}

void LoginLogic::enterMap() {
    auto arrived = [this](int first) {
        stage = first == 1 ? Stage::Creating : Stage::Playing;
        session.network.repeatAfterBreak({});
        overlay.reset();
        failed = {};
        if (auto then = std::exchange(entered, {})) then(first != 1);
    };
    Packet_LoginMS.ask(chain, {session.data.g_nDynamicMSID}, arrived, [this](int code) { fail(code); });
}

void LoginLogic::fail(int code) {
    if (code == connectionLost) return; // the login is repeated after reconnecting
    if (code == usedElsewhere) {        // deferred, because a change of scenes may be in progress
        startingOver = session.scheduler.after(0, [this] {
            giveUp(usedElsewhere);
            session.network.OnNetConnect(false);
        });
    } else {
        giveUp(code);
    }
}

void LoginLogic::giveUp(int code) {
    overlay.reset();
    session.network.repeatAfterBreak({});
    entered = {};
    if (auto then = std::exchange(failed, {})) then(code);
}

void LoginLogic::reconnect(std::function<void(ReconnectResult)> done) {
    Stage before = stage;
    auto failed = [=](int code = 0) {
        if (code != usedElsewhere) done(ReconnectResult::Failed); // fail() itself handles usedElsewhere
    };
    auto back = [=, this](bool hasLord) {
        bool sameServer = !outdated;
        if (sameServer && before == Stage::Playing && !hasLord) return failed();
        done(sameServer ? ReconnectResult::SameServer : ReconnectResult::OtherServer);
        // The server may have created the lord although its reply was lost.
        if (!sameServer || (before == Stage::Creating && hasLord)) return proceed(hasLord);
        if (hasLord && !complete) session.time.LoginMSOver();
    };
    getServerList(
        [=, this] {
            if (session.data.g_ServerListTable.empty()) {
                session.prompts.toast("没有服务器列表");
                return failed();
            }
            chooseServer(getServerName());
            dealLogin(back, failed);
        },
        failed);
}

void LoginLogic::leave() {
    stage = Stage::Outside;
    hasFailed = false;
    startingOver.cancel();
    chain.restart();
    data.restart();
    overlay.reset();
    entered = {};
    failed = {};
    complete = {};
}

// --- into the game

void LoginLogic::whenUpToDate(Callback login) {
    if (!hasFailed && !session.network.returnedToLogin()) return login();
    session.network.leave();
    session.updates.CheckBNeedUpdate(std::move(login));
}

void LoginLogic::handleToMainLayer(Callback entering, Callback refused) {
    auto tell = [=, this](int code = 0) {
        if (refused) refused();
        if (code == WrongPassword || code == BadAccountName) return; // the servers are available
        // The servers may have changed since the list arrived. The next attempt requests it again.
        session.data.g_ServerListTable.clear();
        hasFailed = true;
    };
    auto enter = [=, this] {
        if (auto trouble = checkServer(); !trouble.empty()) {
            session.prompts.toast(trouble);
            return tell();
        }
        chooseServer(getServerName());
        dealLogin([=, this](bool hasLord) { proceed(hasLord, entering); }, tell);
    };
    whenUpToDate([=, this] {
        session.data.g_ServerListTable.empty() ? getServerList(enter, enter) : enter();
    });
}

void LoginLogic::SdkLogin() {
    whenUpToDate([this] {
        chain.restart();
        session.sdk.SdkLogin(chain.guard([this](std::string user, std::string channel) {
            session.data.g_SDK_UserID = user;
            session.data.g_SDK_ChannelId = channel;
            DealSDKLogin();
        }));
    });
}

void LoginLogic::DealSDKLogin() {
    auto enter = [this] {
        if (session.data.g_ServerListTable.empty()) return session.prompts.toast("没有服务器列表");
        saveServerName(getServerName());
        dealLogin([this](bool hasLord) { proceed(hasLord); }, [this](int) { hasFailed = true; });
    };
    getServerList(enter, enter);
}

void LoginLogic::proceed(bool hasLord, Callback entering) {
    outdated = false;
    if (!hasLord) return session.scenes.showLordCreation();
    GetLoginData([=, this] {
        if (entering) entering();
        ShowLoading();
    });
}

void LoginLogic::HandelRoleLogin() {
    stage = Stage::Playing;
    GetLoginData([this] { ShowLoading(); });
}

void LoginLogic::ShowLoading() {
    session.scenes.showCity();
    session.time.LoginMSOver();
}

template <class Message, class ArgumentTuple>
void LoginLogic::fetch(Message& message, ArgumentTuple arguments, int attempt) {
    auto arrived = [this](auto...) {
        // Renewing the overlay counts as progress. After 30 s without progress, the connection is given up.
        overlay = session.packets.overlay();
        if (--missing > 0) return;
        overlay.reset();
        if (auto then = std::exchange(complete, {})) then();
    };
    message.askQuietly(data, arguments, arrived, [=, this, &message](int code) {
        // The connection broke. This new request is sent after the reconnect.
        if (code == connectionLost) return fetch(message, arguments, attempt);
        if (attempt == 1) {
            session.prompts.toast("获取数据失败，正在重试");
            return fetch(message, arguments, 2);
        }
        session.prompts.toast("登陆失败，请重新登陆");
        session.network.returnToLogin();
    });
}

void LoginLogic::GetLoginData(Callback done) {
    data.restart();
    missing = 12;
    complete = std::move(done);
    overlay = session.packets.overlay();
    fetch(Packet_GetBaseData, std::tuple());
    fetch(Packet_GetMailList, std::tuple());
    fetch(Packet_GetItemList, std::tuple());
    fetch(Packet_GetEquipList, std::tuple());
    fetch(Packet_GetGeneralList, std::tuple());
    fetch(Packet_GetMatrix, std::tuple());
    fetch(Packet_GetZhuanJing, std::tuple());
    for (auto type : {DungeonsType::Normal, DungeonsType::Elite, DungeonsType::Activity})
        fetch(Packet_GetFuBenInfo, std::tuple(type));
    fetch(Packet_SignInReward, std::tuple());
    fetch(Packet_VIPRewardStatus, std::tuple());
}
