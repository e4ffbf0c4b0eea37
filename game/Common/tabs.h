// Lets the player choose one of several widgets: tabs, radio buttons, portraits, cards. The chosen widget is
// ticked if it is a check box, and shows its child named "chosen" if it has one.
//
//     Tabs tabs{{&widget("box_xh_bi"), &widget("box_zb_bi")}, [this](int tab) { show(tab); }};
//     tabs.mayOpen = [](int tab) { return tab != pills || checkUnlocked(eVipFunction_23, "武将丹药"); };
//     tabs.choose(0);
#pragma once

#include <functional>
#include <vector>

#include "engine/node.h"

class Tabs {
public:
    Tabs(std::vector<engine::Node*> widgets, std::function<void(int tab)> chosen);
    Tabs(const Tabs&) = delete;

    /// Returns whether a tab may be chosen. If not, this also tells the player why. Null: all tabs may be
    /// chosen.
    std::function<bool(int tab)> mayOpen;
    bool again = false; ///< whether a tap on the chosen tab calls back too

    /// Does the same as a tap on this tab. If it is already chosen, it calls back only if `again` is set.
    void choose(int tab);
    int chosen() const { return current; } ///< from 0; -1 before the first choice

private:
    void mark();

    std::vector<engine::Node*> widgets;
    std::function<void(int)> callback;
    int current = -1;
};
