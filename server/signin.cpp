// Signing in every day.
#include "game/Network/packet/signin.h"

#include "game/serverDB/signin.h"
#include "server/all.h"

namespace {

/// What the lord has taken, and the day of it.
struct SignedIn {
    static constexpr auto name = "signin";
    int days = 0;
    Count daily = 0, luxury = 0; ///< the days of the last ones, counted from 1970
};

} // namespace

template <>
inline constexpr auto wire<SignedIn> = std::tuple{&SignedIn::days, &SignedIn::daily, &SignedIn::luxury};

void answerSignIn(Answers& answers) {
    answers.on(Packet_SignInReward, [](Player& player) {
        auto& done = player.kept<SignedIn>();
        Count today = player.clock.now() / 86400;
        return replyFields(SignIn{done.days, done.daily == today, done.luxury == today,
                                  {{CoinId(2), ItemId(), 50}, {CoinId(1), ItemId(), 20000}}});
    });
}
