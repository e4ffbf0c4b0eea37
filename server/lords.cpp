// Prepares lords from the design tables.
#include "server/lords.h"

#include "game/serverDB/DataTable.h"
#include "server/progress.h"

namespace {

/// A position opens with the lord's level, the guardian's too.
void openPositions(Player& player) {
    for (int i = 1; i <= 6; ++i) {
        if (int(player.matrix.size()) < i) {
            player.matrix.push_back({Position(i), locked, {}});
            if (i == 6) player.matrix.back().equipgrid.fill(locked);
        }
        Count needed = table("globedefine").number("GeneralLv", "Para_" + std::to_string(i));
        Grid& place = player.matrix[i - 1].generalgrid;
        if (place == locked && player.main.level >= needed) place = Grid(0);
    }
}

void place(Player& player, GeneralId general, int position) {
    Grid grid = player.addGeneral(general);
    player.matrix[position - 1].generalgrid = grid;
    for (GeneralRecord& one : player.generals)
        if (one.Grid == grid) one.GoOut = true;
}

} // namespace

void makeNewLord(Player& player, const std::string& name, int sex, ImageId head, int country) {
    MainDataRecord& main = player.main;
    main = {};
    main.name = name;
    main.gender = sex;
    main.nHeadID = head;
    main.nCountry = country;
    main.level = 1;
    main.tili = main.max_tili = 120;
    main.naili = main.max_naili = 30;
    main.lvexp = 100;
    main.silver = 10000;
    main.gold = 100;
    main.GeneralExpPool = 1000;
    main.nLuckydrawNum_Sliver = 5;
    main.nLuckydrawNum_Gold = 1;
    main.ChatNum = 10;
    main.JobGeneralID = GeneralId(sex == 2 ? 81011 : 80011);
    main.nModeID = ImageId(table("general").number(main.JobGeneralID, "ResID"));
    openPositions(player);
    place(player, main.JobGeneralID, 1);
    player.generals.front().MainStay = true;
}

void makeVeteran(Player& player, const std::string& name) {
    makeNewLord(player, name, 1, ImageId(141), 2);
    MainDataRecord& main = player.main;
    main.level = 60;
    main.vip = 5;
    main.silver = 5'000'000;
    main.gold = 20'000;
    main.XingHun = main.BiWu_Prestige = main.Family_Prestige = main.GeneralExpPool = 500'000;
    main.VipFuben = main.VipActivity = main.VipPata = main.VipJT = main.VipST = main.VipJTRW = 3;
    main.Guide = (1 << 15) - 1; // the tutorial is over
    openPositions(player);
    int position = 2;
    for (auto id : table("general").ids()) {
        if (table("general").getFieldByIdAndIndex(id, "Type") != "4") continue;
        position <= 5 ? place(player, GeneralId(toNumber(id)), position++) : void(player.addGeneral(GeneralId(toNumber(id))));
        if (player.generals.size() >= 12) break;
    }
    auto guardians = table("general").getArrDataByField("Type", 5);
    if (!guardians.empty()) place(player, GeneralId(toNumber(guardians[0])), 6);
    for (Grid& slot : player.matrix[5].equipgrid) slot = Grid(0);
    for (GeneralRecord& general : player.generals) general.Lv = 40;
    // A few of everything that can lie in a bag.
    int items = 0, pieces = 0;
    for (auto id : table("item").ids())
        if (++items <= 60) player.addItem(ItemId(toNumber(id)), 20);
    for (auto id : table("equipt").ids())
        if (++pieces <= 40) player.addEquip(EquipId(toNumber(id)));
}

Progress& Progress::of(Player& player) {
    auto& progress = player.kept<Progress>();
    if (!progress.normal.empty()) return progress;
    for (auto id : table("scence").ids()) {
        FubenSceneRecord scene{SceneId(toNumber(id)), 0, std::vector<FubenPoint>(table("scence").number(id, "Count"))};
        for (FubenPoint& point : scene.Point) point.SurPlusTimes = 3;
        switch (table("scence").number(id, "SceneType")) {
            case 1: progress.normal.push_back(scene); break;
            case 2: progress.elite.push_back(scene); break;
            case 3: progress.activity.push_back({scene}); break;
            case 5: if (!scene.Point.empty()) progress.tower.floors.push_back(scene); break;
        }
    }
    progress.tower.CurrentLayer = 1;
    progress.tower.FreeReset = 1;
    return progress;
}
