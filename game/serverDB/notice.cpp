// Publishes notices for the banner, the middle of the screen or the chat.
#include "game/serverDB/notice.h"

#include "game/Base/templates.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/chat.h"

ServerCache<NoticeRecord> server_NoticeDB;
ServerCache<NoticeRecord> server_NoticeCustomDB;

static std::string_view GetPointItemName(const NoticeRecord& notice) {
    enum { Point = 1, Item = 2 };
    if (notice.is_item == Point) return table("point").getDataById(notice.typeID).text("Name");
    return notice.is_item == Item ? table("item").getDataById(notice.typeID).text("name") : "";
}

static std::string textOf(const NoticeRecord& notice) {
    if (notice.nType) return notice.name;
    return fillTemplate(table("announcement").getDataById(notice.id).text("text"),
                        {notice.name, std::string(GetPointItemName(notice))});
}

static ChatRecord ChatSystemNotice(std::int64_t channel, std::string_view text) {
    constexpr ImageId herald{141};
    ChatRecord line;
    line.ChannelID = E_CHAT_TYPE(channel);
    line.ResIMGID = herald;
    line.ChatMsg = text;
    line.ColorType = true;
    return line;
}

void RefreshNotice(const NoticeRecord& notice) {
    enum { Scrolling = 1, Chat = 2, Centre = 3 };
    TableRow row = table("announcement").getDataById(notice.id);
    std::string text = textOf(notice);
    auto show = [&](std::int64_t mode, std::int64_t where) {
        if (mode == Scrolling) scrollingNotice.publish(text, NoticeScene(where));
        if (mode == Centre) centreNotice.publish(text, NoticeScene(where));
        if (mode == Chat) chatLine.publish(ChatSystemNotice(where, text));
    };
    std::int64_t first = row.number("mode1"), second = row.number("mode2");
    show(first, row.number("para1"));
    if (second != first && (first == Scrolling || first == Chat)) show(second, row.number("para2"));
}
