// The main line needs no counters: the lord's campaign, formation and levels show whether a goal is reached.
#include "server/world/goals.h"

#include <algorithm>

#include "game/serverDB/DataTable.h"
#include "server/world/army.h"
#include "server/world/progress.h"

namespace {

enum Group { Campaign = 1, Force = 2, Level = 3, Tower = 4, Vip = 5 };

/// Whether the lord has won the battle that a campaign mission requires. The column `Go` says which screen
/// the mission's "go to" button opens, and so in which type of dungeon the battle is.
bool hasWon(Player& player, MissionId mission) {
    auto value = [&](const char* column) {
        return std::size_t(table("maintask").getDataById(mission).number(column));
    };
    auto won = [](const auto& scenes, std::size_t scene, std::size_t point) {
        return scene >= 1 && scene <= scenes.size() && point >= 1 &&
               point <= scenes[scene - 1].Point.size() && scenes[scene - 1].Point[point - 1].Stars >= 0;
    };
    const Progress& progress = Progress::of(player);
    switch (value("Go")) {
        case 1: return won(progress.normal, value("CondID1"), value("CondID2"));
        case 6: return won(progress.elite, 1, value("CondID2"));
        case 7: return won(progress.activity, value("CondID1"), value("CondID2"));
    }
    return false;
}

/// Goals for the formation: rows 1001 to 1012 of `task`.
bool isForceReady(const Player& player, std::int64_t task) {
    std::vector<std::pair<const MatrixSlot*, const GeneralRecord*>> placed; // without the guardian
    const GeneralRecord* guardian = nullptr;
    const MatrixSlot* guarded = nullptr;
    for (const MatrixSlot& slot : player.matrix)
        if (const GeneralRecord* general = player.generals.find(slot.generalgrid)) {
            if (slot.Grid == Position(6))
                guardian = general, guarded = &slot;
            else
                placed.emplace_back(&slot, general);
        }
    auto wears = [](const MatrixSlot& slot, int from, int to) {
        return std::all_of(
            &slot.equipgrid[from - 1], &slot.equipgrid[to - 1] + 1, [](Grid grid) { return bool(grid); });
    };
    auto any = [&](auto fits) { return std::ranges::any_of(placed, fits); };
    auto all = [&](auto fits) { return !placed.empty() && std::ranges::all_of(placed, fits); };
    auto armed = [&](auto& one) { return wears(*one.first, 1, 4); };
    auto adorned = [&](auto& one) { return wears(*one.first, 5, 6); };
    switch (task) {
        case 1001: return guardian;
        case 1002: return placed.size() == 5;
        case 1003: return any(armed);
        case 1004: return all(armed);
        case 1005: return any(adorned);
        case 1006: return all(adorned);
        case 1007: return all([](auto& one) { return one.second->Lv >= 10; });
        case 1008: return guardian && guardian->Lv >= 10;
        case 1009: return all([](auto& one) { return one.second->Star >= 2; });
        case 1010: return all([](auto& one) { return one.second->danyaoLv >= 1; });
        case 1011: {
            int solid = 0;
            for (const GeneralRecord& general : player.generals)
                for (const generals::RelationData& relation : relationsOf(player, general.Grid))
                    solid += relation.State == generals::RelationState::Solidified;
            return solid >= 3;
        }
        case 1012:
            return guarded && std::ranges::any_of(guarded->equipgrid, [](Grid grid) { return bool(grid); });
    }
    return false;
}

} // namespace

Count targetOf(std::int64_t task) {
    return std::max<Count>(1, table("task").getDataById(task).number("Condnumber"));
}

Count achieved(Player& player, MissionId mission) {
    auto task = table("maintask").getDataById(mission).number("TaskID");
    Count done = 0;
    switch (table("maintask").getDataById(mission).number("GroupID")) {
        case Campaign: done = hasWon(player, mission); break;
        case Force: done = isForceReady(player, task); break;
        case Level: done = player.main.level; break;
        case Tower: done = Progress::of(player).tower.MaxLayer; break;
        case Vip: done = player.main.vip >= (task == 1013 ? 2 : 4); break;
    }
    return std::min(done, targetOf(task));
}
