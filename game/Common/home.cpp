// Closing the legion's town enters the city again, which then becomes the host (see home.h).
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
