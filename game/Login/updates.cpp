// Content updates.
#include "game/Login/updates.h"

#include "game/Common/session.h"

void Updates::check() {}
