// Announcements: banners and centre notices. Only one of each is shown at a time.
#include "game/Main/NoticeBoard/notices.h"
#include "game/Main/Corps/doors.h"
#include "game/Network/PacketCmd.h"
#include "server/world/missionsets.h"
#include "tests/game.h"
#include "tests/warmap.h"

using namespace engine;

namespace notices {

namespace {

struct Announcements : Game {
    /// Rows of `announcement`: a banner over the city, a centre notice anywhere, a banner on the war map.
    enum Row { Cleared = 1, Anywhere = 23, InTheWar = 24 };

    void announce(Row row, const std::string& words) {
        if (row == Cleared)
            server.lord("liubei1").push(MS_C_SYSTEM_NOTICE, int(row), words, 1, 10101);
        else
            server.lord("liubei1").push(MS_C_CUSTOM_NOTICE, int(row), words);
        pass(.2);
    }
};

TEST_F(Announcements, BannersAreShownInTurnWithNamesAsPlainText) {
    EXPECT_FLOAT_EQ(notices::halfScrollTime(400), 5);
    EXPECT_FLOAT_EQ(notices::halfScrollTime(800), 8.6);
    enter();
    announce(Cleared, "|n|9|%s");
    announce(Cleared, "第二位");
    EXPECT_TRUE(says("【|n|9|%s】竟然通过了"));
    Label& first = *shown<Label>("NoticeBanner/Label_Notice");
    float start = first.position.x, width = first.size.width;
    double seconds = notices::halfScrollTime(width);
    pass(seconds);
    EXPECT_NEAR(start - first.position.x, width / 2 + 300, 5);
    pass(seconds + 1);
    EXPECT_FALSE(says("第二位"));
    pass(1);
    EXPECT_TRUE(says("第二位") && !says("|n|9|"));

    auto belowTop = [&] {
        return stage.visibleArea().top() - TestStage::middle(*shown("NoticeBanner/Image_Strip")).y;
    };
    float distance = belowTop();
    stage.resize({1024, 768});
    EXPECT_NEAR(belowTop(), distance, 1) << "it stays near the top of tall windows";
}

TEST_F(Announcements, WarBannersRunOnlyOnTheWarMap) {
    enter();
    announce(InTheWar, "洛阳已被攻陷");
    announce(Cleared, "云中君");
    EXPECT_NE(text("NoticeBanner/Label_Notice").find("云中君"), std::string::npos);
    EXPECT_TRUE(says("洛阳已被攻陷")) << "it is still in the chat";
    pass(20);
    goToWar(*this);
    announce(InTheWar, "许昌已被攻陷");
    EXPECT_EQ(text("NoticeBanner/Label_Notice"), "许昌已被攻陷");
}

TEST_F(Announcements, APausedCityBannerDoesNotDelayWarBanners) {
    enter();
    announce(Cleared, "云中君");
    legion::ShowCorpsScene();
    pass(3);
    goToWar(*this);
    announce(InTheWar, "许昌已被攻陷");
    EXPECT_EQ(text("NoticeBanner/Label_Notice"), "许昌已被攻陷");
}

TEST_F(Announcements, ANoticeRemovedWithItsSceneMakesRoomForTheNext) {
    enter();
    legion::ShowCorpsScene();
    pass(3);
    announce(Anywhere, "第一条");
    announce(Anywhere, "第二条");
    announce(Anywhere, "第三条");
    EXPECT_EQ(text("NoticeCentre/Label_Notice"), "第一条");
    stage.pop();
    pass(.2);
    EXPECT_EQ(text("NoticeCentre/Label_Notice"), "第二条");
    pass(6);
    EXPECT_EQ(text("NoticeCentre/Label_Notice"), "第二条");
    pass(.7);
    EXPECT_EQ(text("NoticeCentre/Label_Notice"), "第三条");
}

TEST_F(Announcements, NewMissionsOfTheWarAreAnnouncedInTheChat) {
    enter();
    for (auto [minutes, words] :
         {std::pair{30, "将在30分钟后发布"}, {5, "将在5分钟后发布"}, {0, "已经发布"}}) {
        EXPECT_FALSE(says(words));
        stage.clock.set(stage.clock.now() + untilNewSets(server.lord("liubei1")) - minutes * 60 - 1);
        pass(2);
        EXPECT_TRUE(says(words));
    }
}

} // namespace

} // namespace notices
