// The popups of the profile screen. Each closes with its opener.
#pragma once

#include "engine/node.h"
#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace profile {

void ShowChangeHeadImageLayer(Life& opener);
void ShowChangeImageLayer(Life& opener);
void ShowChangeNameLayer(Life& opener);
void ShowSystemLayer(Life& opener);

/// Shows the standing figure of a general or job, in place of the previous one.
void showFigure(engine::Node& place, GeneralId general);

} // namespace profile
