// What the lord's own screen opens over itself. Each closes with its opener.
#pragma once

#include "engine/node.h"
#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace profile {

void ShowChangeHeadImageLayer(Life& opener);
void ShowChangeImageLayer(Life& opener);
void ShowChangeNameLayer(Life& opener);
void ShowSystemLayer(Life& opener);

/// A general or a job, standing, in place of who stood there.
void showFigure(engine::Node& place, GeneralId general);

} // namespace profile
