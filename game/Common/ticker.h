// Scrolls a text through a panel from right to left, over and over.
//
//     panel 20,500 w=250 h=30 clip
//         caption Label_news 0,15 left
//
//     ShowScrollowLayer(widget<Label>("Label_news"), text);
#pragma once

#include <string_view>

#include "engine/label.h"

/// `label` has to be anchored at its left edge, in a panel that clips.
void ShowScrollowLayer(engine::Label& label, std::string_view text);
