// A notice that pops up in the middle, rises, fades and removes itself.
#pragma once

#include <string>

#include "game/Common/screen.h"

namespace notices {

class NoticeSTiplayer : public Screen {
public:
    /// It goes so long after its text has begun to fade.
    explicit NoticeSTiplayer(const std::string& text, double lingers = 2.5);

protected:
    /// Lays the strip behind the text as that is now.
    void fitStrip();

    engine::Label& label = widget<engine::Label>("Label_Notice");
};

} // namespace notices
