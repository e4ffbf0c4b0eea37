// The lord's two home scenes: his city, and his legion's town, which is pushed over the city. The one that he
// entered last is the host: features open their screens on it, the map of the country war included.
#pragma once

#include "game/Common/StackScene.h"

class HomeScene : public StackScene {
public:
    enum class Kind { City, Town };

    ~HomeScene() override;
    /// The home scene that the lord entered last, even while a battle covers it; nullptr before the login.
    static HomeScene* host();

    /// The controls in front of the buildings. The chat strip is added to them, in the lower left corner.
    virtual engine::Node& GetControlUI() = 0;

    const Kind kind;

protected:
    explicit HomeScene(Kind kind) : kind(kind) {}
    void onSceneEvent(engine::SceneEvent event) override;

    Life life;

private:
    void SetCurParent();
    void stopHosting();

    bool entered = false;
};

/// Returns false only if the home scene that the lord entered last is his legion's town.
bool GetCurParent();
/// Returns the player to his city: closes all screens over the current home scene, and the legion's town if
/// he is there.
void backToCity();

/// Published when a home scene has been entered: `first` is true when the scene is new, and false when the
/// player returns to it from a scene that covered it. The client's own listeners are in client.cpp.
inline engine::Signal<HomeScene&, bool /*first*/> homeEntered;
