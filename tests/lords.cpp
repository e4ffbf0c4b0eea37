// Uses the functions with which the built-in server creates lords, so the values are those of real battles.
#include "tests/lords.h"

#include "game/Base/kinds.h"
#include "game/serverDB/DataTable.h"
#include "server/world/army.h"
#include "server/world/lords.h"

LineUp ordinaryLineUp(int level, int draw) {
    constexpr int firstSuit = 1010, lastPlainSuit = 1060, suitStep = 10, pieces = 4;
    engine::Clock clock(0, 0);
    engine::Dice dice{std::uint32_t(draw)};
    Player player(PlayerId(1), clock, dice);
    makeNewLord(player, "", 1, ImageId(), 1);
    player.main.level = level;
    openPositions(player);

    int suit = lastPlainSuit;
    while (suit > firstSuit && table("equipt").getDataById(suit + 1).number("Level") > level)
        suit -= suitStep;
    auto generals = table("general").getArrDataBy2Field(
        "Type", GeneralType::General, "Colour",
        level < 20   ? 3
        : level < 50 ? 4
                     : 5);
    for (MatrixSlot& slot : player.matrix) {
        if (slot.generalgrid == locked) continue;
        if (slot.Grid == Position(6)) {
            slot.generalgrid = player.addGeneral(GeneralId(7001 + draw % 2));
            continue;
        }
        if (!slot.generalgrid) {
            auto met = generals.begin() + dice.roll(0, std::ssize(generals) - 1);
            slot.generalgrid = player.addGeneral(met->id<GeneralId>());
            generals.erase(met);
        }
        for (int piece = 0; piece < pieces; ++piece) {
            Grid grid = slot.equipgrid[std::size_t(piece)] = player.addEquip(EquipId(suit + 1 + piece));
            player.equips.find(grid)->Updatlevel = level * 3 / 4;
        }
    }
    for (GeneralRecord& general : player.generals) general.Lv = level;
    updateGenerals(player);
    return lineUp(player);
}
