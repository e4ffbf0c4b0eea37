// How far the tutorial has led a lord. A screen on its way asks its messages as always; PostPacket turns the
// request into the report of a stage.
#pragma once

#include "game/Base/life.h"

enum Enum_NewGuide_Type : int {
    Enum_NewGuide_Type_1 = 1, ///< film, tour and first battle
    Enum_NewGuide_Type_2,     ///< a draw for silver
    Enum_NewGuide_Type_3,     ///< one for gold
    Enum_NewGuide_Type_4,     ///< a general into position 2
    Enum_NewGuide_Type_5,     ///< and one into position 3
    Enum_NewGuide_Type_6,     ///< an item used
    Enum_NewGuide_Type_7,     ///< a general's level raised
    Enum_NewGuide_Type_8,     ///< a daily mission claimed
    Enum_NewGuide_Type_9,     ///< another one
    Enum_NewGuide_Type_10,    ///< the first point of the campaign
    Enum_NewGuide_Type_11,    ///< the second
    Enum_NewGuide_Type_12,    ///< the third
    Enum_NewGuide_Type_13,    ///< a mission of the main line claimed
    Enum_NewGuide_Type_14,    ///< equipment put on
    Enum_NewGuide_Type_15,    ///< and strengthened
};

/// The stage after the highest one that the server has accepted: beyond the last when the tutorial is over.
int GetCurServerProcess();
/// Whether the tutorial leads this lord.
bool GetBGuide();

/// Reports a stage. The first is reported at once. For all others, the next request of the stage's action
/// that any screen sends while `life` lasts travels as the report, and is answered as it always is.
void PostPacket(Life& life, Enum_NewGuide_Type stage);
