// The screen of the formation: a page for each position with its general's figure, the equipment slots of the
// current position, and buttons to replace, equip and strengthen.
#pragma once

#include <array>
#include <optional>

#include "engine/figure.h"
#include "engine/scroll.h"
#include "game/Common/screen.h"
#include "game/Main/Matrix/MatrixLayerLogic.h"

namespace formation {

class MatrixLayer : public Screen {
public:
    explicit MatrixLayer(Position start);

private:
    Position getCurPos() const;
    void turnTo(Position position, double seconds = .3);

    void updataCurView();
    void drawPage(Position position);
    void showPosition();
    void showGeneral(Grid general);
    void drawSlot(Slot slot);
    View slotOf(Slot slot) const;
    void playAttack();

    void openPage(Position position);
    void chooseGeneral(Position position);
    void openSlot(Slot slot);
    void equip();
    void offerStrengthening();
    void ToKeyStrengthen(Position position);

    engine::PageView& pages = widget<engine::PageView>("PageView_Hero");
    /// The general and the figure on each page. A page is redrawn only when its general changes, so that
    /// updates do not interrupt animations.
    struct PageFigure {
        std::optional<std::pair<Grid, GeneralId>> who;
        engine::Handle<engine::Figure> figure;
    };
    std::array<PageFigure, positionCount> pageFigures;
};

} // namespace formation
