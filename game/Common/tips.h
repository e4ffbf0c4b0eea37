// How the game speaks to the player: short texts that come and go, dialogs that want an answer, and the
// overlay that blocks the screen while an answer is on its way. The texts of tips are rows of the `message`
// table.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/geometry.h"
#include "engine/node.h"
#include "game/Base/prompts.h"

/// Says all this on the running scene, above every screen. What was said to nobody in particular follows the
/// player when the scene changes.
class Tips : public Prompts {
public:
    Tips();

    void tip(TipId tip, std::vector<std::string> arguments = {},
             std::function<void(bool)> answered = {}) override;
    void question(Life& life, TipId tip, std::vector<std::string> arguments,
                  std::function<void(bool)> answered) override;
    void toast(const std::string& text) override;
    void waiting(bool shown) override;

private:
    engine::Node* show(TipId tip, const std::vector<std::string>& arguments,
                       std::function<void(bool)> answered);
    void follow(engine::Node& node);

    engine::Handle<engine::Node> overlay;
    /// Holds what is between two scenes.
    std::shared_ptr<engine::Node> luggage = std::make_shared<engine::Node>();
    engine::Subscription arrived;
};

/// A text with a button "确定", which calls back; closing the dialog does not. Another one takes its place.
void createOkTipLayer(Life& opener, const std::string& text, std::function<void()> done = {});
/// The open one, or nullptr; and away with it, without its callback.
engine::Node* GetGuideTipsOK();
void DeleteGuideTipsOK();

/// A gain that rises from a place and fades: "生命 +12".
void createPopTipLayer(const std::string& text, float size, engine::Colour colour, engine::Vec place);
