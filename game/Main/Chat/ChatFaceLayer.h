// The emoji keyboard ("faces"). It writes into the draft and stays open until the player taps above it.
#pragma once

#include "engine/textfield.h"
#include "game/Common/popup.h"

namespace chat {

class ChatFaceLayer : public Popup {
public:
    /// `box`: the text box that gets the focus when the player switches to the device's own keyboard.
    ChatFaceLayer(Life& opener, engine::TextField& box);

private:
    void wireFace(int face);
    void arrangeKeys();
};

} // namespace chat
