// The generals who can be placed at a position. Tapping a general places him and sends the new formation to
// the server. The row of portraits below selects another position.
#pragma once

#include <functional>

#include "engine/scroll.h"
#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Main/Matrix/MatrixLayerLogic.h"

namespace formation {

class MatrixWujiangListLayer : public Screen {
public:
    /// `closing` is called with the selected position when the screen closes.
    MatrixWujiangListLayer(Position position, std::function<void(Position)> closing);

private:
    void select(Position chosen);
    void begin();
    void InitItems();
    void place(Grid general);
    void close();

    Position selected;
    std::function<void(Position)> closing;
    engine::ListView& list = widget<engine::ListView>("ListView_Wujiang");
    Tabs rows; ///< one tab per value of GeneralPos, in the same order
};

} // namespace formation
