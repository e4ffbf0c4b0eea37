// The first tutorial: a dark mask with a hole over the button to tap, one button after the other.
#pragma once

#include <memory>
#include <vector>

#include "engine/node.h"

namespace retired {

/// `steps` are rows of `guidedata`. Add the node to the running scene with the tag layerGuide_Tag. It removes
/// itself after the last step.
std::unique_ptr<engine::Node> createManager(std::vector<int> steps);

} // namespace retired
