// Whole battles, fought in memory.
#include <gtest/gtest.h>

#include "game/Fight/FightServer.h"
#include "game/Fight/offstage.h"

using namespace fight;

TEST(Battles, ABattleBetweenEqualsComesToAnEnd) {
    Offstage offstage;
    Outcome outcome = offstage.fight(*InitTestPKData(SceneId(1000), PointIndex(1)), 1);
    EXPECT_NE(outcome.record.m_FightResult, FightResult::None);
    EXPECT_EQ(outcome.log.GetBattleFight_Damage_Data().size(), 6u);
}
