// Updates are checked and installed by the current class Updates, which also verifies their signatures.
#include "game/Retired/login.h"

#include <fmt/format.h>

#include "game/Common/widgets.h"
#include "game/Session/session.h"

using namespace engine;

namespace retired {

namespace {

constexpr int stepTag = 1;
constexpr float bladeStart = 100, bladeStep = 9.2f, bladeHeight = 110;

Updates& updates() { return Session::current().updates; }

class InputUserLayer : public Popup {
public:
    InputUserLayer(Life& opener, Typed typed) : Popup(opener, "InputUserLayer", "Panel_Login_in") {
        for (const char* button : {"Button_login", "Button_reg_user", "Button_close"})
            onTap(button, [this, typed] {
                remove();
                typed(widget<TextField>("Image_user").text(), widget<TextField>("Image_password").text());
            });
    }
};

class RegisterLogin : public Popup {
public:
    explicit RegisterLogin(Life& opener) : Popup(opener, "RegisterLogin", "img_registerBG") {
        onTap("btn_registerLogin", [] {});
        onTap("btn_register_close", [this] {
            remove();
            if (!server_mainDB) Session::current().scenes.showLogin(false);
        });
    }
};

} // namespace

AutoUpdateLayer::AutoUpdateLayer(std::string_view list)
    : Screen("Image/AutoUpdateLayer.json"), versions(readVersions(list)) {
    updates().ShowDownLoadLayer = life.guard([this](Count, Count, Updates::Report report) {
        if (report != Updates::Report::Ready && report != Updates::Report::Progress) remove();
    });
    std::string address = GetUpdateUrl();
    if (!address.empty()) updates().CheckUpdate(address);

    onTap("Button_Cancel", [] { Stage::current().end(); });
    onTap("Button_Confrim", [this, nothingToFetch = address.empty()] {
        setShown("Image_Progress", true);
        setShown("Panel_ConfrimUpdate", false);
        nothingToFetch ? run(sequence(wait(1), removeSelf())) : updates().StartUpdate();
    });
}

std::string AutoUpdateLayer::getUpdateVer() {
    current = versions.empty() ? Version{} : versions.front();
    if (!versions.empty()) versions.erase(versions.begin());
    return current.name;
}

std::string AutoUpdateLayer::GetUpdateUrl() {
    return getUpdateVer().empty() ? "" : updates().addressOf({current});
}

void createInputUserUI(Life& opener, Typed typed) {
    showPopup<InputUserLayer>(opener, layerNLogin_Tag, std::move(typed));
}

void createRegisterLogin(Life& opener) { showPopup<RegisterLogin>(opener, layerNLogin_Tag); }

LoadingLayer::LoadingLayer()
    : Screen("Image/LoadingLayer.json"),
      blade(widget("Edge_bottom").add<Sprite>("Image/imgres/loading/blade_1.png")) {
    constexpr int frames = 3;
    visible = false;
    fillScreen(widget("Image_12"));
    setShown("Image_Bar_Bg", true);
    blade.position = {bladeStart, bladeHeight};
    blade.run(every(.1, [this, frame = 1]() mutable {
        frame = frame % frames + 1;
        blade.setPicture(fmt::format("Image/imgres/loading/blade_{}.png", frame)); // {} = 1..3
    }));
}

void LoadingLayer::SetResTable(std::vector<std::string> all, std::size_t count) {
    batch.restart();
    pictures = std::move(all);
    enough = count;
    started = loaded = 0;
    percent = 0;
}

void LoadingLayer::Show(bool shown, bool resumes) {
    visible = shown;
    stop(stepTag);
    if (resumes) enough = 0;
    if (shown) run(every(0, [this] { step(); }), stepTag);
}

void LoadingLayer::step() {
    if (started < pictures.size())
        Stage::current().pictures.load(
            std::vector{pictures[started++]}, batch.guard([this](const std::string&) { ++loaded; }));
    if (std::size_t(percent) * pictures.size() < loaded * 100 || pictures.empty()) ++percent;
    widget<LoadingBar>("bar_progress").percent = float(percent);
    blade.position.x = bladeStart + bladeStep * float(percent);
    if (percent < 100 && (!enough || started < enough)) return;
    stop(stepTag);
    callBack(done);
}

} // namespace retired
