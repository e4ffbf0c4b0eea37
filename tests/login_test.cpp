// Account rules, the server's time, and the sound switches.
#include "engine/content.h"
#include "game/Audio/AudioUtil.h"
#include "game/Retired/unused/TimeManager.h"
#include "game/Retired/unused/times.h"
#include "tests/online.h"

TEST_F(Online, AccountsAndPasswordsAreSixToTwelveLettersAndDigits) {
    struct Case {
        const char *account, *password, *again;
        std::vector<std::string> said;
    };
    for (const Case& one : std::vector<Case>{
             {"guan12", "Zhang34", nullptr, {}},
             {"guan12guan12", "Zhang34", "Zhang34", {}},
             {"", "zhang34", nullptr, {"请输入账号", "1625"}},
             {"guan1", "zhang34", nullptr, {"1625"}},
             {"guan12guan123", "zhang34", nullptr, {"1625"}},
             {"guan 12", "zhang34", nullptr, {"1623"}},
             {"关云长12", "zhang34", nullptr, {"1624"}},
             {"guan_12", "zhang34", nullptr, {"1625"}},
             {"guan12", "", nullptr, {"1627"}},
             {"guan12", "zhang", nullptr, {"1627"}},
             {"guan12", "1234567", "1234568", {"1628"}},
         }) {
        screens.said.clear();
        std::string again = one.again ? one.again : "";
        bool allowed =
            session->login.CheckRegisterLogin(one.account, one.password, one.again ? &again : nullptr);
        EXPECT_EQ(allowed, one.said.empty()) << one.account;
        EXPECT_EQ(screens.said, one.said) << one.account;
    }
}

TEST_F(Online, DatesUseServerTimeInThePlayersTimeZone) {
    // Until the server has sent its time, the device's clock is used.
    EXPECT_EQ(GetTimeCurDay(session->time.date()), "2024年1月1日");
    enter();
    server->refuse(Packet_Heart, 0);
    clock.set(1704067200 + 5 * 86400 + 17 * 3600); // Saturday the 6th in UTC, Sunday the 7th in China
    session->time.LoginMSOver();
    settle();
    EXPECT_EQ(GetCurDay(session->time.date()), 1);
    session->time.wake();
    settle();
    EXPECT_EQ(GetCurDay(session->time.date()), 7);
    EXPECT_EQ(GetCurWday(session->time.date()), 0);
}

TEST(RetiredTimeManager, CountdownsContinueWhileThePlayerIsAway) {
    engine::Clock clock(1000, 0);
    TimeManager left(clock);
    clock.set(1001);
    EXPECT_EQ(left.GetStayTime(300), 299);
    clock.set(1300);
    EXPECT_EQ(left.GetStayTime(300), 0);
}

TEST(Audio, SwitchesAreOnByDefaultAndRemembered) {
    engine::Content content;
    engine::Sound sound(content, true);
    engine::Store store;
    {
        AudioUtil audio(sound, store);
        EXPECT_TRUE(store.flag("m_isBgmOpen") && store.flag("m_isSoundEffectOpen"));
        audio.setBgm(false);
    }
    AudioUtil audio(sound, store);
    EXPECT_FALSE(audio.bgmOpen());
    EXPECT_TRUE(audio.soundEffectOpen());
    audio.playBgm("audio/anything.mp3");
    EXPECT_EQ(sound.music(), "");
    audio.setBgm(true);
    EXPECT_EQ(sound.music(), ""); // music starts only when the next scene plays its own
}
