// From the first socket to a lord in his city, and back after everything that may go wrong on the way.
#include "game/Network/packet/login.h"
#include "tests/online.h"

TEST_F(Online, ANewPlayerCreatesALordAndEntersTheCity) {
    session->login.SaveUserInfo("zhangfei", "changban");
    session->login.handleToMainLayer();
    settle();
    EXPECT_EQ(screens.scene, "creation");
    EXPECT_FALSE(screens.overlay);

    Packet_CreateCharacter.ask(life, {1, ImageId(1001), "张翼德", 0, 2}, [&] { session->login.HandelRoleLogin(); });
    settle();
    EXPECT_EQ(screens.scene, "city");
    EXPECT_EQ(server_mainDB->name, "张翼德");
    EXPECT_FALSE(screens.overlay);
    EXPECT_EQ(session->time.GetCurTime(), clock.now());
}
