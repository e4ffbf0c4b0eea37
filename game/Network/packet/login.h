// Logging in, creating a lord, staying connected, and the lord's own record.
#pragma once

#include "engine/json.h"
#include "engine/signal.h"
#include "game/Base/wire.h"
#include "game/Network/message.h"

/// Identifies a gateway or map server while it runs.
using DynamicId = std::int64_t;

/// A map server that the player can choose.
struct ServerRow {
    std::string ServerIP;
    int ServerPort = 0;
    std::string ServerName;
    DynamicId MapServerDynamicID = 0;
};
template <>
inline constexpr auto wire<ServerRow> =
    fields<&ServerRow::ServerIP, &ServerRow::ServerPort, &ServerRow::ServerName,
           &ServerRow::MapServerDynamicID>;

/// The refusal code if the account is in use on another device.
inline constexpr int usedElsewhere = 45;

/// A login request that may be refused with the code `usedElsewhere`. In that case it shows tip 1484, and
/// calls `refused` only when the tip closes.
template <class Given, class... Arguments>
class LoginRequest : public Request<Given, Arguments...> {
public:
    using Request<Given, Arguments...>::Request;

protected:
    Then refused(Body& body, int code) override;
};

// Requests to the gateway.
/// Returns a list that begins with the address of the update server, or with "" if there is none.
extern Request<Returns<std::vector<std::string>>> Packet_GetFtpUrl;
extern Request<Returns<std::vector<ServerRow>>> Packet_ServerList;
/// Arguments: account, password, dynamic id of the chosen server (0 if it is gone). Returns the player id,
/// two unused values, the token and the gateway's dynamic id.
extern LoginRequest<Returns<PlayerId, engine::Json, engine::Json, std::string, DynamicId>, std::string,
                    std::string, DynamicId>
    Packet_LoginGS;
/// Arguments: the user's and the store's id from the app store's SDK, dynamic id of the chosen server (0 if
/// it is gone). `Packet_LoginGS` handles the reply.
extern Request<Returns<>, std::string, std::string, DynamicId> Packet_SDKLogin;
/// Arguments: dynamic id of the gateway, dynamic id and address of the chosen server.
extern Request<Returns<>, DynamicId, DynamicId, std::string> Packet_JoinMS;

// Requests to the map server.
/// Logs in on the map server. Returns 1 if the account has no lord yet.
extern LoginRequest<Returns<int>, DynamicId> Packet_LoginMS;
/// Returns the server's time in seconds.
extern Request<Returns<Count>> Packet_Heart;
/// Returns a random name, the server's code for this name, and the kingdom that the server recommends.
extern Request<Returns<std::string, int, int>, int /*sex*/> Packet_RandName;
/// Arguments: sex, portrait, name, the server's code for the name (0 if the player typed it), kingdom.
extern Request<Returns<>, int, ImageId, std::string, int, int> Packet_CreateCharacter;
extern Request<Returns<ReplyId>> Packet_GetBaseData;
extern Request<Returns<ReplyId>> Packet_GetZhuanJing;
/// Reports a stage of the tutorial, 0 to 14. From stage 1 on, this report replaces the request that the
/// player's action would normally send, and carries the same arguments, with two exceptions in
/// game/Common/tutorial.cpp.
class SetNewGuide : public Request<Returns<>, int, engine::Json::List> {
public:
    using Request::Request;

    static constexpr std::size_t stages = 15;
    /// The request that the report of a stage replaces; nullptr for the first stage and for invalid ones.
    static AnyRequest* actionOf(std::size_t stage);

protected:
    NetPacket packet(const ArgumentTuple& arguments) override;
};
extern SetNewGuide Packet_SetNewGuide;

// These signals are published when the map server pushes a message.
/// The account has logged in elsewhere.
extern engine::Signal<> forcedOffline;
/// The lord has reached a new level, which is the argument. Not published for levels 1 and 2.
extern engine::Signal<int> lordLevelUp;
