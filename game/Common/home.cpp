// The host is the home scene that was entered last: the lord's city or his legion's town. Closing the town
// enters the city, which is then the host again.
#include "game/Common/home.h"

using namespace engine;

static HomeScene* hosting = nullptr;

HomeScene::~HomeScene() { stopHosting(); }
HomeScene* HomeScene::host() { return hosting; }
void HomeScene::SetCurParent() { hosting = this; }

void HomeScene::stopHosting() {
    if (hosting == this) hosting = nullptr;
}

void HomeScene::onSceneEvent(SceneEvent event) {
    StackScene::onSceneEvent(event);
    if (event == SceneEvent::Enter) SetCurParent();
    if (event == SceneEvent::EnterTransitionFinish) homeEntered.publish(*this, !std::exchange(entered, true));
    if (event == SceneEvent::Cleanup) stopHosting();
}

bool GetCurParent() { return !hosting || hosting->kind == HomeScene::Kind::City; }

void backToCity() {
    HomeScene* home = hosting;
    if (!home) return;
    home->closeScreens();
    if (home->kind == HomeScene::Kind::Town && home->onStage()) Stage::current().pop();
}
