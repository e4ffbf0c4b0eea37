// The switches for sounds and music. Each change is saved at once.
#include "game/Audio/AudioUtil.h"
#include "game/Common/popup.h"
#include "game/Main/UserSetting/dialogs.h"

namespace profile {

namespace {

constexpr int systemTag = 103;

class UserSettingSystem : public Popup {
public:
    explicit UserSettingSystem(Life& opener) : Popup(opener, "UserSettingSystem", "img_window", "btn_close") {
        onTap("img_sound", [this] { audio.setSoundEffect(!audio.soundEffectOpen()), showSwitches(); });
        onTap("img_music", [this] { audio.setBgm(!audio.bgmOpen()), showSwitches(); });
        // The buttons for the blacklist and gift codes do nothing: the servers do not support them yet.
        for (auto button : {"img_hmd", "img_dh"}) {
            setGrey(button, true);
            onTap(button, [] {});
        }
        showSwitches();
    }

private:
    void showSwitches() {
        bool sound = audio.soundEffectOpen(), music = audio.bgmOpen();
        subview("img_sound").setPicture("img_icon", sound ? "mark/sound-open" : "mark/sound-close");
        subview("img_sound").setText("Label_state", sound ? "音效：开" : "音效：关");
        subview("img_music").setPicture("img_icon", music ? "mark/music-open" : "mark/music-close");
        subview("img_music").setText("Label_state", music ? "音乐：开" : "音乐：关");
    }

    AudioUtil& audio = AudioUtil::current();
};

} // namespace

void ShowSystemLayer(Life& opener) { showPopup<UserSettingSystem>(opener, systemTag); }

} // namespace profile
