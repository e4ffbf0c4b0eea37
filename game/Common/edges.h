// Keeps panels of a screen at the edges of the window, whatever its shape. Such a panel is at 0,0 in the
// layout, and its name says which edge it belongs to:
//
//     Edge_top_left  Edge_top  Edge_top_right  Edge_bottom_left  Edge_bottom  Edge_bottom_right
#pragma once

#include "engine/node.h"

/// Every Screen calls it for its layout. Later changes of the window's size are handled too.
void holdAtEdges(engine::Node& layout);
