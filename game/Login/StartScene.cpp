// The scene is entered a second time when the player comes back from the lord creation screen. It then goes
// straight to the login.
#include "game/Login/StartScene.h"

#include "engine/layout.h"
#include "game/Common/StackScene.h"
#include "game/Common/widgets.h"
#include "game/Login/LoginLayer.h"
#include "game/Session/session.h"

using namespace engine;

namespace {

constexpr int layer = 100;

/// A button to try again, instead of a login form: for players who log in through the SDK of an app store,
/// and for everybody until the gateway has replied to the check for updates.
struct ChannelLogin : Screen {
    explicit ChannelLogin(std::function<void()> tryAgain) : Screen("ChannelLogin") {
        onTap("btn_login", std::move(tryAgain));
    }
};

} // namespace

StartScene::StartScene(Begin begin) : begin(begin) {
    if (auto landscape = Layout::load("publish/Scene_denglu.json"))
        fillScreen(add(std::move(landscape), 0, 1));
}

void StartScene::onSceneEvent(SceneEvent event) {
    Scene::onSceneEvent(event);
    if (event == SceneEvent::Enter) enter();
}

void StartScene::enter() {
    switch (std::exchange(begin, Begin::Login)) {
        case Begin::Updates:
            run(sequence(wait(.1), call([] { Session::current().updates.CheckBNeedUpdate(); })));
            break;
        case Begin::ForcedOut: ShowCommonTips(sceneLife(), TipId(1483), {}, [this](bool) { login(); }); break;
        case Begin::Login: login();
    }
}

void StartScene::login() {
    auto& session = Session::current();
    bool failed = session.network.returnedToLogin();
    if (session.updates.due()) {
        replaceChild(
            std::make_unique<ChannelLogin>([&session] { session.network.OnNetConnect(false); }), layer);
        return;
    }
    if (session.data.g_SDK_Version != 0) {
        replaceChild(std::make_unique<ChannelLogin>([&session] { session.login.SdkLogin(); }), layer);
        // After a failed login, an immediate retry would fail as well. The player retries with the button.
        if (!failed) session.login.SdkLogin();
        return;
    }
    // If the login screen is already open, the account and the list of servers may have changed since.
    if (auto* screen = child<LoginLayer>(layer)) {
        screen->updateSelectServerName();
        return screen->UpdateAccount();
    }
    if (auto screen = std::make_unique<LoginLayer>(); screen->hasAllWidgets())
        replaceChild(std::move(screen), layer);
}
