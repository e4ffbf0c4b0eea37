// Prepares lords from the design tables.
#include "server/world/lords.h"

#include "game/Base/kinds.h"
#include "game/Main/Wujiang/GeneralLvUpData.h"
#include "game/serverDB/DataTable.h"
#include "server/world/army.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/mail.h"
#include "server/world/progress.h"
#include "server/world/vip.h"
#include "server/world/war.h"

static void place(Player& player, GeneralId general, int position) {
    player.matrix[position - 1].generalgrid = player.addGeneral(general);
}

static void begin(Player& player, const std::string& name, int sex, ImageId head, int country, int level) {
    MainDataRecord& main = player.main;
    main = {};
    main.name = name;
    main.gender = sex;
    main.nHeadID = head;
    main.nCountry = country;
    main.level = level;
    main.tili = main.max_tili = table("expand").getDataById(main.level).number("TiLi_Max");
    main.naili = main.max_naili = table("expand").getDataById(main.level).number("NaiLi_Max");
    main.silver = 10000;
    main.gold = 100;
    main.GeneralExpPool = 200;
    main.JobGeneralID = main.nModeID = sex == 2 ? ID_GIRL : ID_MAN;

    openPositions(player);
    place(player, main.JobGeneralID, 1);
    // The client identifies the lord's own general by this number.
    player.generals.front().Grid = player.matrix.front().generalgrid = Grid(1);
    player.generals.front().MainStay = true;
    // The tutorial uses these items and puts this armour on.
    give(player, ItemId(208), 5);
    player.addEquip(EquipId(1012));
}

void makeNewLord(Player& player, const std::string& name, int sex, ImageId head, int country) {
    constexpr int level = 2; // the tutorial raises a general's level, which cannot exceed the lord's
    begin(player, name, sex, head, country, level);
    beginDay(player);
}

void makeVeteran(Player& player, const std::string& name) {
    begin(player, name, 1, ImageId(141), 2, 60);
    MainDataRecord& main = player.main;
    main.vip = 11; // this VIP level unlocks the last kind of purchase
    raiseVip(player, 0);
    main.silver = 5'000'000;
    main.gold = 20'000;
    main.XingHun = main.BiWu_Prestige = main.Family_Prestige = 500'000;
    main.GeneralExpPool = generals::GetGeneralMaxExpPool(main.level) * 9 / 10;
    beginDay(player);
    main.Guide = (1 << 15) - 1; // all stages of the tutorial are done

    openPositions(player);
    int position = 2;
    for (TableRow row : table("general").getArrDataByField("Type", 4)) {
        if (player.generals.size() >= 12) break;
        position <= 5 ? place(player, row.id<GeneralId>(), position++)
                      : void(player.addGeneral(row.id<GeneralId>()));
    }
    place(player, GeneralId(7001), 6);
    for (GeneralRecord& general : player.generals) general.Lv = 40;
    player.generals.back().Lv = 60;

    // A few of every kind of item, except for the cheat items at the beginning of the tables.
    constexpr ItemId firstItem{201};
    constexpr EquipId cheatsWeapon{1010};
    for (int kind = E_BAGITEM_TYPE_DRUG; kind <= E_BAGITEM_TYPE_DANWAN; ++kind) {
        int left = 20;
        for (TableRow row : table("item").getArrDataByField("item_type", kind))
            if (kind != E_BAGITEM_TYPE_GENERAL && left-- > 0 && row.id<ItemId>() >= firstItem)
                player.addItem(row.id<ItemId>(), 20);
    }
    for (int kind = E_BAGITEM_TYPE_EQUIP; kind <= E_BAGITEM_TYPE_LINGBAO; ++kind) {
        int left = 10;
        for (TableRow row : table("equipt").getArrDataByField("Type", kind))
            if (left-- > 0 && row.id<EquipId>() != cheatsWeapon) player.addEquip(row.id<EquipId>());
    }
    for (ItemId material : {ItemId(219), ItemId(226)}) player.addItem(material, 200);
    for (ItemId pill(301); pill.value <= 309; ++pill.value) player.addItem(pill, 3);
    // Boxes, keys, tokens and everything that the war uses.
    for (ItemId item = firstItem; item.value <= 242; ++item.value)
        if (player.items.GetItemNumberByTempId(item) == 0) player.addItem(item, 20);

    foundGreatLegion(player, "桃园义军", ImageId(201));
    grantMercenary(player, 3);
    postBacklog(player);
    fillPrison(player);

    // The veteran has won four chapters, which unlocks the first elite battles, and some floors of the tower.
    Progress& progress = Progress::of(player);
    for (std::size_t i = 0; i < 4 && i < progress.normal.size(); ++i)
        for (FubenPoint& point : progress.normal[i].Point) point.Stars = 3;
    progress.tower.MaxLayer = progress.tower.CurrentLayer = 8;
    for (int floor = 1; floor < 8 && !progress.tower.floors.empty(); ++floor)
        progress.tower.floors[0].Point[floor - 1].Stars = 3;
}
