// The ribbon in the corner of something that is for sale.
#pragma once

#include "game/Common/view.h"

/// Shows the ribbon with this number (from 1, as tables have it) on `Image_mark`; any other number hides it.
void showCornerMark(View card, Count mark);
