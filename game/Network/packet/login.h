// Logging in, creating a lord, staying connected, and the lord's own record.
#pragma once

#include "engine/json.h"
#include "engine/signal.h"
#include "game/Base/wire.h"
#include "game/Network/message.h"

/// What gateways and map servers are known by while they run.
using DynamicId = std::int64_t;

/// A map server that the player may choose.
struct ServerRow {
    std::string ServerIP;
    int ServerPort = 0;
    std::string ServerName;
    DynamicId MapServerDynamicID = 0;
};
template <>
inline constexpr auto wire<ServerRow> = std::tuple{
    &ServerRow::ServerIP, &ServerRow::ServerPort, &ServerRow::ServerName, &ServerRow::MapServerDynamicID};

/// The code by which servers say that the account is in use on another device.
inline constexpr int usedElsewhere = 45;

/// A login that may be refused with that code. Then tip 1484 says so, and who asked learns of it when the
/// player has confirmed it.
template <class Given, class... Arguments>
class LoginRequest : public Request<Given, Arguments...> {
public:
    using Request<Given, Arguments...>::Request;

protected:
    Then refused(Body& body, int code) override;
};

// To the gateway.
/// Gives the address of the update server, "" when there is none.
extern Request<Gives<std::vector<std::string>>> Packet_GetFtpUrl;
extern Request<Gives<std::vector<ServerRow>>> Packet_ServerList;
/// Account, password, dynamic id of the chosen server. Gives the player's id, two values without use, the
/// token and the gateway's dynamic id.
extern LoginRequest<Gives<PlayerId, engine::Json, engine::Json, std::string, DynamicId>, std::string,
                    std::string, DynamicId>
    Packet_LoginGS;
/// User and channel of the channel SDK, dynamic id of the chosen server. `Packet_LoginGS` hears the answer.
extern Request<Gives<>, std::string, std::string, DynamicId> Packet_SDKLogin;
/// Dynamic id of the gateway, then dynamic id and address of the chosen server.
extern Request<Gives<>, DynamicId, DynamicId, std::string> Packet_JoinMS;

// To the map server.
/// Gives 1 when the account has no lord yet.
extern LoginRequest<Gives<int>, DynamicId> Packet_LoginMS;
/// Gives the server's time in seconds.
extern Request<Gives<Count>> Packet_Heart;
/// Gives a name, its code, and the kingdom that the server recommends.
extern Request<Gives<std::string, int, int>, int /*sex*/> Packet_RandName;
/// Sex, head image, name, code of the name (0 for one's own), kingdom.
extern Request<Gives<>, int, ImageId, std::string, int, int> Packet_CreateCharacter;
extern Request<Gives<ReplyId>> Packet_GetBaseData;
extern Request<Gives<ReplyId>> Packet_GetZhuanJing;
/// Reports a stage of the tutorial, 0 to 14, with the values that belong to it.
class SetNewGuide : public Request<Gives<>, int, engine::Json::List> {
public:
    using Request::Request;

    static constexpr std::size_t stages = 15;
    /// The request in whose place a stage is reported; nullptr for the first, and for what is no stage.
    static AnyRequest* actionOf(std::size_t stage);

protected:
    NetPacket packet(const Asked& asked) override;
};
extern SetNewGuide Packet_SetNewGuide;

// What the map server says unasked.
/// The account has logged in elsewhere.
extern engine::Signal<> forcedOffline;
/// The lord has reached this level: another than he had, and above the second.
extern engine::Signal<int> lordLevelUp;
