// During a reconnect only the login's messages are sent; all others wait in `queue`.
#include "game/Session/network.h"

#include "engine/log.h"
#include "game/Network/PacketCmd.h"
#include "game/Session/session.h"

static constexpr int attemptsInARow = 5, answerTimeout = 30, longestPause = 30; ///< the last two in seconds
static constexpr TipId keepWaitingQuestion{1701};

static bool belongsToLogin(const NetPacket& packet) {
    return packet.type == TYPE_C_GS || packet.id == C_MS_LOGIN;
}

Network::Network(Session& session) : session(session) {
    session.transport.OnNetRecv = [&packets = session.packets](const Frame& frame) {
        packets.OnNetRecvOrg(frame.type, frame.id, frame.more, frame.data);
    };
    session.transport.OnNetError = [this] { OnNetError(); };
    watching = session.scheduler.every(1, [this] { watch(); });
}

void Network::watch() {
    if (pause.running()) return;
    if (!session.packets.waiting() && std::exchange(breaks, 0)) question.restart();
    // During a reconnect, requests without the overlay are still in `queue`, so they cannot be answered yet.
    secondsUnanswered = session.packets.stuckSinceLastCall(isReconnecting) ? secondsUnanswered + 1 : 0;
    if (secondsUnanswered >= answerTimeout) OnNetError();
}

void Network::NetWorkEvent(NetPacket packet) {
    if (isReconnecting && !belongsToLogin(packet)) return queue.push_back(std::move(packet));
    NetWorkEvent_Opt(packet);
}

void Network::NetWorkEvent_Opt(const NetPacket& packet) {
    int* socket = nullptr;
    if (packet.type == TYPE_C_GS) {
        socket = &gateway;
        if (!gateway) gateway = session.transport.CnnGS(session.data.g_GSIP, session.data.g_GSPort);
    } else if (packet.type == TYPE_C_MS || packet.type == TYPE_C_BS) {
        socket = &mapServer;
        const ServerRow* server = session.data.server();
        if (!mapServer && server) mapServer = session.transport.CnnMS(server->ServerIP, server->ServerPort);
    }
    if (!socket || !*socket)
        return engine::log("no server to send packet ({}, {}) to", packet.type, packet.id);
    session.transport.SendPack(
        *socket, {packet.type, packet.id, 0, 0, engine::Json(packet.body).serialized()});
}

void Network::ResetNetWork() {
    gateway = mapServer = 0;
    session.transport.DestroyNetWork();
    session.packets.dropFragments(); // the rest of a message never arrives on a new connection
}

void Network::OnNetError() {
    ResetNetWork();
    session.time.StopHeart();
    // Nothing to do while the login waits for the player to answer a question: his answer restarts the login.
    if (!session.packets.question.expired()) return;
    bool unanswered = std::exchange(secondsUnanswered, 0) >= answerTimeout;
    // If there is neither a login to restore nor a step to repeat, such as the check for updates, the client
    // does not reconnect, and the pending requests will never be answered.
    if (!session.login.loggedIn() && !stepToRepeat) return session.packets.dropRequests(true);
    if (!session.login.inCity() && breaks + 1 >= attemptsInARow) {
        session.prompts.toast("连接不上服务器，请稍后再试");
        return returnToLogin();
    }
    if (!overlay) overlay = session.packets.overlay();
    // Requests that were sent are lost, those in the queue are not. If this connection broke during a
    // reconnect, only the login's requests had been sent.
    if (isReconnecting) {
        for (AnyRequest* message : std::initializer_list<AnyRequest*>{
                 &Packet_ServerList, &Packet_LoginGS, &Packet_JoinMS, &Packet_LoginMS})
            message->dropPending();
    } else if (session.login.loggedIn()) {
        isReconnecting = true;
        session.packets.interrupt(unanswered);
    } else {
        session.packets.dropRequests(true);
    }
    pause =
        session.scheduler.after(std::min(1 << std::min(breaks, 5), longestPause), [this] { reconnect(); });
    if (++breaks % attemptsInARow) return;
    question.restart();
    session.prompts.question(question, keepWaitingQuestion, {}, [this](bool wait) {
        if (!wait) returnToLogin();
    });
}

void Network::reconnect() {
    if (!session.login.loggedIn()) {
        overlay.reset();
        if (auto again = stepToRepeat) again();
        return;
    }
    session.login.reconnect([this](LoginLogic::ReconnectResult result) {
        if (result == LoginLogic::ReconnectResult::Failed) return returnToLogin();
        isReconnecting = false;
        secondsUnanswered = 0; // the requests in `queue` are only now sent
        if (result == LoginLogic::ReconnectResult::OtherServer) {
            queue.clear();
            session.packets.dropRequests();
        }
        NetWorkReLink_Packet();
        overlay.reset();
        if (result == LoginLogic::ReconnectResult::SameServer) reconnected.publish();
    });
}

void Network::NetWorkReLink_Packet() {
    for (NetPacket& packet : std::exchange(queue, {})) {
        packet.body[0] = session.packets.token;
        NetWorkEvent(std::move(packet));
    }
}

void Network::leave() {
    ResetNetWork();
    session.time.leave();
    isReconnecting = hasReturnedToLogin = false;
    breaks = secondsUnanswered = 0;
    question.restart();
    queue.clear();
    pause.cancel();
    stepToRepeat = {};
    session.login.leave();
    session.packets.dropRequests();
    session.packets.token.clear();
    overlay.reset();
}

void Network::returnToLogin() {
    leave();
    hasReturnedToLogin = true;
    session.scenes.showLogin(false);
}

void Network::OnNetConnect(bool forcedOut) {
    leave();
    forcedOut ? session.scenes.showLogin(true) : session.updates.CheckBNeedUpdate();
}
