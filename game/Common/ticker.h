// A text that is too long for its place runs through it from right to left, without end.
//
//     panel 20,500 w=250 h=30 clip
//         caption Label_news 0,15 left
//
//     ShowScrollowLayer(widget<Label>("Label_news"), text);
#pragma once

#include <string_view>

#include "engine/label.h"

/// The label stands by its left edge in a panel that clips.
void ShowScrollowLayer(engine::Label& label, std::string_view text);
