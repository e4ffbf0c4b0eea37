// The widgets of both dialogs have no names, so each window and its button are found by tag.
#include "game/Retired/FightResult.h"

#include "engine/log.h"
#include "game/Common/popup.h"

namespace retired {
namespace {

struct Dialog {
    const char* layout;
    int tag, window, button;
};
constexpr Dialog victory{"Image/Fight/UI/FightResult_1.json", 100, 3, 6},
    defeat{"Image/Fight/UI/FightResult_2.json", 101, 8, 9};

class FightResult : public Popup {
public:
    FightResult(Life& opener, const Dialog& dialog, std::function<void()> leave)
        : Popup(opener, dialog.layout) {
        Node* window = layout ? layout->child(dialog.window) : nullptr;
        if (Node* button = window ? window->child(dialog.button) : nullptr)
            View(*button).onTap([this, leave = std::move(leave)] {
                engine::log("exit fightScene");
                remove();
                leave();
            });
    }
};

} // namespace

void ShowResultDly(Life& opener, bool won, std::function<void()> leave) {
    const Dialog& dialog = won ? victory : defeat;
    showPopup<FightResult>(opener, dialog.tag, dialog, std::move(leave));
}

} // namespace retired
