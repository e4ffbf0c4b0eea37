// The tutorial. In some stages, the client sends only a report of the stage instead of the normal request.
// The server then carries out the normal request and sends its reply. If the request succeeds, the stage is
// done.
#include "server/answers/tutorial.h"

#include <algorithm>

#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/mission.h"
#include "server/answers.h"
#include "server/guest.h"

/// Index of the tutorial stage that claims a main line mission, from 0.
static constexpr std::size_t mainLineClaim = 12;
static constexpr std::pair<MissionId, int> dailyClaims[] = {{MissionId(3), 7}, {MissionId(4), 8}};
static constexpr GeneralId guardian{7004};

const AnyRequest* actualRequest(const AnyRequest& request, Body body) {
    auto* action =
        &request == &Packet_SetNewGuide ? SetNewGuide::actionOf(body.next<std::size_t>()) : nullptr;
    return action ? action : &request;
}

bool tutorialWillClaim(const Player& player, MissionId mission) {
    return std::ranges::any_of(dailyClaims, [&](const auto& claim) {
        return claim.first == mission && player.main.Guide >> claim.second == 0;
    });
}

/// The arguments of the request that the report replaces.
static Body argumentsOf(std::size_t stage, Body& report) {
    const AnyRequest* action = SetNewGuide::actionOf(stage);
    if (action == &Packet_GetReceiveMissionNormalData)
        return Body({int(stage == mainLineClaim ? Mission_MainLine : Mission_Daily), report.next<Count>()});
    if (action != &Packet_BattleEnd) return report;
    // The tutorial continues even after a defeat, so a defeat counts as a victory without stars. Braces
    // guarantee that the values are read in this order.
    return Body({report.next<Count>(), report.next<Count>(), std::max<Count>(report.next<Count>(), 0)});
}

static const Feature tutorialAnswers([](Answers& answers) {
    answers.on(Packet_SetNewGuide, [&answers](Guest& guest, Body& body) -> Reply {
        auto stage = body.next<std::size_t>();
        if (stage >= SetNewGuide::stages) return {};
        Player& player = *guest.player;
        Reply out;
        if (const AnyRequest* action = SetNewGuide::actionOf(stage)) {
            Body arguments = argumentsOf(stage, body);
            out = (*answers.find(action->type, action->id))(guest, arguments);
            out.replyAs = action;
        }
        if (!out.body.empty() && out.body[0] != engine::Json(1)) return out;
        // The lord gets his guardian with the first successful report, whatever its stage. The report of the
        // first stage may be lost: it has no reply, so the client would not notice.
        if (player.main.Guide == 0 && !player.generals.GetIsHaveWJ(guardian)) player.addGeneral(guardian);
        player.main.Guide |= Count(1) << stage;
        return out;
    });
});
