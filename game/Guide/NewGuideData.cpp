// The lord's record has a bit for each stage that the server has accepted.
#include "game/Guide/NewGuideData.h"

#include <bit>
#include <cstdint>

#include "game/Network/packet/login.h"
#include "game/Session/session.h"
#include "game/serverDB/lord.h"

namespace guide {

int currentStage() { return int(std::bit_width(std::uint64_t(server_mainDB->Guide))) + 1; }

bool GetBGuide() { return Session::current().data.OPEN_GUIDE && currentStage() <= Enum_NewGuide_Type_15; }

void PostPacket(int stage, engine::Json::List values) { Packet_SetNewGuide.send({stage - 1, std::move(values)}); }

} // namespace guide
