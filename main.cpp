// Runs the game. If the settings name no gateway, the game connects to the built-in server, which runs in
// this process and saves its lords.
#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <string>
#include <vector>

#include "engine/lock.h"
#include "engine/log.h"
#include "game/Base/errors.h"
#include "game/Rules/say.h"
#include "game/client.h"
#include "server/channel.h"

/// The folder for this player's saves, settings and log.
static std::filesystem::path playersFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/')
        return std::filesystem::path(data) / "sanguo";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/sanguo";
}

/// While this object exists, exit() saves the lords of the built-in server. Xlib calls exit() when the
/// desktop session ends, and what main() has created is not destroyed then.
struct SaveAtExit {
    SaveAtExit(Server& saved, engine::FolderLock& folder) {
        server = &saved;
        lock = &folder;
        std::atexit([] {
            if (!server) return;
            lock->onlySaving();
            server->save();
        });
    }
    ~SaveAtExit() { server = nullptr; }
    static inline Server* server = nullptr;
    static inline engine::FolderLock* lock = nullptr;
};

constexpr const char* usage = R"(sanguo            play on this machine
sanguo veteran    the same with a lord of level 60, for whom every feature is open
sanguo g_GSIP=gateway.example g_GSPort=12175
                  play on a server; game/Session/CommonData.h lists all settings
)";

int main(int count, char** words) {
    std::vector<std::string> asked(words + 1, words + count);
    if (std::ranges::any_of(asked, [](auto& word) { return word == "--help" || word == "-h"; })) {
        std::fputs(usage, stdout);
        return 0;
    }
    bool veteran = std::erase(asked, "veteran") > 0;
    Settings settings;
    for (const std::string& word : settings.read(asked)) engine::log("unknown setting {}", word);

    // Created before the folder is locked, and destroyed after the lock: the destructor waits for a running
    // name lookup, which can take long without a network. The game can be started again meanwhile.
    auto sockets = openSockets({settings.authorities});
    // The level 60 lord of `sanguo veteran` is saved in a folder of his own.
    std::filesystem::path folder = veteran ? playersFolder() / "veteran" : playersFolder();
    engine::FolderLock lock(folder);
    if (lock.isLockedElsewhere()) {
        engine::log(
            "The game is already running. A second copy would overwrite its saves in {}.", folder.string());
        return 1;
    }
    watchForErrors(folder);

    std::optional<engine::Stage> window;
    try {
        window.emplace(engine::Stage::Options{.title = "三国", .clock = {}});
    } catch (const std::exception& error) { // no display or no renderer
        engine::log("{}", error.what());
        return 1;
    }
    engine::Stage& stage = *window;
    stage.setIcon("head/guanyu.qoi");
    // Closing the terminal ends the game in the same way as closing its window, so that the game saves first.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);

    engine::Dice dice;
    std::optional<Server> server;
    std::optional<SaveAtExit> saveAtExit;
    engine::Timer pump;
    if (settings.g_GSIP.empty()) {
        server.emplace(stage.clock, dice, folder / "server.json");
        saveAtExit.emplace(*server, lock);
        if (veteran) server->veteran = "刘玄德";
        server->cannotSave = [] { createTimeLayer("存档写入失败，请检查存储空间，否则进度将会丢失"); };
        pump = stage.scheduler.every(0, [&] { server->pump(); });
        settings.g_GSIP = "127.0.0.1";
        settings.g_GSPort = server->port();
    }
    // If the settings do not say how to log in, real servers need an account. The built-in server needs one
    // only if its first lord was created with an account.
    if (!settings.g_SDK_Version) settings.g_SDK_Version = server && !server->firstLordHasAccount();
    LocalChannel channel(stage.scheduler, server ? &*server : nullptr);
    // The keyring is used only for account logins, because it may ask for a password of its own.
    std::string keyring = *settings.g_SDK_Version ? "" : "account";
    Client client(stage, {*sockets, channel, dice, folder, keyring}, settings);
    client.start();
    int result = stage.play();
    lock.onlySaving();
    return result;
}
