// The ribbon in the corner of something that is for sale.
#pragma once

#include "game/Common/view.h"

/// On `Image_mark`, by the number that the tables give it, from 1; any other number hides it.
void showCornerMark(View card, Count mark);
