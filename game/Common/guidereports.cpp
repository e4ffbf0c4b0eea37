// The tutorial's progress is a bit for each stage in the lord's record. A report carries the stage less one,
// and then what the request of its action would have carried.
#include <bit>

#include "game/Common/guide.h"
#include "game/Network/packet.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/luckydraw.h"
#include "game/Network/packet/matrix.h"
#include "game/Network/packet/mission.h"
#include "game/Session/session.h"
#include "game/serverDB/lord.h"

namespace {

constexpr ItemId firstPill{208};

AnyRequest* actionOf(Enum_NewGuide_Type stage) {
    switch (stage) {
        case Enum_NewGuide_Type_1: break;
        case Enum_NewGuide_Type_2:
        case Enum_NewGuide_Type_3: return &Packet_LuckyDraw;
        case Enum_NewGuide_Type_4:
        case Enum_NewGuide_Type_5:
        case Enum_NewGuide_Type_14: return &Packet_ChangeMatrix;
        case Enum_NewGuide_Type_6: return &Packet_UseItem;
        case Enum_NewGuide_Type_7: return &Packet_GeneralUpLevel;
        case Enum_NewGuide_Type_8:
        case Enum_NewGuide_Type_9:
        case Enum_NewGuide_Type_13: return &Packet_GetReceiveMissionNormalData;
        case Enum_NewGuide_Type_10:
        case Enum_NewGuide_Type_11:
        case Enum_NewGuide_Type_12: return &Packet_BattleEnd;
        case Enum_NewGuide_Type_15: return &Packet_StrengthenEquip;
    }
    return nullptr;
}

} // namespace

int GetCurServerProcess() { return int(std::bit_width(std::uint64_t(server_mainDB->Guide))) + 1; }

bool GetBGuide() {
    return Session::current().data.OPEN_GUIDE && GetCurServerProcess() <= Enum_NewGuide_Type_15;
}

void PostPacket(Life& life, Enum_NewGuide_Type stage) {
    AnyRequest* action = actionOf(stage);
    if (!action) return Packet_SetNewGuide.send({stage - 1, {}});
    action->rewriteNext(life, [stage, action](NetPacket& packet) {
        auto& values = packet.body;
        if (action == &Packet_GetReceiveMissionNormalData)
            values.erase(values.begin()); // the stage tells the kind
        if (action == &Packet_UseItem) values.push_back(firstPill.value);
        values.insert(values.begin(), stage - 1);
        packet.type = Packet_SetNewGuide.type;
        packet.id = Packet_SetNewGuide.id;
    });
}
