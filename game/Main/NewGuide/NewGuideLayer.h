// What lies over the city while the tutorial runs: it takes every touch, and hands only a tap at its finger
// on to the widget below. Nothing can be dragged through it, so no list or page moves away from the finger.
#pragma once

#include "game/Common/screen.h"

namespace tutorial {

class NewGuideLayer : public Screen {
public:
    bool hit(engine::Vec point) const override;
    void touched(const engine::Touch& touch) override;

protected:
    NewGuideLayer();

    /// To be called in every frame. The finger comes once the widget stands still and nothing covers it;
    /// false until then. Unless it `handsOn`, the widget hears nothing of the tap.
    bool AddGuideIcon(Node& widget, bool handsOn);
    void DeleteGuideIcon();
    /// Whether all around the finger darkens when the player hesitates.
    void setDusk(bool falls) { dusk.visible = falls; }
    /// The player has tapped at the finger; the widget hears of it next.
    virtual void tapped() = 0;

    /// The server or the player is being asked something, and everything waits for the answer.
    bool waiting() const;

private:
    /// Who would get a touch if this layer were not there.
    Node* takerAt(engine::Vec point);
    bool atFinger(engine::Vec point) const;

    Node &pointer, &dusk;
    engine::Handle<Node> target;
    engine::Handle<Node> taker;   ///< who takes touches for the target: itself, its list, the city's view
    engine::Handle<Node> pressed; ///< the taker, while the player's finger is down
    engine::Rect lastSeen;        ///< the target on the stage, a frame ago
    int stillFor = 0;             ///< frames
    bool down = false;
};

} // namespace tutorial
