// Keeps the parts of a screen at the edges of what is visible, on wider and on higher screens too. The layout
// says where by the names of its panels, which stand at 0,0:
//
//     Edge_top_left  Edge_top  Edge_top_right  Edge_bottom_left  Edge_bottom  Edge_bottom_right
#pragma once

#include "engine/node.h"

/// For as long as the screen lives.
void holdAtEdges(engine::Node& screen);
