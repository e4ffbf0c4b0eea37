// From the first scene to a lord in his city, as a newcomer meets it.
#include "tests/game.h"

TEST_F(Game, AVeteranStandsInTheCity) {
    enter();
    EXPECT_TRUE(find("14008"));
    look("city");
}
