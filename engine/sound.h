// Music and sound effects. Without a sound device everything is silent and nothing fails.
#pragma once

#include <memory>
#include <string_view>

namespace engine {

class Content;

class Sound {
public:
    explicit Sound(const Content& content, bool silent = false);
    ~Sound();

    /// Plays one piece of music at a time, by name or path. If the piece is already playing, it continues.
    void playMusic(std::string_view name, bool loop = true);
    void stopMusic();
    /// Plays a sound once, along with any others. The same effect plays at most three times at once, and
    /// never twice within 50 ms, so that a volley of arrows is not too loud. A jingle (a piece of music
    /// played as an effect, such as the one for a victory) lowers the music while it plays.
    void playEffect(std::string_view name);

    /// Volumes are from 0 to 1.
    void setMusicVolume(float volume);
    void setEffectVolume(float volume);

    /// The name of the music that was requested last; "" if it was stopped. Also correct without a sound
    /// device.
    std::string_view music() const;
    /// The name of the last effect that was requested while the effects' volume was above 0.
    std::string_view effect() const;

    /// Fades the music and starts sounds that have loaded. The stage calls this each frame.
    void frame(double seconds);

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
