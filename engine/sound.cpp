// Music and effects on SDL_mixer.
#include "engine/sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <chrono>
#include <future>
#include <string>
#include <unordered_map>

#include "engine/content.h"
#include "engine/log.h"

namespace engine {

namespace {

constexpr int maxAtOnce = 3;                      // how many times the same effect may play at once
constexpr Uint32 minInterval = 50;                // milliseconds between two starts of the same effect
constexpr float lowered = .4f;                    // factor on the music's volume during a jingle: -8 dB
constexpr double lowering = .2, raising = 1.5;    // seconds that this factor takes to change by 1
constexpr int fadeOutTime = 400, fadeInTime = 50; // of music, in milliseconds

} // namespace

struct Sound::Inside {
    const Content& content;
    bool device = false;
    std::string music, latest;
    float musicVolume = 1, effectVolume = 1;
    float musicFactor = 1; ///< factor on the music's volume, below 1 during a jingle
    /// `waits`: whether `music` is waiting until the old music has faded out.
    bool waits = false, loops = true;

    std::unique_ptr<Mix_Music, void (*)(Mix_Music*)> playing{nullptr, Mix_FreeMusic};
    using Chunk = std::unique_ptr<Mix_Chunk, void (*)(Mix_Chunk*)>;
    struct Effect {
        std::future<Chunk> loading; ///< loads in the background, because decoding takes too long for a frame
        Chunk chunk{nullptr, Mix_FreeChunk};
        Uint32 last = 0;     ///< time of the last start, in milliseconds
        bool jingle = false; ///< whether this is a piece of music that is played as an effect
    };
    std::unordered_map<std::string, Effect> effects;
    Subscription renewing = content.changed.listen([this] { effects.clear(); });

    std::string file(std::string_view name) const {
        auto file = content.file(content.find("sounds", name).string());
        if (file.empty()) log("sound: there is no {}", name);
        return file.string();
    }

    template <class Counts>
    int sounding(Counts counts) const {
        int result = 0;
        for (int channel = 0; channel < Mix_AllocateChannels(-1); ++channel)
            if (Mix_Playing(channel))
                for (auto& [name, effect] : effects)
                    result += effect.chunk.get() == Mix_GetChunk(channel) && counts(effect);
        return result;
    }

    void start(Effect& effect) const {
        Uint32 now = SDL_GetTicks();
        if (!effect.chunk || (effect.last && now - effect.last < minInterval)) return;
        if (sounding([&](auto& other) { return &other == &effect; }) >= maxAtOnce) return;
        effect.last = now;
        int channel = Mix_PlayChannel(-1, effect.chunk.get(), 0);
        if (channel >= 0) Mix_Volume(channel, int(effectVolume * MIX_MAX_VOLUME));
    }

    void fade() const { musicVolume > 0 ? Mix_FadeOutMusic(fadeOutTime) : Mix_HaltMusic(); }

    void begin() {
        if (!waits || Mix_PlayingMusic()) return;
        waits = false;
        auto path = file(music);
        playing.reset(path.empty() ? nullptr : Mix_LoadMUS(path.c_str()));
        if (!playing) return;
        setVolume();
        // Looped music begins with the echo of its own end, so that it repeats smoothly. Without fading in,
        // its first start would be abrupt.
        Mix_FadeInMusic(playing.get(), loops ? -1 : 0, fadeInTime);
    }

    void setVolume() const { Mix_VolumeMusic(int(musicVolume * musicFactor * MIX_MAX_VOLUME)); }
};

Sound::Sound(const Content& content, bool silent) : inside(new Inside{content}) {
    if (silent) return;
    Mix_Init(MIX_INIT_OGG);
    {
        Hush hush;
        inside->device =
            SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0;
    }
    if (inside->device)
        Mix_AllocateChannels(32);
    else
        log("sound: off, no audio device: {}", SDL_GetError());
}

Sound::~Sound() {
    if (!inside->device) return;
    Mix_HaltMusic();
    Mix_HaltChannel(-1);
    inside->playing.reset();
    inside->effects.clear();
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Sound::playMusic(std::string_view name, bool loop) {
    std::string own = inside->content.name(name);
    if (own == inside->music && (!inside->device || inside->waits || Mix_PlayingMusic())) return;
    inside->music = own;
    if (!inside->device) return;
    inside->waits = true;
    inside->loops = loop;
    inside->fade();
    inside->begin();
}

void Sound::stopMusic() {
    inside->music.clear();
    inside->waits = false;
    if (inside->device) inside->fade();
}

void Sound::playEffect(std::string_view name) {
    if (inside->effectVolume <= 0) return;
    const std::string& own = inside->latest = inside->content.name(name);
    if (!inside->device) return;
    auto [place, fresh] = inside->effects.try_emplace(own);
    auto& effect = place->second;
    if (!fresh) return inside->start(effect);
    effect.jingle = own.substr(0, own.find('/')) == "music";
    if (auto file = inside->file(own); !file.empty())
        effect.loading = std::async(
            std::launch::async, [file] { return Inside::Chunk(Mix_LoadWAV(file.c_str()), Mix_FreeChunk); });
}

void Sound::setMusicVolume(float volume) {
    inside->musicVolume = std::clamp(volume, 0.f, 1.f);
    if (inside->device) inside->setVolume();
}

void Sound::setEffectVolume(float volume) {
    inside->effectVolume = std::clamp(volume, 0.f, 1.f);
    if (inside->device) Mix_Volume(-1, int(inside->effectVolume * MIX_MAX_VOLUME));
}

std::string_view Sound::music() const { return inside->music; }

std::string_view Sound::effect() const { return inside->latest; }

void Sound::frame(double seconds) {
    if (!inside->device) return;
    inside->begin();
    for (auto& [name, effect] : inside->effects)
        if (effect.loading.valid() &&
            effect.loading.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
            effect.chunk = effect.loading.get();
            inside->start(effect);
        }
    bool jingle = inside->sounding([](auto& effect) { return effect.jingle; }) > 0;
    float before = inside->musicFactor;
    inside->musicFactor = jingle ? std::max(lowered, before - float(seconds / lowering))
                                 : std::min(1.f, before + float(seconds / raising));
    if (inside->musicFactor != before) inside->setVolume();
}

} // namespace engine
