// The first page of the legion's panel: who the legion is, whom it admits, what it has to say, who holds its
// posts, and the way out of it. What the lord may touch follows his rank.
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

    /// Asks for all that it shows.
    void open();

private:
    void showLegion();
    void showRanks();
    void change(CorpsSettingKind kind, const std::string& value);
    void editOnTap(engine::Node& button, engine::TextField& field, CorpsSettingKind kind);
    void explainOnHold(engine::Node& icon, CorpsOfficial post);

    Life& life;
};

/// Asks whether the legion is really to end, and ends it.
void offerToDisband(Life& opener);

} // namespace legion
