// One line for each retired screen, in the order of the menu.
#include "game/Retired/doors.h"

namespace retired {

std::vector<developer::Entry> entries() { return {}; }

} // namespace retired
