// The two scenes in which the lord is at home: his city, and the town of his legion, which is pushed over it.
// The one that he entered last hosts the features' screens, and the map of the country war as one of them.
#pragma once

#include "game/Common/StackScene.h"

class HomeScene : public StackScene {
public:
    enum class Kind { City, Town };

    ~HomeScene() override;
    /// The host, also while a battle covers it; nullptr before the login.
    static HomeScene* host();

    /// What lies over its buildings; the chat strip hangs on it, in the lower left corner.
    virtual engine::Node& GetControlUI() = 0;

    const Kind kind;

protected:
    explicit HomeScene(Kind kind) : kind(kind) {}
    void happened(engine::SceneEvent event) override;

    Life life;

private:
    void SetCurParent();
    void resign();

    bool entered = false;
};

/// True while the city is the host, false while the town is.
bool GetCurParent();
/// Closes the screens of the host, and the town if that is the host: the lord stands in his city.
void backToCity();

/// A home has finished entering: `first` when it was just built, and again after each scene that covered it.
/// The client's listeners stand in client.cpp; a screen listens for as long as it lives.
inline engine::Signal<HomeScene&, bool /*first*/> homeEntered;
