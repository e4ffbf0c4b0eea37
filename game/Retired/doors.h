// What the client still carries and no player reaches: screens and modules that newer ones have replaced.
// Only the developer's menu opens them. In unused/ lies what living features can do and nothing asks of them.
#pragma once

#include <vector>

#include "game/Test/entry.h"

namespace retired {

std::vector<developer::Entry> entries();

} // namespace retired
