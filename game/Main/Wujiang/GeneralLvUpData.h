// Generals pay for their levels from a pool of experience that belongs to the lord.
#pragma once

#include "game/Main/Wujiang/training.h"
#include "game/serverDB/lord.h"

namespace generals {

/// The experience that a general needs to get from `level` to the next. The lord needs the same for his own
/// level.
Count GetNeedExp(int level);
/// The experience that a general at `level` needs to gain `more` + 1 levels.
Count CalcNeedExpByIncLv(int level, int more);

inline Count GetGeneralExpPool() { return server_mainDB->GeneralExpPool; }
/// The nominal size of the lord's pool of experience at this level. The pool can hold more than that.
Count GetGeneralMaxExpPool(int lordLevel);

/// What prevents a general at `level` from buying `levels` more. If the lord lacks both the experience and
/// the level, returns Cost.
Obstacle CheckNeed(int level, int levels, const MainDataRecord& lord);

/// The attributes that a general gains with this number of levels, as the page shows them. The server
/// calculates the real gains.
AttrGains GetAddAttrValue(int levels, int turn);

} // namespace generals
