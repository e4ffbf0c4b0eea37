// The popup in which a legion's icon is picked. The opener decides what happens then, and whether the popup
// closes: when a legion is founded the icon is only remembered, later it is sent to the server.
#pragma once

#include "game/Common/popup.h"

namespace legion {

class CorpsChangeIconLayer : public Popup {
public:
    using Picked = std::function<void(ImageId icon)>;
    CorpsChangeIconLayer(Life& opener, Picked picked);

    /// Closes the open popup, if any.
    static void close();
};

} // namespace legion
