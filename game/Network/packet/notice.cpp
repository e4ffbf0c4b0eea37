// Announcements, which the servers make unasked.
#include "game/serverDB/notice.h"
#include "game/Network/request.h"

/// Keeps a notice and shows it.
static Push::Handler announces(ServerCache<NoticeRecord>& cache, bool custom) {
    return [&cache, custom](Body& body) {
        if (custom) body.endAfter(2); // its id and its text
        auto notice = body.rest<NoticeRecord>();
        if (body.spoiled) return;
        notice.nType = custom;
        cache.fill(std::move(notice));
        RefreshNotice(*cache);
    };
}

static Push Packet_Notice(MS_C_SYSTEM_NOTICE, announces(server_NoticeDB, false));
static Push Packet_CustomNotice(MS_C_CUSTOM_NOTICE, announces(server_NoticeCustomDB, true));
