// The player's settings for music and sound effects, and functions that play sounds if these allow it.
#pragma once

#include <string_view>

#include "engine/sound.h"
#include "engine/store.h"

class AudioUtil {
public:
    /// Music and effects are on until the player turns them off.
    AudioUtil(engine::Sound& sound, engine::Store& store);
    ~AudioUtil();
    AudioUtil(const AudioUtil&) = delete;
    /// The client's instance.
    static AudioUtil& current();

    void playBgm(std::string_view file, bool loop = true);
    void playEffect(std::string_view file);
    /// The click that a tap on a widget makes.
    static void PlayBtnClick();

    void setBgm(bool on) { set("m_isBgmOpen", m_isBgmOpen, on); }
    void setSoundEffect(bool on) { set("m_isSoundEffectOpen", m_isSoundEffectOpen, on); }
    bool bgmOpen() const { return m_isBgmOpen; }
    bool soundEffectOpen() const { return m_isSoundEffectOpen; }

private:
    void set(std::string_view key, bool& flag, bool on);
    void apply();

    engine::Sound& sound;
    engine::Store& store;
    bool m_isBgmOpen = true, m_isSoundEffectOpen = true;
};
