// What the servers announce to everybody. The `announcement` table says where an announcement is shown:
// scrolling through a banner, as a line of the chat, or in the middle of the screen.
#pragma once

#include <string>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

struct NoticeRecord {
    int id = 0;         ///< a row of `announcement`
    std::string name;   ///< the player whom the notice is about; in a custom notice: the whole text
    int is_item = 0;    ///< 1: about a campaign point, 2: about an item
    Count typeID = 0;   ///< the id of that point or item
    bool nType = false; ///< whether it is a custom notice
};
template <>
inline constexpr auto wire<NoticeRecord> =
    fields<&NoticeRecord::id, &NoticeRecord::name, &NoticeRecord::is_item, &NoticeRecord::typeID>;

extern ServerCache<NoticeRecord> server_NoticeDB;
extern ServerCache<NoticeRecord> server_NoticeCustomDB;

/// The scene in which a notice is shown.
enum class NoticeScene { Any = 0, CountryWar = 1, Corps = 2, Main = 3 };

using NoticeSignal = engine::Signal<const std::string& /*text*/, NoticeScene>;
/// Published for each notice that is to be shown in the banner or in the middle of the screen.
inline NoticeSignal scrollingNotice, centreNotice;

/// Publishes a notice through the one or two signals that its row of `announcement` selects:
/// `scrollingNotice`, `centreNotice` or, for the chat, `chatLine`.
void RefreshNotice(const NoticeRecord& notice);
