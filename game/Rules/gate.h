// Which features are unlocked for the lord, and how often he may use them per day. `vipfunction` lists the
// levels that unlock them; whether they are unlocked now is up to the server.
//
//     if (!openFor(eVipFunction_27)) …
//     auto info = CheckVIPFunction(eVipFunction_15);  info->cur_Num attempts for info->NeedNum of info->name
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "game/Base/kinds.h"
#include "game/serverDB/lord.h"

struct VIPFunctionInfo {
    bool vipLimit = false; ///< whether the feature is unlocked
    int level = -1;        ///< the lord's level that unlocks it; -1: none does
    int vipLevel = -1;     ///< the VIP level that unlocks it; -1: none does
    int nType = 0;         ///< 1: the feature's uses are limited, and the members below are set; 0: neither

    int levelNum = -1; ///< how many uses the lord's level allows
    // How many uses the VIP level allows: the step that the lord has reached, and the next one.
    int cur_VIP = -1, cur_Num = -1;
    int nextVIP = -1, nextNum = -1;
    /// Whether there is a next step. Also true on the fifth step, if that allows any uses.
    bool most_Tap = false;

    // The price of another use; not set if none can be bought.
    ::ConsumeType ConsumeType = ::ConsumeType::Item;
    std::string_view IconPath, name;
    Count NeedNum = 0;
};

/// nullopt for a feature without a row in `vipfunction`.
std::optional<VIPFunctionInfo> CheckVIPFunction(int function, const MainDataRecord& lord = *server_mainDB);

/// Whether a feature is unlocked. Without a row it always is.
bool openFor(int function, const MainDataRecord& lord = *server_mainDB);
/// The same; if not, tells the player which level unlocks it.
bool checkUnlocked(int function, const std::string& name);

inline bool CheckBiWuOpen() { return openFor(eVipFunction_27); }
inline bool CheckDobkOpen() { return openFor(eVipFunction_28); }

struct TowerGate {
    bool open = false;
    int level = 0; ///< the lord's level that opens the tower
    explicit operator bool() const { return open; }
};
TowerGate CheckPataOpen();
/// Whether the tower is open; if not, tells the player which level opens it.
bool checkTowerOpen();
