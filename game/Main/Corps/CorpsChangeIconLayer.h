// The popup in which a legion's icon is picked. The screen that opened it handles the choice and decides
// whether the popup closes: a founder's choice is only remembered, an officer's is sent to the server.
#pragma once

#include "game/Common/popup.h"

namespace legion {

class CorpsChangeIconLayer : public Popup {
public:
    static constexpr int tag = 104;
    using Picked = std::function<void(ImageId icon)>;
    CorpsChangeIconLayer(Life& opener, Picked picked);

    /// Closes the icon popup if it is open.
    static void close();
};

} // namespace legion
