// The keyboard of faces. It writes into the draft, and stays open until the player taps above it.
#pragma once

#include "engine/textfield.h"
#include "game/Common/popup.h"

namespace chat {

class ChatFaceLayer : public Popup {
public:
    /// `box` is where the device's own keyboard would write.
    ChatFaceLayer(Life& opener, engine::TextField& box);

private:
    void wireFace(int face);
    void layKeys();
};

} // namespace chat
