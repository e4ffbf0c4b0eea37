// The river at dawn, before which everything up to the login happens: the search for updates, the loading,
// and the account screens.
#pragma once

#include "engine/stage.h"

class StartScene : public engine::Scene {
public:
    enum class Begin {
        Updates,   ///< the game has just started
        Login,     ///< with the account screens, or through the channel's SDK
        ForcedOut, ///< the same, once the player knows that his account is in use elsewhere
    };
    explicit StartScene(Begin begin);

    void happened(engine::SceneEvent event) override;

private:
    void enter();
    void login();

    Begin begin;
};
