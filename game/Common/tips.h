// Shows messages to the player: short texts that disappear by themselves, dialogs with buttons, and the
// overlay that blocks the screen while a request is unanswered. The texts of tips are rows of the `message`
// table.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/geometry.h"
#include "engine/node.h"
#include "game/Base/prompts.h"

/// Shows messages on the running scene, in front of every screen. Messages that belong to no screen stay
/// visible when the scene changes.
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
    /// Holds messages on their way from one scene to the next.
    std::shared_ptr<engine::Node> inTransit = std::make_shared<engine::Node>();
    engine::Subscription arrived;
};

/// Shows a text with a button "确定" that calls `done`; closing the dialog does not call it. Replaces an
/// older dialog of this kind.
void createOkTipLayer(Life& opener, const std::string& text, std::function<void()> done = {});
/// The open dialog of createOkTipLayer(), or nullptr. Deleting it does not call `done`.
engine::Node* GetGuideTipsOK();
void DeleteGuideTipsOK();

/// Shows a short text at `place`, such as "生命 +12", that rises and fades.
void createPopTipLayer(const std::string& text, float size, engine::Colour colour, engine::Vec place);
