// Numbers that rise from a fighter: damage, healing, engine points.
#pragma once

#include <memory>
#include <string_view>

#include "engine/label.h"

/// `font` is a number font. Once the number is added to a node it swells, rises, fades and removes itself.
std::unique_ptr<engine::Label> risingNumber(std::string_view text, std::string_view font, engine::Vec place);
