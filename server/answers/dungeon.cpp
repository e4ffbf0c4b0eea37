// Battles of the campaign and the tower. The server allows them to start, sends the drops of every enemy, and
// gives the rewards at the end.
#include "game/Network/packet/dungeon.h"

#include "game/Main/Dungeon/DungeonLogic.h"
#include "game/Main/Pata/PataLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/world/army.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/notice.h"
#include "server/world/progress.h"

namespace {

/// The lord's current battle. `scene` is empty if there is none.
struct Fighting {
    static constexpr auto name = "fighting";
    Count battle = 0;
    SceneId scene;
    PointIndex point;
    std::vector<std::vector<ItemAmount>> drops;
};

} // namespace

template <>
inline constexpr auto wire<Fighting> =
    fields<&Fighting::battle, &Fighting::scene, &Fighting::point, &Fighting::drops>;

namespace {

/// A point of the campaign or the tower, with its rows in the tables and the lord's progress.
struct Site {
    DungeonsType type = DungeonsType::PK;
    campaign::Point place;
    TableRow point, rule;
    FubenSceneRecord* scene = nullptr;
    FubenPoint* state = nullptr;

    Count ruled(const char* column) const { return rule.number(column, -1); }
};

std::optional<Site> siteOf(Player& player, SceneId scene, PointIndex point) {
    SceneIndex index = campaign::GetSceneIdxById(scene);
    auto [record, state] = Progress::of(player).find(scene, point);
    if (!index || !state) return {};
    Site site;
    site.type = campaign::GetSceneType(index);
    site.place = {index, point};
    site.point = table("point").getDataById(campaign::GetPointId(site.place));
    site.rule = table("scenerule").getDataById(site.point.text("RuleID"));
    site.scene = record;
    site.state = state;
    return site;
}

Gains rewardOf(const Site& site) { return reward(site.point.id<RewardId>("RewardID")); }
Gains costOf(const Site& site) { return price(ConsumeId(site.ruled("ConsumeID"))); }

/// The lord's campaign in the form that the client's rules need.
Fuben campaignOf(Player& player) {
    const Progress& progress = Progress::of(player);
    Fuben fuben;
    fuben.campaign[DungeonsType::Normal] = progress.normal;
    fuben.campaign[DungeonsType::Elite] = progress.elite;
    fuben.campaign[DungeonsType::Activity].assign(progress.activity.begin(), progress.activity.end());
    fuben.EliteFightedTimes = progress.eliteFought;
    return fuben;
}

/// Why the lord cannot fight here `count` times now; 0 if he can.
Reason checkEntry(Player& player, const Site& site, Count count = 1) {
    using campaign::ErrorCode;
    Fuben fuben = campaignOf(player);
    campaign::DungeonLogic rules{fuben, player.main, player.clock.now(), player.clock.date().weekday};
    std::optional code = rules.CheckPointStateByRuleId(campaign::GetSceneRuleId(site.place.scene));
    if (code == ErrorCode::Success) code = rules.IsCanFight(site.place);
    if (code == ErrorCode::NotEnoughLv) return LevelTooLow;
    if (code == ErrorCode::NotEnoughTiLi) return checkPrice(player, costOf(site));
    if (!rules.attempts(site.place).IsEnoughTimes(count)) return TooFewAttempts;
    if (code != ErrorCode::Success || (site.ruled("Only") == 1 && site.state->Stars >= 0)) return Outdated;
    return {};
}

void countAttempts(Player& player, const Site& site, Count count) {
    site.state->Times += count;
    if (site.type == DungeonsType::Elite) Progress::of(player).eliteFought += count;
    if (site.type == DungeonsType::Activity) site.scene->Times += count;
    if (Count pause = site.ruled("CD"); pause > 0) site.state->CD = player.clock.now() + pause;
}

std::vector<std::vector<ItemAmount>> rollDrops(Player& player, const Site& site) {
    std::vector<std::vector<ItemAmount>> drops;
    for (int wave = 1; wave <= 3; ++wave)
        for (int slot = 1; slot <= 5; ++slot) {
            Count monster = site.point.number({"POS_#_#", wave, slot});
            Count list = monster > 0 ? table("monst").getDataById(monster).number("DropID") : 0;
            drops.push_back(list > 0 ? drop(player.dice, list) : std::vector<ItemAmount>());
        }
    return drops;
}

/// With three stars, now or in an earlier battle, the lord reaches the next floor; with fewer he can try this
/// one again.
void climb(TowerRecord& tower, const Site& site) {
    Count floor = tower::floorOf(tower);
    if (site.state->Stars >= campaign::fullStars) tower.MaxLayer = std::max(tower.MaxLayer, floor + 1);
    tower.CurrentLayer = floor + 1;
}

bool isCurrentFloor(Player& player, SceneId scene, PointIndex point) {
    const TowerRecord& record = Progress::of(player).tower;
    Count floor = tower::floorOf(record);
    return record.SaoDangBeginTime == 0 && tower::GetSceneID(floor) == scene &&
           tower::GetPointIdx(floor) == point;
}

Reply endBattle(Player& player, SceneId scene, PointIndex point, int stars) {
    Fighting& fight = player.stored<Fighting>();
    auto site = siteOf(player, scene, point);
    if (!site || std::exchange(fight.scene, {}) != scene || fight.point != point) return refuse(Outdated);
    if (stars >= 0) {
        if (site->state->Stars < 0) announce(player, player.main.name, Feat::Point, site->point.id());
        // The price was checked when the battle began. A lord who has spent his money since then pays
        // nothing.
        pay(player, costOf(*site));
        countAttempts(player, *site, 1);
        give(player, rewardOf(*site));
        for (const auto& items : fight.drops) give(player, Gains{{}, items});
        solidifyRelations(player);
    }
    site->state->Stars = std::max<Count>(site->state->Stars, std::min<Count>(stars, campaign::fullStars));
    if (site->type == DungeonsType::ClimbingTower) climb(Progress::of(player).tower, *site);
    pushProgress(player, site->type);
    return reply();
}

Reply sweep(Player& player, SceneId scene, PointIndex point, Count count) {
    auto site = siteOf(player, scene, point);
    if (!site || site->type == DungeonsType::ClimbingTower || site->state->Stars < campaign::fullStars ||
        site->ruled("ISSweep") == 1 || count < 1 || count > campaign::mostSweeps)
        return refuse(Outdated);
    if (Reason why = checkEntry(player, *site, count)) return refuse(why);
    if (Reason why = pay(player, costOf(*site), count)) return refuse(why);
    countAttempts(player, *site, count);
    std::vector<SweptBattle> battles;
    for (Count i = 0; i < count; ++i) {
        battles.push_back({rewardOf(*site), rollDrops(player, *site)});
        give(player, battles.back().total());
        solidifyRelations(player);
    }
    pushProgress(player, site->type);
    return reply(1, 0, battles);
}

/// Whether the lord has used any of the attempts that a purchase renews.
bool usedAttempts(Player& player, int function, const std::optional<Site>& site) {
    if (function == campaign::attemptsFunction(DungeonsType::Normal)) return site && site->state->Times > 0;
    if (function == campaign::attemptsFunction(DungeonsType::Elite))
        return Progress::of(player).eliteFought > 0;
    if (function == campaign::attemptsFunction(DungeonsType::Activity)) return site && site->scene->Times > 0;
    // The tower sells a reset only to a lord who has none left.
    if (function == eVipFunction_14) return Progress::of(player).tower.FreeReset < 1;
    if (function == eVipFunction_15) return player.main.BWTimes > 0;
    if (function == eVipFunction_16 || function == eVipFunction_17) return usedWelfare(player, function);
    return true; // other purchases renew no attempts
}

Reply buyAttempts(Player& player, int function, SceneId scene, PointIndex point) {
    auto site = siteOf(player, scene, point);
    bool normal = function == campaign::attemptsFunction(DungeonsType::Normal);
    if (normal && (!site || site->type != DungeonsType::Normal)) return refuse(NotForSale);
    Count* left = normal ? &site->state->SurPlusTimes : purchasesLeft(player, function);
    TableRow row = table("vipfunction").getDataById(function);
    bool limited = row.number("Segment1", -1) >= 0;
    if (!left || row.number("Type") != 1) return refuse(NotForSale);
    if (limited && *left < 1) return refuse(NoneLeft);
    // Midnight may have renewed the attempts while the client was still asking the lord whether to buy more.
    if (!usedAttempts(player, function, site)) return refuse(HasAttemptsLeft);
    if (Reason why = pay(player, price(row.id<ConsumeId>("TypePara")))) return refuse(why);
    if (limited) --*left;

    Progress& progress = Progress::of(player);
    if (normal) {
        site->state->Times = 0;
        player.push(MS_C_UPDATE_FUBEN_BUY_COUNT, scene, point, site->state->Stars, site->state->CD, 0, *left);
    } else if (function == campaign::attemptsFunction(DungeonsType::Elite)) {
        progress.eliteFought = 0;
        pushProgress(player, DungeonsType::Elite);
    } else if (function == campaign::attemptsFunction(DungeonsType::Activity)) {
        if (site) site->scene->Times = 0;
        pushProgress(player, DungeonsType::Activity);
    } else if (function == eVipFunction_14) {
        ++progress.tower.FreeReset;
        pushProgress(player, DungeonsType::ClimbingTower);
    } else if (function == eVipFunction_15) {
        player.main.BWTimes = 0;
    } else if (function == eVipFunction_16 || function == eVipFunction_17) {
        allowWelfareAgain(player, function);
    }
    return reply(function);
}

} // namespace

static const Feature dungeonAnswers([](Answers& answers) {
    answers.on(Packet_GetFuBenInfo, progressReply);

    answers.on(Packet_BattleBegin, [](Player& player, SceneId scene, PointIndex point) {
        settleClimb(player);
        auto site = siteOf(player, scene, point);
        if (!site) return refuse(Outdated);
        bool tower = site->type == DungeonsType::ClimbingTower;
        if (tower && !isCurrentFloor(player, scene, point)) return refuse(Outdated);
        if (Reason why = tower ? Reason() : checkEntry(player, *site)) return refuse(why);
        if (Reason why = checkPrice(player, costOf(*site))) return refuse(why);
        Fighting& fight = player.stored<Fighting>();
        fight = {fight.battle + 1, scene, point, rollDrops(player, *site)};
        return replyFields(BattleBegin{scene, point, fight.battle, fight.drops, lineUp(player)});
    });

    answers.on(Packet_BattleEnd, endBattle);
    answers.on(Packet_BattleMopUp, sweep);
    answers.on(Packet_BuyVIPNum, [](Player& player, int function, std::optional<SceneId> scene,
                                    std::optional<PointIndex> point) {
        return buyAttempts(player, function, scene.value_or(SceneId()), point.value_or(PointIndex()));
    });
});
