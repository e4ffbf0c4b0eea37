// The gifts that come with the VIP levels.
#pragma once

#include <algorithm>
#include <vector>

#include "game/serverDB/cache.h"

enum class Gift { NotYet = 0, Ready = 1, Taken = 2 };

/// The first entry is the gift of VIP level 1.
struct VIPRewardStatus : std::vector<Gift> {
    bool GetGetVIPStatus() const { return std::find(begin(), end(), Gift::Ready) != end(); }
};

extern ServerCache<VIPRewardStatus> server_VIPRewardStatusDB;
/// What was bought last, such as more fights in the contest: a row of `vipfunction`.
extern ServerCache<Count> server_BuyVIP;
