// The numbers that rise from a fighter: damage, healing, engine.
#pragma once

#include <memory>
#include <string_view>

#include "engine/label.h"

/// In a number font. Wherever it is hung it swells, rises, fades and removes itself.
std::unique_ptr<engine::Label> risingNumber(std::string_view text, std::string_view font, engine::Vec place);
