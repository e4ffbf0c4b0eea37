// The tutorial. A stage is reported in place of the request that the player would have sent: the report is
// answered as that request, and the stage counts as done when that succeeds.
#include "server/answers/tutorial.h"

#include <algorithm>

#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/mission.h"
#include "server/answers.h"
#include "server/guest.h"

static constexpr std::size_t mainLineClaim = 12; ///< as stages travel, from 0
static constexpr std::pair<MissionId, int> dailyClaims[] = {{MissionId(3), 7}, {MissionId(4), 8}};
static constexpr GeneralId guardian{7004};

const AnyRequest* meantBy(const AnyRequest& request, Body body) {
    auto* action =
        &request == &Packet_SetNewGuide ? SetNewGuide::actionOf(body.next<std::size_t>()) : nullptr;
    return action ? action : &request;
}

bool tutorialWillClaim(const Player& player, MissionId mission) {
    return std::ranges::any_of(dailyClaims, [&](const auto& claim) {
        return claim.first == mission && player.main.Guide >> claim.second == 0;
    });
}

/// What the request itself would have carried.
static Body argumentsOf(std::size_t stage, Body& report) {
    const AnyRequest* action = SetNewGuide::actionOf(stage);
    if (action == &Packet_GetReceiveMissionNormalData)
        return Body({int(stage == mainLineClaim ? Mission_MainLine : Mission_Daily), report.next<Count>()});
    if (action != &Packet_BattleEnd) return report;
    // The tutorial leads on to the next point even after a defeat. Braces keep the order of the reading.
    return Body({report.next<Count>(), report.next<Count>(), std::max<Count>(report.next<Count>(), 0)});
}

static const Feature feature([](Answers& answers) {
    answers.on(Packet_SetNewGuide, [&answers](Guest& guest, Body& body) -> Reply {
        auto stage = body.next<std::size_t>();
        if (stage >= SetNewGuide::stages) return {};
        Player& player = *guest.player;
        Reply out;
        if (const AnyRequest* action = SetNewGuide::actionOf(stage)) {
            Body arguments = argumentsOf(stage, body);
            out = (*answers.find(action->type, action->id))(guest, arguments);
            out.like = action;
        }
        if (!out.body.empty() && out.body[0] != engine::Json(1)) return out;
        // The first stage's report has no reply: nobody notices when it is lost with the line.
        if (player.main.Guide == 0 && !player.generals.GetIsHaveWJ(guardian)) player.addGeneral(guardian);
        player.main.Guide |= Count(1) << stage;
        return out;
    });
});
