// The strip with the latest lines, in the lower left corner of what is visible. Every scene has its own.
#pragma once

#include "engine/scroll.h"
#include "game/Common/screen.h"

namespace chat {

class ChatShowLayer : public Screen {
public:
    ChatShowLayer();

protected:
    void happened(engine::SceneEvent event) override;

private:
    void place();
    void UpDateChatList();
    void toggle();

    engine::ListView& list = widget<engine::ListView>("ListView_Chat");
    bool m_pShowChatFrame = false; ///< it is expanded
};

} // namespace chat
