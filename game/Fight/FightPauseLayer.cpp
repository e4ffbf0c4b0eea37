// The dialog's check box switches music and sound effects together, because a player who wants silence wants
// both off.
#include "game/Fight/FightPauseLayer.h"

#include "game/Audio/AudioUtil.h"
#include "game/Common/popup.h"

using namespace engine;

namespace fight {
namespace {

constexpr int pauseTag = 30;

class FightPauseLayer : public Popup {
public:
    FightPauseLayer(Life& opener, std::function<void()> resume, std::function<void()> quit)
        : Popup(opener, "Image/FightUIPauseLayer.json", "Image_1", "Button_Resume") {
        onTap("Button_Resume", [this, resume = std::move(resume)] { remove(), resume(); });
        onTap("Button_Quit", [this, quit = std::move(quit)] { remove(), quit(); });
        AudioUtil& audio = AudioUtil::current();
        auto& sound = widget<CheckBox>("CheckBox_Sound");
        sound.setSelected(audio.bgmOpen() || audio.soundEffectOpen());
        sound.onChange = [&audio](bool on) {
            audio.setBgm(on);
            audio.setSoundEffect(on);
        };
    }
};

} // namespace

bool CreateFightPauseLayer(Life& opener, std::function<void()> resume, std::function<void()> quit) {
    return showPopup<FightPauseLayer>(opener, pauseTag, std::move(resume), std::move(quit));
}

} // namespace fight
