// The tutorial. A stage is reported in place of the request that the player would have sent: the report is
// answered as that request, and the stage counts as done when that succeeds.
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

void answerGuide(Answers& answers) {
    answers.on(Packet_SetNewGuide, [&answers](Guest& guest, Body& body) -> Reply {
        auto stage = body.next<std::size_t>();
        if (stage >= std::size(requests)) return {};
        Reply out;
        if (const auto* answer = answers.find(TYPE_C_MS, requests[stage]); answer && requests[stage]) {
            if (requests[stage] == C_MS_GET_DALIY_TASK_REWARD_INFO) {
                // Claims name only the mission: two of the day, then one of the main line.
                Body claim({stage == 12 ? 0 : 1, body.next<std::int64_t>()});
                out = (*answer)(guest, claim);
            } else {
                out = (*answer)(guest, body);
            }
            out.like = answers.request(TYPE_C_MS, requests[stage]);
        }
        if (out.body.empty() || out.body[0] == engine::Json(1)) guest.player->main.Guide |= Count(1) << stage;
        return out;
    });
}
