// The lord's progress in the tutorial. Screens send their requests as always; PostPacket() turns one into the
// report that a stage is finished.
#pragma once

#include "game/Base/life.h"

enum Enum_NewGuide_Type : int {
    Enum_NewGuide_Type_1 = 1, ///< opening film, tour and first battle
    Enum_NewGuide_Type_2,     ///< a draw for silver in the tavern
    Enum_NewGuide_Type_3,     ///< a draw for gold in the tavern
    Enum_NewGuide_Type_4,     ///< a general put into position 2 of the formation
    Enum_NewGuide_Type_5,     ///< a general put into position 3 of the formation
    Enum_NewGuide_Type_6,     ///< an item used
    Enum_NewGuide_Type_7,     ///< a general's level raised
    Enum_NewGuide_Type_8,     ///< a daily mission claimed
    Enum_NewGuide_Type_9,     ///< another daily mission claimed
    Enum_NewGuide_Type_10,    ///< a battle at the first point of the campaign
    Enum_NewGuide_Type_11,    ///< a battle at the second point of the campaign
    Enum_NewGuide_Type_12,    ///< a battle at the third point of the campaign
    Enum_NewGuide_Type_13,    ///< a main mission claimed
    Enum_NewGuide_Type_14,    ///< equipment put on
    Enum_NewGuide_Type_15,    ///< equipment strengthened
};

/// The stage after the last one that the server has accepted; above 15 when the tutorial is over.
int GetCurServerProcess();
/// Whether the tutorial is still running for this lord.
bool GetBGuide();

/// Reports that a stage is finished. Stage 1 is reported at once. For any other stage, the next request that
/// belongs to it is sent as the report, and still gets its usual reply. Once `life` has ended, no request is
/// changed into a report any more.
void PostPacket(Life& life, Enum_NewGuide_Type stage);
