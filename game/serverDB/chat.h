// What was said last, and the card of the player who was looked up last.
#pragma once

#include <string>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

enum E_CHAT_TYPE : int {
    E_CHAT_SYSTEM, ///< what the game itself says; nobody can write there
    E_CHAT_WORLD,
    E_CHAT_GUILD, ///< the legion
    E_CHAT_TEAM,  ///< the kingdom
    E_CHAT_PRIVATE,
};

struct ChatRecord {
    E_CHAT_TYPE ChannelID = E_CHAT_SYSTEM;
    PlayerId SenderID;
    std::string SenderName; ///< none for notices
    int VIPLevel = 0, Level = 0;
    Count Time = 0; ///< in seconds; 0: now
    ImageId ResIMGID;
    std::string Color;
    std::string ChatMsg;    ///< plain text, in which *05 stands for a face
    bool ChatType = false;  ///< highlighted
    bool ColorType = false; ///< a notice, which nobody has sent
};
template <>
inline constexpr auto wire<ChatRecord> =
    std::tuple{&ChatRecord::ChannelID, &ChatRecord::SenderID, &ChatRecord::SenderName,
               &ChatRecord::VIPLevel,  &ChatRecord::Level,    &ChatRecord::Time,
               &ChatRecord::ResIMGID,  &ChatRecord::Color,    &ChatRecord::ChatMsg};

struct GamerInfo {
    PlayerId GlobalID;
    int level = 0, vipLevel = 0;
    ImageId face;
    Count power = 0;
    std::string name;
    std::string bang_pai; ///< his legion; "" for none
    std::string color;
};
template <>
inline constexpr auto wire<GamerInfo> =
    std::tuple{&GamerInfo::GlobalID, &GamerInfo::level, &GamerInfo::vipLevel, &GamerInfo::face,
               &GamerInfo::power,    &GamerInfo::name,  &GamerInfo::bang_pai, &GamerInfo::color};

extern ServerCache<ChatRecord> server_ChatDB;
extern ServerCache<GamerInfo> server_GamerInfoDB;

/// Every line that belongs into the chat: of players, and of the game.
inline engine::Signal<const ChatRecord&> chatLine;
