// Sends the player straight to another feature, by the numbers with which tables name it: the `Go` of
// missions, the `Type` of `dropguide`. Code that knows where it wants to go calls that feature's door.
//
//     ReplaceUI({UI_Shop, 1, 212});           the city's shop, with the finger on item 212
#pragma once

#include <cstdint>
#include <optional>

#include "engine/node.h"

/// With what each takes for parameters.
enum GotoUIType : int {
    UI_NormalFB = 1, ///< chapter and point
    UI_Pata,
    UI_MainJob, ///< the lord's own general
    UI_Wujiang,
    UI_Matrix,
    UI_EliteFB, ///< with any parameter the finger points at the latest open point
    UI_Activity,
    UI_BiWu,
    UI_JiuGuan,    ///< up to 1: the draw for silver; above: for gold
    UI_Dobk,       ///< needs the kind (1 weapons, 2 horses) and the fragment
    UI_Shop,       ///< needs the kind of shop and the item
    UI_Bag,        ///< tab, 1 to 6 as the bag shows them, and grid
    UI_CountryWar, ///< city
    UI_DanYao,     ///< the level of a pill
    UI_Corps,
    UI_Mission, ///< needs the MissionKind
    UI_Vip,
};

struct GoTo {
    GotoUIType id{};
    std::optional<std::int64_t> Cmd_1 = {}, Cmd_2 = {}, Cmd_3 = {}; ///< 0 names nothing to point at
};

/// Whoever is refused is told why, and stays where he is. `Parent`, the screen that sends him, has its touch
/// finished first. The war map needs one, and closes it: the way back from the map does not lead there.
void ReplaceUI(const GoTo& way, engine::Node* Parent = nullptr);
