// Which features are unlocked for the lord, and how often per day he may buy more attempts. The table
// `vipfunction` lists the levels that unlock features, but the server decides whether a feature is unlocked.
//
//     if (!openFor(eVipFunction_27, *server_mainDB)) …
//     auto info = CheckVIPFunction(eVipFunction_15, *server_mainDB);
//     … VIP info->cur_VIP allows info->cur_Num purchases per day; each costs info->NeedNum of info->name
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "game/Base/kinds.h"
#include "game/serverDB/lord.h"

struct VIPFunctionInfo {
    bool vipLimit = false; ///< whether the feature is unlocked
    int level = -1;        ///< the lord's level that unlocks the feature; -1: no level does
    int vipLevel = -1;     ///< the VIP level that unlocks the feature; -1: no level does
    int nType = 0;         ///< 1: the members below are set; 0: they are not

    int levelNum = -1; ///< how many purchases the lord's level allows
    // A feature has up to five steps: VIP levels that each allow more purchases (eVipFunction_18: a larger
    // harvest, in percent).
    int cur_VIP = -1; ///< the highest step that the lord has reached; the first if he has reached none
    int cur_Num = -1; ///< how many purchases the step `cur_VIP` allows
    /// The lowest step that the lord has not reached; -1 if there is none. But if he has reached all five
    /// steps, this is his own VIP level, and `nextNum` equals `cur_Num`.
    int nextVIP = -1;
    int nextNum = -1; ///< how many purchases the step `nextVIP` allows
    /// Whether there is a higher step. If the lord has already reached all five steps, this is true if the
    /// fifth allows any purchases.
    bool most_Tap = false;

    // The price of one purchase; not set if nothing can be bought.
    ::ConsumeType ConsumeType = ::ConsumeType::Item;
    std::string_view IconPath, name;
    Count NeedNum = 0;
};

/// nullopt for a feature without a row in `vipfunction`.
std::optional<VIPFunctionInfo> CheckVIPFunction(int function, const MainDataRecord& lord);

/// Whether a feature is unlocked. A feature without a row in `vipfunction` always is.
bool openFor(int function, const MainDataRecord& lord);
/// Whether a feature is unlocked; if not, tells the player which level unlocks it.
bool checkUnlocked(int function, const std::string& name);

inline bool CheckBiWuOpen() { return openFor(eVipFunction_27, *server_mainDB); }
inline bool CheckDobkOpen() { return openFor(eVipFunction_28, *server_mainDB); }

struct TowerGate {
    bool open = false;
    int level = 0; ///< the lord's level that opens the tower
    explicit operator bool() const { return open; }
};
TowerGate CheckPataOpen();
/// Whether the tower is open; if not, tells the player which level opens it.
bool checkTowerOpen();
