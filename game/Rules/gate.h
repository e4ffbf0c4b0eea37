// Which functions are open to the lord, and how often he may use them in a day. The rows of `vipfunction`
// tell from which level they open; what is open now is what the server says.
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
    bool vipLimit = false; ///< it is open
    int level = -1;        ///< of the lord, from which it opens; -1: never by level
    int vipLevel = -1;     ///< from which it opens, too
    int nType = 0;         ///< 1: it can be used so many times, and this is known:

    int levelNum = -1; ///< how often by level
    // By VIP level: the step that the lord has reached, and the next one.
    int cur_VIP = -1, cur_Num = -1;
    int nextVIP = -1, nextNum = -1;
    bool most_Tap = false; ///< there is a next one

    // What another time costs; nothing for those that cannot be bought.
    ::ConsumeType ConsumeType = ::ConsumeType::Item;
    std::string_view IconPath, name;
    Count NeedNum = 0;
};

/// Nothing for a function without a row.
std::optional<VIPFunctionInfo> CheckVIPFunction(int function, const MainDataRecord& lord = *server_mainDB);

/// What has no row is open to everybody.
bool openFor(int function, const MainDataRecord& lord = *server_mainDB);
/// The same; if not, the lord is told from which level it is.
bool openOrTold(int function, const std::string& name);

inline bool CheckBiWuOpen() { return openFor(eVipFunction_27); }
inline bool CheckDobkOpen() { return openFor(eVipFunction_28); }

struct TowerGate {
    bool open = false;
    int level = 0; ///< of the lord, from which it is
    explicit operator bool() const { return open; }
};
TowerGate CheckPataOpen();
/// The same; if not, the lord is told from which level it is.
bool towerOpenOrTold();
