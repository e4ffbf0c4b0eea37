// Announcements, which the servers push.
#include "game/serverDB/notice.h"
#include "game/Network/request.h"

/// Stores a notice in its cache and shows it.
static Push::Handler announces(ServerCache<NoticeRecord>& cache, bool custom) {
    return [&cache, custom](Body& body) {
        if (custom) body.endAfter(2); // only the id and the text are used
        auto notice = body.rest<NoticeRecord>();
        if (body.malformed) return;
        notice.nType = custom;
        cache.fill(std::move(notice));
        RefreshNotice(*cache);
    };
}

static Push Packet_Notice(MS_C_SYSTEM_NOTICE, announces(server_NoticeDB, false));
static Push Packet_CustomNotice(MS_C_CUSTOM_NOTICE, announces(server_NoticeCustomDB, true));
