// The ranked contest. The server stores its replies to challenges, so that the battles can be watched again.
#include "game/Network/packet/arena.h"

#include <fmt/format.h>

#include "game/Base/kinds.h"
#include "game/Base/times.h"
#include "game/Main/Arena/CompetitionLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/dungeon.h"
#include "server/answers.h"
#include "server/world/army.h"
#include "server/world/fights.h"
#include "server/world/goods.h"
#include "server/world/mail.h"
#include "server/world/others.h"
#include "server/world/progress.h"
#include "server/world/standing.h"

namespace {

constexpr Count pause = 10 * 60; ///< seconds between two challenges
constexpr std::size_t keptFights = 10;
constexpr GeneralId referee{6002}; ///< the sender of the daily reward

struct Fought {
    ContestBattleRecord record; ///< here `nTime` is the time of the battle, not the seconds since then
    std::string answer;
};

struct Fights {
    static constexpr auto name = "fights";
    Count count = 0;
    std::vector<Fought> list; ///< newest first
    Count unpaidDay = 0;      ///< the day whose reward is still to be paid; 0 before the first battle
};

} // namespace

template <>
inline constexpr auto wire<Fought> = fields<&Fought::record, &Fought::answer>;
template <>
inline constexpr auto wire<Fights> = fields<&Fights::count, &Fights::list, &Fights::unpaidDay>;

namespace {

/// Three rivals with ranks near the lord's. The table row for his rank says how far away they are (`Seat1` to
/// `Seat3`) and by how much this varies at random (`RankFloat`).
std::vector<ContestOpponentRecord> rivals(Player& player, Count rank) {
    std::vector<ContestOpponentRecord> out;
    TableRow band = contest::GetRankID(rank);
    Count off = band.number("RankFloat");
    for (const char* seat : {"Seat1", "Seat2", "Seat3"}) {
        Count place = rank + band.number(seat) + player.dice.roll(-off, off);
        auto taken = [&] {
            return place == rank || std::ranges::any_of(out, [&](auto& one) { return one.pRank == place; });
        };
        for (place = std::max<Count>(1, place); taken();) ++place;
        OtherLord lord = otherLord(place);
        LineUp team = lord.lineUp();
        ContestOpponentRecord one{
            lord.id, lord.name, lord.level, lord.generals.at(0), place, power(team), {}};
        for (const Fighter& fighter : team) one.formation.push_back({fighter.ItemID});
        out.push_back(std::move(one));
    }
    return out;
}

Reply standingReply(Player& player) {
    Standing& standing = Standing::of(player);
    return replyFields(Contest{standing.best, standing.rank, player.secondsUntil(standing.pauseUntil, pause),
                               rivals(player, standing.rank)});
}

/// When a new day has begun, sends the contest's daily reward by mail. A lord who was away gets a mail for
/// each day, but at most seven.
void payDailyReward(Player& player) {
    Count& day = player.stored<Fights>().unpaidDay;
    if (day == 0) return;
    Count rank = Standing::of(player).rank;
    // An hour after midnight, so that the dates are right even if clocks have changed since.
    Count now = player.clock.now(), early = now - secondsOfDay(player.clock.date()) + anHour;
    for (Count ago = std::min<Count>(7, daysPassed(player, day)); ago-- > 0;)
        sendMail(player, referee, "比武每日奖励",
                 fmt::format("主公在比武中位列第{}名，特奉上每日奖励，请查收。", rank),
                 contest::GetRewardID(contest::GetRankID(rank)), std::min(now, early - ago * aDay));
}

Reply challenge(Player& player, SceneId scene, PointIndex point, PlayerId rival, Count) {
    Standing& standing = Standing::of(player);
    OtherLord enemy = otherLord(rival);
    if (enemy.generals.empty() || point != contest::contestPoint || scene != contest::contestScene())
        return refuse(Outdated);
    Count wait = player.secondsUntil(standing.pauseUntil, pause),
          left = contest::GetVSTimes(player.main.BWTimes);
    if (contest::checkChallenge(wait, left, true) != contest::Refusal::None) return refuse(NoneLeft);
    if (Reason why = pay(player, price(contest::GetBWConsumeID()))) return refuse(why);

    Fights& fights = player.stored<Fights>();
    ServerBattle battle{scene, point, ++fights.count, lineUp(player), enemy.lineUp()};
    fightBattle(battle, player.dice);
    TableRow band = contest::GetRankID(standing.rank);
    battle.reward = band.id<RewardId>(battle.won() ? "VictoryRewardID" : "LossRewardID");
    give(player, reward(battle.reward));

    Count gained = battle.won() ? std::max<Count>(0, standing.rank - enemy.rank) : 0;
    standing.rank -= gained;
    standing.best = std::min(standing.best, standing.rank);
    standing.pauseUntil = player.clock.now() + pause;
    ++player.main.BWTimes;
    if (!fights.unpaidDay) fights.unpaidDay = today(player); // payDailyReward() moves it on
    player.pushBody(MS_C_TOURNAMENT_LIST, standingReply(player).body);

    Reply out = replyFields(battle);
    ContestBattleRecord record{
        std::to_string(fights.count), player.clock.now(), battle.won(), gained, enemy.level, enemy.name};
    battle.reward = {}; // the replay must not announce the rewards again
    fights.list.insert(fights.list.begin(), {record, engine::Json(replyFields(battle).body).serialized()});
    if (fights.list.size() > keptFights) fights.list.resize(keptFights);
    return out;
}

} // namespace

static const Feature arenaAnswers([](Answers& answers) {
    answers.on(Packet_GetCompetitionData, standingReply);
    answers.on(Packet_GetPvpInfo, challenge);
    answers.after(Packet_BuyVIPNum, [](Player& player, int function, auto...) {
        if (function == eVipFunction_19) Standing::of(player).pauseUntil = 0;
    });
    answers.eachSecond(payDailyReward);

    answers.on(Packet_GetPvPRecord, [](Player& player) {
        std::vector<ContestBattleRecord> records;
        for (const Fought& fight : player.stored<Fights>().list) {
            records.push_back(fight.record);
            records.back().nTime = player.clock.now() - fight.record.nTime;
        }
        return reply(records.size(), records);
    });

    answers.on(Packet_GetPerRecordData, [](Player& player, std::string id) {
        for (const Fought& fight : player.stored<Fights>().list)
            if (fight.record.nID == id) return reply(fight.answer);
        return refuse(NotFound);
    });
});
