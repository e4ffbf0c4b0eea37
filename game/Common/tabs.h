// A choice of one among several widgets: tabs, radio buttons, heads, cards. A check box shows by itself that
// it is chosen; anything else shows its child named "chosen", if the layout gives it one.
//
//     Tabs tabs{{&widget("box_xh_bi"), &widget("box_zb_bi")}, [this](int tab) { show(tab); }};
//     tabs.mayOpen = [](int tab) { return tab != pills || openOrTold(eVipFunction_23, "武将丹药"); };
//     tabs.choose(0);
#pragma once

#include <functional>
#include <vector>

#include "engine/node.h"

class Tabs {
public:
    Tabs(std::vector<engine::Node*> widgets, std::function<void(int tab)> chosen);
    Tabs(const Tabs&) = delete;

    /// Asked first, and tells the player why not; then the choice stays as it was.
    std::function<bool(int tab)> mayOpen;
    bool again = false; ///< a tap on the chosen one calls back too

    /// Does what a tap does: as a rule nothing when this one is chosen already.
    void choose(int tab);
    int chosen() const { return current; } ///< from 0; -1 before the first choice

private:
    void mark();

    std::vector<engine::Node*> widgets;
    std::function<void(int)> callback;
    int current = -1;
};
