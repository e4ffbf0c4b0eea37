// Muting also sets the volume to 0, because some sounds are played without this class.
#include "game/Audio/AudioUtil.h"

#include <cassert>

#include "engine/stage.h"

static AudioUtil* latest = nullptr;

AudioUtil::AudioUtil(engine::Sound& sound, engine::Store& store) : sound(sound), store(store) {
    if (!store.flag("isAudioInit")) {
        for (auto key : {"isAudioInit", "m_isBgmOpen", "m_isSoundEffectOpen"}) store.set(key, true);
        store.save();
    }
    m_isBgmOpen = store.flag("m_isBgmOpen");
    m_isSoundEffectOpen = store.flag("m_isSoundEffectOpen");
    apply();
    latest = this;
}

AudioUtil::~AudioUtil() {
    if (latest == this) latest = nullptr;
}

AudioUtil& AudioUtil::current() {
    assert(latest);
    return *latest;
}

void AudioUtil::playBgm(std::string_view file, bool loop) {
    if (m_isBgmOpen) sound.playMusic(file, loop);
}

void AudioUtil::playEffect(std::string_view file) {
    if (m_isSoundEffectOpen) sound.playEffect(file);
}

void AudioUtil::PlayBtnClick() { engine::Stage::current().sound.playEffect("audio/button_UI.mp3"); }

void AudioUtil::set(std::string_view key, bool& flag, bool on) {
    flag = on;
    apply();
    store.set(key, on);
    store.save();
}

void AudioUtil::apply() {
    sound.setMusicVolume(m_isBgmOpen);
    sound.setEffectVolume(m_isSoundEffectOpen);
}
