// What the whole run shares: the settings of this build, and what the login told. The token and the player's
// id are in the packets that carry them (PacketManage.h).
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/Base/ids.h"
#include "game/Network/packet/login.h"
#include "game/serverDB/lord.h"

/// Read from content/settings.json, then from the command line: `g_GSIP=gateway.example`.
struct Settings {
    std::string g_GSIP; ///< the gateway; without one the game is played on this machine
    int g_GSPort = 12175;
    std::string g_szFtpUrl;  ///< the address above the updates' folder `pub`, without a last slash
    std::string authorities; ///< a file of certificates that are trusted besides the system's
    std::vector<std::string> updateKeys; ///< public keys of those who may sign updates, in hexadecimal
    std::string g_CUR_VERSION = "9.0";   ///< the content that this build came with
    /// 1: the channel's SDK logs in; 0: account and password. If not set, it is 0 with a gateway and 1
    /// without, unless the lords on this machine were made under accounts.
    std::optional<int> g_SDK_Version;
    int TestEngine = 0; ///< 1: the developer's menu of test scenes in place of the game

    /// Reads the file, then every "name=value" of these words; answers the words that it did not understand.
    std::vector<std::string> read(const std::vector<std::string>& words);
};

struct CommonData : Settings {
    std::string g_SDK_UserID, g_SDK_ChannelId; ///< of the last SDK login
    DynamicId g_nDynamicGSID = 0;              ///< the gateway that let the player in
    DynamicId g_nDynamicMSID = 0;              ///< the map server that he joined
    std::vector<ServerRow> g_ServerListTable;
    int g_nCurServerIndex = 1; ///< his choice among them, from 1
    DynamicId g_nCurServerMapID = 0;

    /// The chosen server, or nullptr while there is none.
    const ServerRow* server() const {
        std::size_t place = g_nCurServerIndex - 1;
        return place < g_ServerListTable.size() ? &g_ServerListTable[place] : nullptr;
    }

    /// The lord's record as it is now.
    const MainDataRecord& g_MainDataTable = *server_mainDB;

    bool OPEN_GUIDE = true; ///< the tutorial takes new lords by the hand

    /// The installed update, in the store.
    static constexpr const char* g_MYKEY_OF_VERSION = "current-version-code";
    static constexpr double g_nNetUpdataTime = 0.1; ///< seconds between two looks at the network
    static constexpr int g_HeartTime = 200;         ///< seconds between two heartbeats
};
