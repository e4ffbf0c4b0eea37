// What the servers announce to everybody. The `announcement` table says where an announcement is shown:
// scrolling through a banner, as a line of the chat, or in the middle of the screen.
#pragma once

#include <string>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

struct NoticeRecord {
    int id = 0;         ///< a row of `announcement`
    std::string name;   ///< who it is about; of a custom notice the whole text
    int is_item = 0;    ///< 1: about a campaign point, 2: about an item
    Count typeID = 0;   ///< which one
    bool nType = false; ///< a custom notice
};
template <>
inline constexpr auto wire<NoticeRecord> =
    std::tuple{&NoticeRecord::id, &NoticeRecord::name, &NoticeRecord::is_item, &NoticeRecord::typeID};

extern ServerCache<NoticeRecord> server_NoticeDB;
extern ServerCache<NoticeRecord> server_NoticeCustomDB;

/// Where a notice belongs.
enum class NoticeScene { Any = 0, CountryWar = 1, Corps = 2, Main = 3 };

/// A notice to be shown, in the order in which they come.
using NoticeSignal = engine::Signal<const std::string& /*text*/, NoticeScene>;
inline NoticeSignal scrollingNotice, centreNotice;

/// Sends a notice to where its row wants it; its line of the chat goes through `chatLine`.
void RefreshNotice(const NoticeRecord& notice);
