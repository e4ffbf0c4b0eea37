// The opening film: the clips of the table `film`, one after the other, each with its caption. The tutorial
// shows it over the city, the prologue over its battle.
#include "engine/label.h"
#include "game/Audio/AudioUtil.h"
#include "game/Common/figures.h"
#include "game/Common/popup.h"
#include "game/Common/widgets.h"
#include "game/Scene/doors.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace story {
namespace {

constexpr int filmTag = 99999;
constexpr double captionFade = .4;

class FilmLayer : public Screen {
public:
    FilmLayer(std::function<void()> done, std::function<void()> skipped)
        : Screen("FilmLayer"), done(std::move(done)), music(Stage::current().sound.music()) {
        priority = ENUM_TOUCH_LEVEL_HEROTALK;
        Node& skip = onTap("Button_skip", [this, skipped] { end(skipped); });
        skip.visible = bool(skipped);
        fillScreen(widget("Panel_clip"));
    }

    void play(std::size_t number) {
        auto& clips = table("film").rows();
        if (number >= clips.size()) return end(done);
        TableRow row = clips[number];
        if (number + 1 < clips.size())
            Stage::current().figures.load({std::string(clips[number + 1].text("fileName"))});
        // The last clip shows the lord; its second animation is for female lords.
        int movement = number + 1 == clips.size() && server_mainDB->gender != 1;
        auto& caption = widget<Label>("Label_caption");
        caption.setText("");
        Figure& clip = GetAnimationByName(
            widget("Panel_clip"), row.text("fileName"), movement, {}, [this, number] { play(number + 1); });
        clip.onEvent = [&caption, row](const std::string& event, const std::string&) {
            if (event == "playbgm") AudioUtil::current().playBgm("audio/cg/music_pt.mp3", false);
            if (event != "bo") return;
            caption.setText(row.text("m_Text"));
            caption.opacity = 0;
            caption.run(fadeIn(captionFade));
        };
    }

    void end(std::function<void()> then) {
        music.empty() ? Stage::current().sound.stopMusic() : AudioUtil::current().playBgm(music);
        remove();
        callBack(then);
    }

private:
    std::function<void()> done;
    std::string music; ///< the music that played before the film
};

} // namespace

void playCg(Life& opener, std::function<void()> done, std::function<void()> skipped) {
    DelelteCg();
    auto then = opener.guard([done = std::move(done)] { callBack(done); });
    if (skipped) skipped = opener.guard(std::move(skipped));
    auto* film = showScreen<FilmLayer>(filmTag, then, std::move(skipped));
    if (!film) return then();
    removeWhenEnded(opener, *film);
    film->play(0);
}

void DelelteCg() {
    if (auto* film = openScreen<FilmLayer>(filmTag)) film->end({});
}

} // namespace story
