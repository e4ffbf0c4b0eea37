// Plunder: the lord's fragments, the rivals whom he can raid, and the results of his last raids.
#pragma once

#include <string>
#include <vector>

#include "game/serverDB/cache.h"
#include "game/serverDB/gains.h"

/// Kinds of fragments: of weapons and of horses.
enum DOBK_TYPE : int { DOBK_TYPE_SW, DOBK_TYPE_BW };

struct Dobk {
    Count boxCount = 0;
    Count boxExp = 3; ///< progress towards the next reward box, which the lord gets at 10
    Count luckyClover = 0;
    std::vector<ItemAmount> ofSW, ofBW; ///< fragments of each DOBK_TYPE; `count` is 0 if the lord has none

    const std::vector<ItemAmount>& GetSPData(DOBK_TYPE kind) const {
        return kind == DOBK_TYPE_BW ? ofBW : ofSW;
    }
};
template <>
inline constexpr auto wire<Dobk> =
    fields<&Dobk::boxCount, &Dobk::boxExp, &Dobk::luckyClover, &Dobk::ofSW, &Dobk::ofBW>;

struct DobkRivalRecord {
    ImageId headID;
    GeneralId modelID;
    int level = 0;
    std::string name;
    Count power = 0;
    Count winRate = 0; ///< in percent
    PlayerId eID;
};
template <>
inline constexpr auto wire<DobkRivalRecord> =
    fields<&DobkRivalRecord::headID, &DobkRivalRecord::modelID, &DobkRivalRecord::level,
           &DobkRivalRecord::name, &DobkRivalRecord::power, &DobkRivalRecord::winRate, &DobkRivalRecord::eID>;

struct DobkTryRecord {
    bool fightResult = true;
    Count boxCount = 1;
    Count boxExp = 10;
    Count luckNum = 1;
    bool dobkWin = false;          ///< whether a fragment was won
    std::vector<ItemAmount> items; ///< the items on the five cards; the first is the one that the player gets
};
template <>
inline constexpr auto wire<DobkTryRecord> =
    fields<&DobkTryRecord::fightResult, &DobkTryRecord::boxCount, &DobkTryRecord::boxExp,
           &DobkTryRecord::luckNum, &DobkTryRecord::dobkWin, &DobkTryRecord::items>;

struct DobkBox {
    Count boxCount = 0; ///< boxes that are still unopened
    std::vector<ItemAmount> items;
};
template <>
inline constexpr auto wire<DobkBox> = fields<&DobkBox::boxCount, &DobkBox::items>;

extern ServerCache<Dobk> server_dobkDB;
extern ServerCache<std::vector<DobkRivalRecord>> server_dobkEnemyListDB;
extern ServerCache<std::vector<DobkTryRecord>> server_dobkResultData;
extern ServerCache<DobkBox> server_dobkOpenBox;
