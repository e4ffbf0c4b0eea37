// The messages of the chat. What other players write also arrives as replies to `Packet_GetChatInfo`.
#include "game/Network/packet/chat.h"

#include "game/Base/words.h"
#include "game/Network/request.h"

namespace {

constexpr std::size_t longestName = 20, longestLine = 200;

struct GetChatInfo : Request<Returns<>, E_CHAT_TYPE, std::string, std::string> {
    using Request::Request;
    E_CHAT_TYPE channel = E_CHAT_WORLD; ///< the channel of the last message that the player sent

    NetPacket packet(const ArgumentTuple& arguments) override {
        channel = std::get<0>(arguments);
        return Request::packet(arguments);
    }

    Then succeeded(Body& body) override {
        if (!body.more()) return give(); // an empty reply only confirms the player's own text
        auto line = body.rest<ChatRecord>();
        bool known = line.ChannelID >= E_CHAT_SYSTEM && line.ChannelID <= E_CHAT_PRIVATE;
        if (body.malformed || !known) return Then::Keep;
        line.SenderName = onOneLine(line.SenderName, longestName);
        line.ChatMsg = onOneLine(line.ChatMsg, longestLine);
        server_ChatDB.fill(std::move(line), {body.asked});
        chatLine.publish(*server_ChatDB);
        return server_ChatDB->SenderID == PacketManage::current().player ? give() : Then::Keep;
    }

    Then refused(Body& body, int code) override {
        if (code == WroteRecently) chatPause.publish(body.next<Count>());
        if (code == BadText && channel == E_CHAT_GUILD) return Then::Drop;
        return Request::refused(body, code);
    }
};

GetChatInfo getChatInfo{
    TYPE_C_MS,
    C_MS_CHAT,
    MS_C_CHAT,
    {{CannotSend, tip(1102)},
     {NoSuchLord, tip(1101)},
     {HasNoLegion, tip(1507)},
     {BadText, tip(1072)},
     {otherwise, noMessage}}};

} // namespace

Request<Returns<>, E_CHAT_TYPE, std::string, std::string>& Packet_GetChatInfo = getChatInfo;

Request<Returns<>, PlayerId> Packet_GetGamerInfo{
    TYPE_C_MS, C_MS_PLAYER_BRIEF, MS_C_PLAYER_BRIEF, {{otherwise, tip(1101)}}, fills(server_GamerInfoDB),
    reads};
