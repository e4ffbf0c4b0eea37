// How the game speaks to the player: short texts that come and go, dialogs that want an answer, and the
// overlay that blocks the screen while an answer is on its way. The texts of tips are rows of the `message`
// table.
#pragma once

#include <string>

#include "engine/geometry.h"
#include "engine/node.h"
#include "engine/scheduler.h"
#include "game/Base/prompts.h"

/// Says all this on the running scene, above every screen.
class Tips : public Prompts {
public:
    void tip(TipId tip, std::vector<std::string> arguments = {},
             std::function<void(bool)> answered = {}) override;
    void toast(const std::string& text, double seconds = 2) override;
    void waiting(bool shown) override;

private:
    engine::Handle<engine::Node> overlay;
    bool shown = false; ///< or about to be, on the next scene
    engine::Timer later;
};

/// A text with a button "确定", which calls back; closing the dialog does not. Another one takes its place.
void createOkTipLayer(const std::string& text, std::function<void()> done = {});
/// The open one, or nullptr; and away with it, without its callback.
engine::Node* GetGuideTipsOK();
void DeleteGuideTipsOK();

/// A gain that rises from a place and fades: "生命 +12".
void popText(const std::string& text, engine::Colour colour, engine::Vec place, float size = 25);
