// libcurl transfers the files, a little in every frame. Only web and FTP addresses are allowed, with at most
// three redirections. A transfer that stalls for 30 seconds fails.
#include "game/Session/downloads.h"

#include <curl/curl.h>

#include "engine/log.h"

struct Downloads::Transfer {
    CURL* handle = curl_easy_init();
    Sink sink;
    std::function<void(bool)> done;
    ~Transfer() { curl_easy_cleanup(handle); }
};

static std::size_t take(char* bytes, std::size_t, std::size_t size, void* sink) {
    return (*static_cast<Downloads::Sink*>(sink))({bytes, size}) ? size : 0;
}

Downloads::Downloads(engine::Scheduler& scheduler) : scheduler(scheduler), multi(curl_multi_init()) {}

Downloads::~Downloads() {
    stop();
    curl_multi_cleanup(multi);
}

void Downloads::fetch(const std::string& url, Sink sink, std::function<void(bool)> done, double seconds) {
    auto transfer = std::make_unique<Transfer>();
    transfer->sink = std::move(sink);
    transfer->done = std::move(done);
    CURL* handle = transfer->handle;
    curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "https,http,ftps,ftp");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "https,http");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 3L);
    curl_easy_setopt(handle, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, 10L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, 30L);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(seconds * 1000));
    // Without this option, the game freezes when a transfer is given up before its name lookup ends.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, take);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer->sink);
    curl_multi_add_handle(multi, handle);
    transfers[handle] = std::move(transfer);
    if (!timer.running()) timer = scheduler.every(0, [this] { work(); });
}

void Downloads::fetchText(const std::string& url, std::function<void(std::string)> done) {
    auto text = std::make_shared<std::string>();
    fetch(
        url, [text](std::string_view piece) { return text->append(piece).size() < 65536; },
        [text, done](bool whole) { done(whole ? *text : ""); }, 10);
}

void Downloads::work() {
    int running = 0, left = 0;
    curl_multi_perform(multi, &running);
    while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        CURLcode result = message->data.result;
        auto transfer = std::move(transfers[message->easy_handle]);
        transfers.erase(message->easy_handle);
        curl_multi_remove_handle(multi, transfer->handle);
        const char* url = "";
        curl_easy_getinfo(transfer->handle, CURLINFO_EFFECTIVE_URL, &url);
        if (result != CURLE_OK) engine::log("cannot download {}: {}", url, curl_easy_strerror(result));
        transfer->done(result == CURLE_OK);
    }
    if (transfers.empty()) timer.cancel();
}

void Downloads::stop() {
    for (auto& [handle, transfer] : transfers) curl_multi_remove_handle(multi, transfer->handle);
    transfers.clear();
    timer.cancel();
}
