// The grid from which a legion's icon is picked. What a pick means, and whether it closes the grid, is for
// the opener to say: a founder only chooses, an officer has to ask the server.
#pragma once

#include "game/Common/popup.h"

namespace legion {

class CorpsChangeIconLayer : public Popup {
public:
    using Picked = std::function<void(ImageId icon)>;
    CorpsChangeIconLayer(Life& opener, Picked picked);

    /// Closes the one that is open.
    static void close();
};

} // namespace legion
