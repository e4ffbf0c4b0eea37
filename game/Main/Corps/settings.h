// The first page of the legion's panel: name and icon, admission, description and notice, officers, and a
// button to leave or disband. The lord's rank decides what he can change.
#pragma once

#include <string>

#include "engine/textfield.h"
#include "game/Base/life.h"
#include "game/Common/view.h"
#include "game/serverDB/corps.h"

namespace legion {

class SettingsPage : View {
public:
    SettingsPage(View page, Life& panel);
    SettingsPage(const SettingsPage&) = delete;

    /// Requests the legion's record and its members.
    void open();

private:
    void showLegion();
    void showRanks();
    void change(CorpsSettingKind kind, const std::string& value);
    void editOnTap(engine::Node& button, engine::TextField& field, CorpsSettingKind kind);
    void explainOnHold(engine::Node& icon, CorpsOfficial post);

    Life& life;
};

/// Asks whether to disband the legion, and disbands it if the lord agrees.
void offerToDisband(Life& opener);

} // namespace legion
