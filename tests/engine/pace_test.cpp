// The game's speed on displays with different refresh rates.
#include "engine/pace.h"

#include <gtest/gtest.h>

TEST(Pace, IsSixtyFramesASecondOnEveryDisplay) {
    for (int hertz : {30, 50, 55, 60, 72, 90, 144}) {
        engine::Pace pace(1. / 60);
        int frames = 0;
        for (int picture = 0; picture < 10 * hertz; ++picture) frames += pace.framesFor(1. / hertz);
        EXPECT_NEAR(frames, 600, 1) << hertz;
        EXPECT_LE(pace.framesFor(2, 2), 7) << "a pause to load something is skipped";
        for (int picture = 0; picture < 3; ++picture)
            EXPECT_LE(pace.framesFor(.4, .4), 7) << "a busy computer must still recognise double taps";
    }
}

TEST(Pace, SlightlyEarlyOrLateRefreshesStillAdvanceOneFrame) {
    engine::Pace pace(1. / 60);
    for (int picture = 0; picture < 100; ++picture)
        ASSERT_EQ(pace.framesFor(1. / 60 + (picture % 2 ? .002 : -.002)), 1);
}
