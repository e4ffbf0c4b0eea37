// A notice that pops up in the middle of the screen, rises, fades and removes itself.
#pragma once

#include <string>

#include "game/Common/screen.h"

namespace notices {

class NoticeSTiplayer : public Screen {
public:
    /// `lingers`: seconds from the start of the fade until the notice removes itself.
    explicit NoticeSTiplayer(const std::string& text, double lingers = 2.5);

protected:
    /// Wraps the current text if it is too wide, and resizes the background strip to fit it.
    void fitStrip();

    engine::Label& label = widget<engine::Label>("Label_Notice");
};

} // namespace notices
