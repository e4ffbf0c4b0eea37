// Bubbles of help text beside what was tapped; the next tap anywhere closes them. A bubble's upper left
// corner goes on the point, unless it would leave the screen.
//
//     CreateTipsMessage(1, 0, 2, point);    about the coin 2: a row of `tips`
#pragma once

#include <string_view>

#include "engine/geometry.h"

void CreateTipsMessage(int kind, int part, int position, engine::Vec point);
/// The same with markup of the caller's, wrapped at a width.
void CreateByStr(std::string_view markup, float width, engine::Vec point);
