// The last chat message, and the profile of the player who was looked up last.
#pragma once

#include <string>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

enum E_CHAT_TYPE : int {
    E_CHAT_SYSTEM, ///< messages from the game itself; players cannot write here
    E_CHAT_WORLD,
    E_CHAT_GUILD, ///< the legion's channel
    E_CHAT_TEAM,  ///< the kingdom's channel
    E_CHAT_PRIVATE,
};

struct ChatRecord {
    E_CHAT_TYPE ChannelID = E_CHAT_SYSTEM;
    PlayerId SenderID;
    std::string SenderName; ///< empty for notices
    int VIPLevel = 0, Level = 0;
    Count Time = 0; ///< in seconds since 1970; 0: now
    ImageId ResIMGID;
    std::string Color;
    std::string ChatMsg;    ///< plain text; *05 stands for a smiley
    bool ChatType = false;  ///< whether the message is highlighted
    bool ColorType = false; ///< whether the message is a notice, which has no sender
};
template <>
inline constexpr auto wire<ChatRecord> =
    fields<&ChatRecord::ChannelID, &ChatRecord::SenderID, &ChatRecord::SenderName, &ChatRecord::VIPLevel,
           &ChatRecord::Level, &ChatRecord::Time, &ChatRecord::ResIMGID, &ChatRecord::Color,
           &ChatRecord::ChatMsg>;

struct GamerInfo {
    PlayerId GlobalID;
    int level = 0, vipLevel = 0;
    ImageId face;
    Count power = 0;
    std::string name;
    std::string bang_pai; ///< the name of his legion; "" if he has none
    std::string color;
};
template <>
inline constexpr auto wire<GamerInfo> =
    fields<&GamerInfo::GlobalID, &GamerInfo::level, &GamerInfo::vipLevel, &GamerInfo::face, &GamerInfo::power,
           &GamerInfo::name, &GamerInfo::bang_pai, &GamerInfo::color>;

extern ServerCache<ChatRecord> server_ChatDB;
extern ServerCache<GamerInfo> server_GamerInfoDB;

/// Published for each new message in the chat, from players or from the game.
inline engine::Signal<const ChatRecord&> chatLine;
