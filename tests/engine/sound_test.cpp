// Sound, played on a silent dummy device.
#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/log.h"
#include "engine/sound.h"
#include "tests/stage.h"

using namespace engine;

TEST(Sound, RepeatedEffectsAreLimitedAndJinglesLowerTheMusic) {
    Content content;
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    Sound sound(content);
    // The mixer runs in real time, and a busy machine may delay the test. Each sound is paused when it
    // starts, so that it cannot end too early.
    auto play = [&](const char* name) {
        sound.playEffect(name);
        Mix_Pause(-1);
    };
    auto playFirst = [&](const char* name) { // the file is loaded in the background
        int before = Mix_Playing(-1);
        sound.playEffect(name);
        for (int patience = 3000; patience > 0 && Mix_Playing(-1) == before; --patience) {
            SDL_Delay(10);
            sound.frame(0);
            Mix_Pause(-1);
        }
    };
    sound.playMusic("audio/bgm/music_z.mp3");
    EXPECT_EQ(sound.music(), "music/home");
    EXPECT_TRUE(Mix_PlayingMusic());
    playFirst("sound/dragon");
    EXPECT_EQ(Mix_Playing(-1), 1);
    SDL_Delay(60);
    Uint32 begun = SDL_GetTicks();
    for (int i = 0; i < 5; ++i) play("sound/dragon");
    int pauses = int(SDL_GetTicks() - begun) / 50;
    EXPECT_GE(Mix_Playing(-1), 2);
    EXPECT_LE(Mix_Playing(-1), 2 + pauses);
    for (int i = 0; i < 2; ++i) SDL_Delay(60), play("sound/dragon");
    EXPECT_EQ(Mix_Playing(-1), 3);

    // The victory jingle lowers the volume of the music.
    playFirst("audio/win.mp3");
    sound.frame(.5);
    EXPECT_NEAR(Mix_VolumeMusic(-1), .4 * MIX_MAX_VOLUME, 1);
    Mix_HaltChannel(-1);
    sound.frame(2);
    EXPECT_EQ(Mix_VolumeMusic(-1), MIX_MAX_VOLUME);

    SDL_Delay(60);
    sound.setEffectVolume(0);
    sound.playEffect("sound/dragon");
    sound.setMusicVolume(0);
    sound.playMusic("music/none");
    EXPECT_EQ(Mix_Playing(-1), 0);
    EXPECT_FALSE(Mix_PlayingMusic());
}

TEST(Sound, StaysSilentButUsableWithoutADevice) {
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
