// Opens another feature by the numbers that tables use for it: `Go` of missions, `Type` of `dropguide`. Code
// with a fixed destination usually calls that feature's door instead.
//
//     ReplaceUI({UI_Shop, 1, 212});           the city's shop, with the guide finger on item 212
#pragma once

#include <cstdint>
#include <optional>

#include "engine/node.h"

/// The features, and the parameters that each takes.
enum GotoUIType : int {
    UI_NormalFB = 1, ///< chapter and point
    UI_Pata,
    UI_MainJob, ///< the lord's own general
    UI_Wujiang,
    UI_Matrix,
    UI_EliteFB, ///< if a parameter is not 0, the guide finger points at the point to be fought next
    UI_Activity,
    UI_BiWu,
    UI_JiuGuan,    ///< 1 or less: the draw for silver; 2 or more: the draw for gold
    UI_Dobk,       ///< needs the kind (1 weapons, 2 horses) and the fragment
    UI_Shop,       ///< needs the kind of shop and the item
    UI_Bag,        ///< tab (1 to 6, in the bag's order) and grid
    UI_CountryWar, ///< city
    UI_DanYao,     ///< the stage of pills to show (id of a row of `danyao`)
    UI_Corps,
    UI_Mission, ///< needs the MissionKind
    UI_Vip,
};

struct GoTo {
    GotoUIType id{};
    /// The parameters that GotoUIType lists. If an id is 0, the guide finger does not appear.
    std::optional<std::int64_t> Cmd_1 = {}, Cmd_2 = {}, Cmd_3 = {};
};

/// Opens a feature. If it is locked, the player is told why and stays where he is. `Parent` is the open
/// screen. If it is given, the feature opens only after the current touch has been handled. UI_CountryWar
/// requires a `Parent` and closes it, so that the player does not return to it from the map.
void ReplaceUI(const GoTo& way, engine::Node* Parent = nullptr);
