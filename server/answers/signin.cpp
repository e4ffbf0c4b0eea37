// Daily sign-in. The rewards of the month are rows of `signin`.
#include "game/Network/packet/signin.h"

#include "game/Main/SignIn/SignInLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/Rules/things.h"
#include "game/serverDB/signin.h"
#include "server/answers.h"
#include "server/world/goods.h"
#include "server/world/progress.h"

namespace {

struct SignedIn {
    static constexpr auto name = "signin";
    int days = 0;                ///< sign-ins this month
    Count daily = 0, luxury = 0; ///< the day of the last sign-in of each kind
    Count sentDay = 0;           ///< the day for which the client last received the sign-in state; not saved
};

} // namespace

template <>
inline constexpr auto wire<SignedIn> = fields<&SignedIn::days, &SignedIn::daily, &SignedIn::luxury>;

namespace {

SignedIn& signedIn(Player& player) {
    auto& done = player.stored<SignedIn>();
    if (done.daily / 100 != today(player) / 100) done.days = 0;
    return done;
}

const std::vector<SignIn::Reward>& luxury() {
    static const std::vector<SignIn::Reward> rewards{
        {coins::gold, {}, 50}, {coins::silver, {}, 20000}, {{}, ItemId(212), 2}, {{}, ItemId(208), 5}};
    return rewards;
}

Reply stateReply(Player& player) {
    auto& done = signedIn(player);
    done.sentDay = today(player);
    return replyFields(SignIn{done.days, done.daily == done.sentDay, done.luxury == done.sentDay, luxury()});
}

} // namespace

static const Feature signinAnswers([](Answers& answers) {
    answers.on(Packet_SignInReward, stateReply);
    answers.eachSecond([](Player& player) {
        Count sentDay = player.stored<SignedIn>().sentDay;
        if (sentDay && sentDay != today(player))
            player.pushBody(MS_C_SIGN_IN_GET_TAB, stateReply(player).body);
    });

    answers.on(Packet_SignInDaily, [](Player& player) {
        auto& done = signedIn(player);
        auto prize = signin::nextReward(player.clock.date(), done.days, player.main.vip);
        if (done.daily == today(player) || !prize) return refuse(CannotSignIn);
        give(player, *prize);
        ++done.days;
        done.daily = today(player);
        return reply();
    });

    answers.on(Packet_SignInLuxury, [](Player& player) {
        auto& done = signedIn(player);
        if (done.luxury == today(player) || player.main.vip < signin::GetVIPLimitLevel())
            return refuse(CannotSignIn);
        give(player, signin::luxuryGains(luxury()));
        done.luxury = today(player);
        return reply();
    });
});
