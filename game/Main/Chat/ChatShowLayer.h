// The strip with the latest chat lines, in the lower left corner of the visible area. The city, the legion's
// town and the map of the war each have one.
#pragma once

#include "engine/scroll.h"
#include "game/Common/screen.h"

namespace chat {

class ChatShowLayer : public Screen {
public:
    ChatShowLayer();

protected:
    void onSceneEvent(engine::SceneEvent event) override;

private:
    void place();
    void UpDateChatList();
    void expand(bool expanded);

    engine::ListView& list = widget<engine::ListView>("ListView_Chat");
    bool m_pShowChatFrame = false; ///< whether the strip is expanded
};

} // namespace chat
