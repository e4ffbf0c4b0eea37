// The ribbon in the corner of something that is for sale.
#pragma once

#include "game/Common/view.h"

/// Shows a ribbon on `Image_mark`. `mark`: the ribbon's number in the tables, from 1; any other number hides
/// `Image_mark`.
void showCornerMark(View card, Count mark);
