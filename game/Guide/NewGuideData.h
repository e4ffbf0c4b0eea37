// How far a new lord has come in the tutorial, and the report that takes him a stage further.
#pragma once

#include "engine/json.h"

namespace guide {

/// The three stages that are battles of the first chapter, and the last stage of all.
inline constexpr int Enum_NewGuide_Type_10 = 10, Enum_NewGuide_Type_11 = 11, Enum_NewGuide_Type_12 = 12,
                     Enum_NewGuide_Type_15 = 15;

/// The stage that the lord is at, from 1; beyond the last one when he is through.
int currentStage();
/// The tutorial is leading him.
bool GetBGuide();
/// Reports a stage in place of the request that it stands for. The server answers as if that had been asked,
/// so `expect` its reply first.
void PostPacket(int stage, engine::Json::List values = {});

} // namespace guide
