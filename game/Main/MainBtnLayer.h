// The ring of buttons in the lower right corner: formation, generals, bag and missions, behind one button
// that folds it. The city shows it open; screens from which one wants to go on carry a folded one of their
// own:
//
//     createMainBtnLayer(*this);
#pragma once

#include "game/Common/screen.h"

class MainBtnLayer : public Screen {
public:
    explicit MainBtnLayer(bool folded = true);

    void SetRootBtnState(bool folded); ///< at once
    bool GetRootBtnState() const { return folded; }
    void toggle(); ///< as its button does

protected:
    void happened(engine::SceneEvent event) override;

private:
    void showGround();

    engine::Node &ring, &ground; ///< the buttons, and what lies behind them: a tap on it folds the ring
    bool ofScreen;               ///< of a screen, not of the city
    bool folded;
};

/// Gives a screen a folded ring, in place of the one that it has.
void createMainBtnLayer(engine::Node& screen);
