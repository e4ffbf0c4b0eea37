// The tutorial. A stage is reported in place of the request that the player would have sent: the report is
// answered as that request, and the stage counts as done when that succeeds.
#include "server/answers/guide.h"

#include <algorithm>

#include "game/Network/packet/login.h"
#include "server/answers/all.h"
#include "server/guest.h"

/// The requests that stages 2 to 15 stand for; stage 1 stands for none.
static constexpr int requests[] = {
    0,
    C_MS_LUCKYDRAM,
    C_MS_LUCKYDRAM,
    C_MS_CHANGEMATRIX,
    C_MS_CHANGEMATRIX,
    C_MS_USEITEM,
    C_MS_UPLVGENERAL,
    C_MS_GET_DALIY_TASK_REWARD_INFO,
    C_MS_GET_DALIY_TASK_REWARD_INFO,
    C_MS_BATTLEEND,
    C_MS_BATTLEEND,
    C_MS_BATTLEEND,
    C_MS_GET_DALIY_TASK_REWARD_INFO,
    C_MS_CHANGEMATRIX,
    C_MS_STRENGTHENEQUIP,
};

static constexpr std::size_t mainLineClaim = 12; ///< as stages travel, from 0
static constexpr std::pair<MissionId, int> dailyClaims[] = {{MissionId(3), 7}, {MissionId(4), 8}};
static constexpr GeneralId guardian{7004};

static const AnyRequest* actionOf(const Answers& answers, std::size_t stage) {
    return stage > 0 && stage < std::size(requests) ? answers.request(TYPE_C_MS, requests[stage]) : nullptr;
}

const AnyRequest* meantBy(const Answers& answers, const AnyRequest& request, Body body) {
    auto* action = &request == &Packet_SetNewGuide ? actionOf(answers, body.next<std::size_t>()) : nullptr;
    return action ? action : &request;
}

bool tutorialWillClaim(const Player& player, MissionId mission) {
    return std::ranges::any_of(dailyClaims, [&](const auto& claim) {
        return claim.first == mission && player.main.Guide >> claim.second == 0;
    });
}

/// What the request itself would have carried.
static Body argumentsOf(std::size_t stage, Body& report) {
    if (requests[stage] == C_MS_GET_DALIY_TASK_REWARD_INFO)
        return Body({int(stage == mainLineClaim ? Mission_MainLine : Mission_Daily), report.next<Count>()});
    if (requests[stage] != C_MS_BATTLEEND) return report;
    // The tutorial leads on to the next point even after a defeat. Braces keep the order of the reading.
    return Body({report.next<Count>(), report.next<Count>(), std::max<Count>(report.next<Count>(), 0)});
}

void answerGuide(Answers& answers) {
    answers.on(Packet_SetNewGuide, [&answers](Guest& guest, Body& body) -> Reply {
        auto stage = body.next<std::size_t>();
        if (stage >= std::size(requests)) return {};
        Player& player = *guest.player;
        Reply out;
        if (const AnyRequest* action = actionOf(answers, stage)) {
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
}
