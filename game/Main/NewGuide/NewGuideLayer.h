// Covers the city while the tutorial runs, and passes on only taps at the finger. Nothing can be dragged, so
// no list or page moves away from the finger. While a tip with buttons is open, all touches pass.
#pragma once

#include "game/Common/screen.h"

namespace tutorial {

class NewGuideLayer : public Screen {
public:
    bool hit(engine::Vec point) const override;
    void touched(const engine::Touch& touch) override;

protected:
    NewGuideLayer();

    /// Points the finger at a widget. Call this in every frame: the finger appears once the widget has
    /// stopped moving. Returns whether the finger is visible. If `passesTap` is set, the widget gets the
    /// player's tap, and the finger is hidden while something covers the widget.
    bool AddGuideIcon(Node& widget, bool passesTap);
    void DeleteGuideIcon();
    /// Sets whether everything around the finger darkens when the player hesitates.
    void setDusk(bool on) { dusk.visible = on; }
    /// Called when the player taps at the finger, just before the widget gets the tap.
    virtual void tapped() = 0;

    /// Whether the waiting overlay or a question to the player is open.
    bool waiting() const;

private:
    /// The node that would get a touch at `point` if this layer did not exist.
    Node* receiverAt(engine::Vec point);
    bool atFinger(engine::Vec point) const;

    Node &pointer, &dusk;
    engine::Handle<Node> target;
    /// The node that receives touches at the target: the target itself, its list, or the city's scroll view.
    /// If `passes` is false, this is the target itself or null.
    engine::Handle<Node> receiver;
    engine::Handle<Node> pressed; ///< the receiver, while the player's finger is down
    engine::Rect lastSeen;        ///< the target's bounding box one frame ago, or just before it was pressed
    int stillFor = 0;             ///< number of frames for which the target has not moved
    bool down = false;
    bool passes = false; ///< whether the target gets the player's tap; if not, it is only drawn as pressed
};

} // namespace tutorial
