// The ring of buttons in the lower right corner: formation, generals, bag and missions, behind one button
// that folds it. The city shows it unfolded. Some screens have a folded ring of their own:
//
//     createMainBtnLayer(*this);
#pragma once

#include "game/Common/screen.h"

class MainBtnLayer : public Screen {
public:
    explicit MainBtnLayer(bool folded = true);

    void SetRootBtnState(bool folded); ///< without an animation
    bool GetRootBtnState() const { return folded; }
    void toggle(); ///< with an animation, like a tap on its button

protected:
    void onSceneEvent(engine::SceneEvent event) override;

private:
    void showGround();

    engine::Node &ring, &ground; ///< the buttons, and the backdrop that folds them when tapped
    bool belongsToScreen;        ///< whether the ring belongs to a screen, not to the city
    bool folded;
};

/// Adds a folded ring to a screen, in place of its old one.
void createMainBtnLayer(engine::Node& screen);
