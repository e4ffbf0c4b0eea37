// The prison. Cells are unlocked by the legion's technology or with gold. They fill with the enemies whom the
// lord has captured.
#include "game/Network/packet/prison.h"

#include <array>

#include "game/Main/PrisonCell/PrisonCellLogic.h"
#include "game/Network/PacketCmd.h"
#include "server/answers.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/missionsets.h"
#include "server/world/others.h"
#include "server/world/progress.h"
#include "server/world/war.h"

using prison::cellInfo, prison::cells, prison::technologyCells;

namespace {

constexpr std::size_t longestRecord = 50;
/// The lord gets a box when its progress bar is full. Claiming a cell's reward adds this much to the bar;
/// capturing an enemy usually adds 1.
constexpr Count stepsOfDelivery = 3;

struct Prison {
    static constexpr auto name = "prison";
    std::vector<CatchRecord> caught; ///< oldest first
    Count total = 0;
    std::array<bool, cells> bought{}, paid{};
    PrisonItemRecord items;
    PrisonBox box;
    Count day = 0;                ///< the day to which `paid` refers
    std::pair<Count, Count> sent; ///< the day and the total that the client knows; not saved

    static Prison& of(Player& player);
    bool isOpen(const Legion& legion, int cell) const {
        return cell <= technologyCells ? cell <= legion.level(E_SCIENCE_TYPE_CORPS_STORAGE)
                                       : bought[cell - 1];
    }
    PrisonCellRecord record(const Legion& legion, int cell) const {
        bool open = isOpen(legion, cell);
        return {cell, open, open ? std::min(total, cellInfo(cell).RewardCondition) : 0, paid[cell - 1]};
    }
    void fillBox(Count steps) {
        box.bar += steps;
        box.boxes += box.bar / prison::boxFull;
        box.bar %= prison::boxFull;
    }
};

} // namespace

template <>
inline constexpr auto wire<Prison> =
    fields<&Prison::caught, &Prison::total, &Prison::bought, &Prison::paid, &Prison::items, &Prison::box,
           &Prison::day>;

namespace {

/// The reward of each cell can be claimed once a day.
Prison& Prison::of(Player& player) {
    auto& prison = player.stored<Prison>();
    if (dayChanged(player, prison.day)) prison.paid = {};
    prison.items.nEyeaddBar = prison::GetCellDataByGlobe();
    return prison;
}

bool exists(int cell) { return cell >= 1 && cell <= cells; }

Reply gridReply(Player& player, const Legion& legion) {
    const Prison& prison = Prison::of(player);
    PrisonGrid grid{prison.total, {}};
    for (int cell = 1; cell <= cells; ++cell) grid.cells.push_back(prison.record(legion, cell));
    return replyFields(grid);
}

Reply open(Player& player, Legion& legion, int cell) {
    Prison& prison = Prison::of(player);
    if (!exists(cell) || prison.isOpen(legion, cell)) return refuse();
    if (cell <= technologyCells) return refuse(CellNotBuilt);
    if (pay(player, price(cellInfo(cell).ConditionPara))) return refuse(CellTooExpensive);
    prison.bought[cell - 1] = true;
    return reply();
}

Reply collect(Player& player, Legion& legion, int cell) {
    Prison& prison = Prison::of(player);
    if (!exists(cell)) return refuse();
    auto state = prison::stateOf(cellInfo(cell), prison.record(legion, cell));
    if (state == prison::CellState::Claimed) return refuse(AlreadyDelivered);
    if (state != prison::CellState::Claimable) return refuse();
    prison.paid[cell - 1] = true;
    give(player, reward(cellInfo(cell).RewardID));
    prison.fillBox(stepsOfDelivery);
    return reply();
}

Reply openBox(Player& player) {
    Prison& prison = Prison::of(player);
    if (prison.box.boxes < 1) return refuse();
    --prison.box.boxes;
    Gains gains = reward(prison::GetBoxReward());
    give(player, gains);
    return reply(0, gains.items);
}

Reply useItem(Player& player, ItemId item, Count count) {
    PrisonItemRecord& items = Prison::of(player).items;
    bool eye = item == prison::GetPropInfo().eye;
    if ((!eye && item != prison::GetPropInfo().hand) || count < 1 || count > 99) return refuse();
    if (!player.addItem(item, -count)) return refuse(TooFewItems);
    Count& uses = eye ? items.nEyeValidNum : items.nHandValidNum;
    uses += count * prison::GetUseItemInfos(item);
    return replyFields(PrisonItemUseRecord{eye ? Capture::Eye : Capture::Hand, uses, items.nEyeaddBar});
}

} // namespace

void fillPrison(Player& player) {
    Prison& prison = Prison::of(player);
    prison.total = 46;
    prison.box = {4, 1};
    for (int i = 11; i >= 0; --i)
        prison.caught.push_back(
            {player.clock.now() - i * i * 1900 - 600, otherLord(Count(300 + 17 * i)).name});
}

void takePrisoner(Player& player, const std::string& name) {
    constexpr Count sure = 1000;
    Prison& prison = Prison::of(player);
    auto uses = [](Count& left) { return left > 0 && left--; };
    Count taken = 1;
    if (uses(prison.items.nEyeValidNum) && player.dice.roll(1, sure) <= prison.items.nEyeaddBar) ++taken;
    if (uses(prison.items.nHandValidNum)) taken *= 2;
    prison.total += taken;
    countDeed(player, Deed::Capture, {}, taken);
    prison.fillBox(taken);
    prison.caught.push_back({player.clock.now(), name});
    if (prison.caught.size() > longestRecord) prison.caught.erase(prison.caught.begin());
}

static const Feature prisonAnswers([](Answers& answers) {
    onMember(answers, Packet_GetPrisonGridInfo, gridReply);
    onMember(answers, Packet_OpenPrisonGrid, open);
    onMember(answers, Packet_PrisonTaskPay, collect);
    answers.on(
        Packet_GetPrisonBoxRewardInfo, [](Player& player) { return replyFields(Prison::of(player).box); });
    answers.on(Packet_GetPrisonBoxReward, openBox);
    answers.on(
        Packet_GetPrisonItemInfo, [](Player& player) { return replyFields(Prison::of(player).items); });
    answers.on(Packet_UsePrisonItem, useItem);
    answers.on(Packet_CatchList, [](Player& player) { return reply(Prison::of(player).caught); });

    // The screen may be open while the lord's teams capture enemies, and at midnight, when all rewards can be
    // claimed again.
    answers.eachSecond([](Player& player) {
        auto& prison = player.stored<Prison>();
        std::pair now(today(player), prison.total), known = std::exchange(prison.sent, now);
        if (const Legion& legion = Legion::of(player); legion && known.first && known != now)
            player.pushBody(MS_C_JALL_GRID_INFO, gridReply(player, legion).body);
    });
});
