// The prison. Its cells open with the legion's technology or for gold, and fill with those whom the lord has
// taken.
#include "game/Network/packet/prison.h"

#include <array>

#include "game/serverDB/DataTable.h"
#include "server/answers/all.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/others.h"

namespace {

constexpr int cells = 10, byTechnology = 5;
constexpr Count boxFull = 10;

struct Prison {
    static constexpr auto name = "prison";
    std::vector<CatchRecord> caught;
    Count total = 0;
    std::array<bool, cells> bought{}, paid{};
    PrisonItemRecord items;
    PrisonBox box;

    static Prison& of(Player& player);
    bool isOpen(const Legion& legion, int cell) const {
        return cell <= byTechnology ? cell <= legion.level(E_SCIENCE_TYPE_CORPS_STORAGE) : bought[cell - 1];
    }
};

} // namespace

template <>
inline constexpr auto wire<Prison> =
    std::tuple{&Prison::caught, &Prison::total, &Prison::bought, &Prison::paid, &Prison::items, &Prison::box};

namespace {

/// The war has already brought some prisoners.
Prison& Prison::of(Player& player) {
    auto& prison = player.kept<Prison>();
    if (prison.total > 0) return prison;
    prison.total = 46;
    prison.box = {4, 1};
    for (int i = 0; i < 12; ++i)
        prison.caught.push_back(
            {player.clock.now() - i * i * 1900 - 600, otherLord(Count(300 + 17 * i)).name});
    return prison;
}

Count value(int cell, const char* column) { return table("prison").getDataById(cell).number(column); }
bool exists(int cell) { return cell >= 1 && cell <= cells; }

Reply open(Player& player, Legion& legion, int cell) {
    Prison& prison = Prison::of(player);
    if (!exists(cell) || prison.isOpen(legion, cell)) return refuse(0);
    if (cell <= byTechnology) return refuse(1225);
    if (pay(player, price(ConsumeId(value(cell, "ConditionPara"))))) return refuse(1210);
    prison.bought[cell - 1] = true;
    return reply();
}

Reply collect(Player& player, Legion& legion, int cell) {
    Prison& prison = Prison::of(player);
    if (!exists(cell) || !prison.isOpen(legion, cell) || prison.total < value(cell, "RewardCondition"))
        return refuse(0);
    if (std::exchange(prison.paid[cell - 1], true)) return refuse(1226);
    give(player, reward(RewardId(value(cell, "RewardID"))));
    prison.box.bar += 3;
    prison.box.boxes += prison.box.bar / boxFull;
    prison.box.bar %= boxFull;
    return reply();
}

Reply openBox(Player& player) {
    Prison& prison = Prison::of(player);
    if (prison.box.boxes < 1) return refuse(0);
    --prison.box.boxes;
    Gains gains = reward(RewardId(setting("PrisonBox", 1)));
    give(player, gains);
    return reply(0, gains.items);
}

Reply useItem(Player& player, ItemId item, Count count) {
    PrisonItemRecord& items = Prison::of(player).items;
    bool eye = item.value == setting("Prison", 4);
    if ((!eye && item.value != setting("Prison", 5)) || count < 1 || count > 99) return refuse(0);
    if (!player.addItem(item, -count)) return refuse(1023);
    Count& uses = eye ? items.nEyeValidNum : items.nHandValidNum;
    uses += count * setting("PrisonDouble", eye ? 1 : 2);
    if (eye) items.nEyeaddBar = setting("Prison", 1);
    return replyFields(PrisonItemUseRecord{eye ? Capture::Eye : Capture::Hand, uses, items.nEyeaddBar});
}

} // namespace

void answerPrison(Answers& answers) {
    onMember(answers, Packet_GetPrisonGridInfo, [](Player& player, Legion& legion) {
        const Prison& prison = Prison::of(player);
        PrisonGrid grid{prison.total, {}};
        for (int cell = 1; cell <= cells; ++cell) {
            bool open = prison.isOpen(legion, cell);
            Count held = open ? std::min(prison.total, value(cell, "RewardCondition")) : 0;
            grid.cells.push_back({cell, open, held, prison.paid[cell - 1]});
        }
        return replyFields(grid);
    });
    onMember(answers, Packet_OpenPrisonGrid, open);
    onMember(answers, Packet_PrisonTaskPay, collect);
    answers.on(Packet_GetPrisonBoxRewardInfo,
               [](Player& player) { return replyFields(Prison::of(player).box); });
    answers.on(Packet_GetPrisonBoxReward, openBox);
    answers.on(Packet_GetPrisonItemInfo,
               [](Player& player) { return replyFields(Prison::of(player).items); });
    answers.on(Packet_UsePrisonItem, useItem);
    answers.on(Packet_CatchList, [](Player& player) { return reply(Prison::of(player).caught); });
}
