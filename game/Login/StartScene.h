// The first scene, with a river at dawn. Updates, loading and the login screen are shown in front of it.
#pragma once

#include "engine/stage.h"

class StartScene : public engine::Scene {
public:
    enum class Begin {
        Updates,   ///< the game has just started: look for updates
        Login,     ///< show the login screen, or log in through the app store's SDK
        ForcedOut, ///< like Login, after telling the player that his account is in use elsewhere
    };
    explicit StartScene(Begin begin);

    void onSceneEvent(engine::SceneEvent event) override;

private:
    void enter();
    void login();

    Begin begin;
};
