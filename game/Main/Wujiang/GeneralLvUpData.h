// Generals buy their levels from one pool of experience, which is the lord's.
#pragma once

#include "game/Main/Wujiang/training.h"
#include "game/serverDB/lord.h"

namespace generals {

/// From this level to the next: for a general, and for the lord himself.
Count GetNeedExp(int level);
/// For the levels from this one to `more` above it, both included.
Count CalcNeedExpByIncLv(int level, int more);

inline Count GetGeneralExpPool() { return server_mainDB->GeneralExpPool; }
/// What the pool of a lord of this level is meant to hold. It may hold more.
Count GetGeneralMaxExpPool(int lordLevel);

/// Whether a general of a level can buy so many more. The pool counts before the lord's level.
Obstacle CheckNeed(int level, int levels, const MainDataRecord& lord = *server_mainDB);

/// What the page says that so many levels bring; what they do bring is the server's matter.
AttrGains GetAddAttrValue(int levels, int turn);

} // namespace generals
