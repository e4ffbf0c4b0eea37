// The first tutorial: a dark mask with a hole over one button after the other.
#pragma once

#include <memory>
#include <vector>

#include "engine/node.h"

namespace retired {

/// For rows of `guidedata`. Hang it on the running scene under layerGuide_Tag; it ends after its last step.
std::unique_ptr<engine::Node> createManager(std::vector<int> steps);

} // namespace retired
