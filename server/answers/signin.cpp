// Signing in every day. The month's prizes are rows of `signin`.
#include "game/Network/packet/signin.h"

#include "game/serverDB/DataTable.h"
#include "game/serverDB/signin.h"
#include "server/answers/all.h"
#include "server/world/goods.h"
#include "server/world/progress.h"

namespace {

struct SignedIn {
    static constexpr auto name = "signin";
    int days = 0;                ///< this month
    Count daily = 0, luxury = 0; ///< the days of the last ones
};

} // namespace

template <>
inline constexpr auto wire<SignedIn> = std::tuple{&SignedIn::days, &SignedIn::daily, &SignedIn::luxury};

namespace {

SignedIn& signedIn(Player& player) {
    auto& done = player.kept<SignedIn>();
    if (done.daily / 100 != today(player) / 100) done.days = 0;
    return done;
}

const std::vector<SignIn::Reward>& luxury() {
    static const std::vector<SignIn::Reward> rewards{
        {CoinId(2), {}, 50}, {CoinId(1), {}, 20000}, {{}, ItemId(212), 2}, {{}, ItemId(208), 5}};
    return rewards;
}

} // namespace

void answerSignIn(Answers& answers) {
    answers.on(Packet_SignInReward, [](Player& player) {
        auto& done = signedIn(player);
        return replyFields(
            SignIn{done.days, done.daily == today(player), done.luxury == today(player), luxury()});
    });

    answers.on(Packet_SignInDaily, [](Player& player) {
        auto& done = signedIn(player);
        TableRow row =
            table("signin").first("MonthID", player.clock.date().month, "Sign_Times", done.days + 1);
        if (done.daily == today(player) || !row) return refuse(1472);
        Gains prize = reward(row.id<RewardId>("NPointRewID"));
        Count times = player.main.vip >= row.number("Multi_Require") ? row.number("Multi_Times") : 1;
        for (Count i = 0; i < times; ++i) give(player, prize);
        ++done.days;
        done.daily = today(player);
        return reply();
    });

    answers.on(Packet_SignInLuxury, [](Player& player) {
        auto& done = signedIn(player);
        if (done.luxury == today(player) || player.main.vip < setting("SignIn", 1)) return refuse(1472);
        for (const auto& one : luxury())
            one.is_coin ? give(player, one.is_coin, one.num) : give(player, one.is_item, one.num);
        done.luxury = today(player);
        return reply();
    });
}
