// The lord's record has a bit for each finished stage. To report a stage, the next request that belongs to it
// is sent as Packet_SetNewGuide instead. Its values are `stage - 1`, followed by those of the original
// request, with two exceptions.
#include <bit>

#include "game/Common/tutorial.h"
#include "game/Network/packet.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/mission.h"
#include "game/Session/session.h"
#include "game/serverDB/lord.h"

static constexpr ItemId firstPill{208};

int GetCurServerProcess() { return int(std::bit_width(std::uint64_t(server_mainDB->Guide))) + 1; }

bool GetBGuide() {
    return Session::current().data.OPEN_GUIDE && GetCurServerProcess() <= Enum_NewGuide_Type_15;
}

void PostPacket(Life& life, Enum_NewGuide_Type stage) {
    AnyRequest* action = SetNewGuide::actionOf(std::size_t(stage - 1));
    if (!action) return Packet_SetNewGuide.send({stage - 1, {}});
    action->rewriteNext(life, [stage, action](NetPacket& packet) {
        auto& values = packet.body;
        if (action == &Packet_GetReceiveMissionNormalData)
            values.erase(values.begin()); // the stage implies the kind of mission
        if (action == &Packet_UseItem) values.push_back(firstPill.value);
        values.insert(values.begin(), stage - 1);
        packet.type = Packet_SetNewGuide.type;
        packet.id = Packet_SetNewGuide.id;
    });
}
