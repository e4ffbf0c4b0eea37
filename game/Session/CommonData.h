// The client's settings, and the data from the replies to its login requests. The token and the player's id
// are in PacketManage.h.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/Base/ids.h"
#include "game/Network/packet/login.h"
#include "game/serverDB/lord.h"

/// Read from content/settings.json, then from the command line: `g_GSIP=gateway.example`.
struct Settings {
    std::string g_GSIP; ///< host of the gateway; empty: the built-in server is used
    int g_GSPort = 12175;
    std::string g_szFtpUrl;              ///< URL of the folder that holds `pub`, without a trailing slash
    std::string authorities;             ///< file of certificates to trust besides the system's
    std::vector<std::string> updateKeys; ///< public keys for checking updates, in hexadecimal
    std::string g_CUR_VERSION = "9.0";   ///< version of the content in this build; not a setting
    /// 1: log in through the app store's SDK; 0: log in with account and password. The default is 0 for a
    /// real server and 1 for the built-in server, but 0 if the built-in server's first lord was created with
    /// an account.
    std::optional<int> g_SDK_Version;
    int TestEngine = 0; ///< 1: show a menu of test scenes instead of the game

    /// Reads the settings file, then each "name=value" in `words`. Returns the settings that are unknown or
    /// have an invalid value: the name if the setting is in the file, otherwise the whole word.
    std::vector<std::string> read(const std::vector<std::string>& words);
};

struct CommonData : Settings {
    std::string g_SDK_UserID, g_SDK_ChannelId; ///< from the last SDK login
    DynamicId g_nDynamicGSID = 0;              ///< the gateway that accepted the login
    DynamicId g_nDynamicMSID = 0;              ///< the map server that the player joined
    std::vector<ServerRow> g_ServerListTable;
    int g_nCurServerIndex = 1; ///< the chosen row of `g_ServerListTable`, from 1
    DynamicId g_nCurServerMapID = 0;

    /// The chosen server; nullptr while the list is empty.
    const ServerRow* server() const {
        std::size_t index = g_nCurServerIndex - 1;
        return index < g_ServerListTable.size() ? &g_ServerListTable[index] : nullptr;
    }

    /// The lord's current record.
    const MainDataRecord& g_MainDataTable = *server_mainDB;

    bool OPEN_GUIDE = true; ///< whether new lords play the tutorial

    /// The key in the store for the version of the installed update.
    static constexpr const char* g_MYKEY_OF_VERSION = "current-version-code";
    static constexpr double g_nNetUpdataTime = 0.1; ///< seconds between two polls of the network
    static constexpr int g_HeartTime = 200;         ///< seconds between two heartbeats
};
