// Music and effects. Without a sound device everything is silent and nothing fails.
#pragma once

#include <memory>
#include <string_view>

namespace engine {

class Content;

class Sound {
public:
    explicit Sound(const Content& content, bool silent = false);
    ~Sound();

    /// One piece of music at a time, by name or by a path of the game. The one that plays already goes on.
    void playMusic(std::string_view name, bool loop = true);
    void stopMusic();
    /// Once, beside others. The same effect sounds at most three times at once, and not twice within 50 ms: a
    /// volley is no louder than its arrows. A piece that is played so, such as the one for a victory, lowers
    /// the music meanwhile.
    void playEffect(std::string_view name);

    /// 0 to 1.
    void setMusicVolume(float volume);
    void setEffectVolume(float volume);

    /// The name of what plays, "" for silence; kept without a device too.
    std::string_view music() const;
    /// The name of the effect that was asked for last.
    std::string_view effect() const;

    /// Lowers and raises the music. The stage calls this each frame.
    void frame(double seconds);

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
