// Sounds, on a device that nobody hears.
#include <SDL.h>
#include <SDL_mixer.h>

#include <thread>

#include "engine/log.h"
#include "engine/sound.h"
#include "tests/stage.h"

using namespace engine;

TEST(Sound, IsNeverLouderThanItShouldBe) {
    Content content;
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    Sound sound(content);
    auto pass = [&](int milliseconds) {
        for (; milliseconds > 0; milliseconds -= 10) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            sound.frame(.01);
        }
    };
    sound.playMusic("audio/bgm/music_z.mp3");
    EXPECT_EQ(sound.music(), "music/home");
    EXPECT_TRUE(Mix_PlayingMusic());
    sound.playEffect("sound/dragon");
    pass(200); // it is read when it is first asked for
    EXPECT_EQ(Mix_Playing(-1), 1);
    for (int i = 0; i < 5; ++i) sound.playEffect("sound/dragon");
    EXPECT_EQ(Mix_Playing(-1), 2);
    pass(60);
    sound.playEffect("sound/dragon");
    pass(60);
    sound.playEffect("sound/dragon");
    EXPECT_EQ(Mix_Playing(-1), 3);

    // The piece for a victory stands out against the music.
    sound.playEffect("audio/win.mp3");
    pass(500);
    EXPECT_NEAR(Mix_VolumeMusic(-1), .4 * MIX_MAX_VOLUME, 1);
    sound.stopEffects();
    sound.frame(2);
    EXPECT_EQ(Mix_VolumeMusic(-1), MIX_MAX_VOLUME);

    sound.setEffectVolume(0);
    sound.playEffect("sound/click");
    sound.setMusicVolume(0);
    sound.playMusic("music/none");
    pass(50);
    EXPECT_EQ(Mix_Playing(-1), 0);
    EXPECT_FALSE(Mix_PlayingMusic());
}

TEST(Sound, FailsNothingWithoutADevice) {
    Content content;
    SDL_setenv("SDL_AUDIODRIVER", "none of these", 1);
    int lines = 0;
    setLogSink([&](std::string_view) { ++lines; });
    Sound sound(content);
    setLogSink({});
    EXPECT_EQ(lines, 1);
    sound.playMusic("music/home");
    sound.playEffect("sound/click");
    sound.frame(1);
    EXPECT_EQ(sound.music(), "music/home");
    sound.stopMusic();
    EXPECT_EQ(sound.music(), "");
}
