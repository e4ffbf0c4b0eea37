// Music and effects.
#include "engine/sound.h"

#include <string>

namespace engine {

struct Sound::Inside {
    std::string music;
};

Sound::Sound(const Content&, bool) : inside(std::make_unique<Inside>()) {}
Sound::~Sound() = default;
void Sound::playMusic(std::string_view name, bool) { inside->music = name; }
void Sound::stopMusic() { inside->music.clear(); }
void Sound::pauseMusic() {}
void Sound::resumeMusic() {}
void Sound::playEffect(std::string_view) {}
void Sound::stopEffects() {}
void Sound::setMusicVolume(float) {}
void Sound::setEffectVolume(float) {}
std::string_view Sound::music() const { return inside->music; }

} // namespace engine
