// Messages about what the lord owns: generals, equipment, items and the formation.
#include "game/Network/packet/equip.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/matrix.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/general.h"
#include "game/serverDB/item.h"
#include "tests/messages.h"

using Owned = Messages;

TEST_F(Owned, GeneralsEquipmentAndItemsAreReadFromTheirLists) {
    reply(
        MS_C_GETGENERALLIST_RETURN,
        R"([1,[[11,[900,1,1],6003,[0,1,6003,2,15,1,5000,400,300,200,10,20,30,50,0,5,6,7,8,95,75,90,2,5,1,"42",3,4],
              [7,1.2,0.9,1,2,10,6,10,10],[501,601,1,2,3,4,1.5,100,8,9,10,11,12,13,14],[[3],[0],[],[8],[1]]],
              [12,[901,1,1],80011,[1,1]]]])");
    const Generals& generals = *server_generalDB;
    ASSERT_EQ(generals.size(), 2u);
    EXPECT_EQ(generals[0].Lv, 42);
    EXPECT_EQ(generals[0].danyaoindex, 4);
    EXPECT_EQ(generals[0].talent.HurtRatio, 1.2);
    EXPECT_EQ(generals[0].skill.Skill_buff_chance, 14);
    EXPECT_EQ(generals[0].GetRelationSolidValue(4), 8);
    EXPECT_EQ(generals[0].GetRelationSolidValue(3), 0);
    EXPECT_EQ(generals.GetTempIdByGrid(Grid(11)), GeneralId(6003));
    EXPECT_TRUE(generals.IsMainGeneral(Grid(12)));
    EXPECT_FALSE(generals.IsMainGeneral(Grid(99)));
    EXPECT_FALSE(generals.GetIsHaveWJ(GeneralId(0)));

    reply(MS_C_GETEQUIPLIST_RETURN,
          "[1,[[21,[1,1,1],1011,1,0,50,[11,0,1,35,0,0,5,2,0,0,70,[[1,10,0,0],[2,20,0,0],[16,0,30,-4]]]]]]");
    EXPECT_EQ(server_equipDB->GetLevelByGrid(Grid(21)), 35);
    EXPECT_EQ(server_equipDB->GetXLTimes(Grid(21)), 2);
    EXPECT_EQ(server_equipDB->GetExpByGrid(Grid(21)), 70);
    EXPECT_EQ(server_equipDB->GetStrengthenByGrid(Grid(21)).back().Add_Valued, -4);

    reply(MS_C_GETBAGITEMLIST_RETURN,
          "[1,[[31,[1,1,1],1,206,3,0,9999,[0],[7,1]],[32,[1,1,1],1,206,3,0,9999,[0],[99,1]]]]");
    EXPECT_EQ(server_itemDB->GetItemNumberByTempId(ItemId(206)), 7);
    EXPECT_EQ(server_itemDB->GetItemNumberByGrid(Grid(32)), 99);
    EXPECT_EQ(server_itemDB->GetGridByTempIdAndType(ItemId(206), E_BAGITEM_TYPE_DRUG), Grid(31));
}

TEST_F(Owned, UpdatesReplaceAppendAndRemoveRecords) {
    auto equip = [](int grid, int id) {
        return fmt::format("[{},[1,1,1],{},0,0,0,[0,0,0,1,0,0,0,0,0,0,0,[]]]", grid, id);
    };
    reply(MS_C_GETEQUIPLIST_RETURN,
          fmt::format("[1,[{},{},{}]]", equip(7, 1011), equip(8, 1012), equip(9, 1012)));
    for (int again = 0; again < 2; ++again) {
        reply(MS_C_UPDATEEQUIPBAG_RETURN,
              fmt::format("[1,[{},{},{}]]", equip(7, 0), equip(8, 1013), equip(10, 1011)));
        ASSERT_EQ(server_equipDB->size(), 3u);
        EXPECT_EQ((*server_equipDB)[0].TempID, EquipId(1013));
        EXPECT_EQ((*server_equipDB)[1].Grid, Grid(9));
        EXPECT_EQ((*server_equipDB)[2].Grid, Grid(10));
    }
    reply(MS_C_UPDATEITEMBAG_RETURN, "[1,[[31,[],1,206,0,0,0,[0],[5,1]],[32,[],1,207,0,0,0,[0],[1,1]]]]");
    reply(MS_C_UPDATEITEMBAG_RETURN, "[1,[[31,[],1,206,0,0,0,[0],[0,1]]]]");
    ASSERT_EQ(server_itemDB->size(), 1u);
    reply(MS_C_UPDATEGENERALBAG_RETURN, "[1,[[11,[],0]]]"); // an update never removes a general
    EXPECT_EQ(server_generalDB->size(), 1u);
}

TEST_F(Owned, AFormationIsSentBackUnchanged) {
    std::string slots =
        "[[1,[11,[21,0,0,0,-1,-1]]],[2,[12,[0,0,22,0,0,0]]],[3,[0,[0,0,0,0,0,0]]],"
        "[4,[-1,[0,0,0,0,0,0]]],[5,[-1,[0,0,0,0,0,0]]],[6,[70,[-1,-1,-1,-1,-1,-1]]]]";
    int id = 0;
    Packet_GetMatrix.ask(life, {}, [&](ReplyId reply) { id = reply.value; });
    reply(MS_C_GETMATRIX_RETURN, "[1," + slots + "]");
    EXPECT_EQ(id, MS_C_GETMATRIX_RETURN);
    SendMatrixToServer(life, {});
    EXPECT_EQ(engine::Json(sent.back().body).serialized(), R"(["t0k3n",7,)" + slots + "]");

    const Matrix& matrix = *server_matrixDB;
    EXPECT_FALSE(matrix.IsShangZhen(Grid(0)));
    EXPECT_FALSE(matrix.IsShangZhenEquip(Grid(-1)));
    EXPECT_EQ(matrix.GetMatrixDBByWJ(Grid(0)), Position(3));
    EXPECT_EQ(matrix.GetEquipGrid(Position(7), Slot(1)), locked);
    EXPECT_EQ(matrix.GetGeneralGridByEquipGrid(Grid(22)), Grid(12));
    EXPECT_EQ(matrix.GetWJGridInMatrix(), (std::vector{Grid(11), Grid(12), Grid(70)}));
    EXPECT_EQ(matrix.GetEquipListByGeneralGrid(Grid(12)).size(), 6u);

    server_generalDB.edit().resize(1);
    server_generalDB.edit()[0].Grid = Grid(70);
    server_generalDB.edit()[0].ItemID = GeneralId(9001);
    auto fighters = getMatrixForFight();
    EXPECT_EQ(fighters[0].GID, Grid(12));
    EXPECT_EQ(fighters[1].GID, Grid(11));
    EXPECT_EQ(fighters[2], MatrixFighter());
    EXPECT_EQ(fighters[5], (MatrixFighter{Grid(70), GeneralId(9001)}));
}

TEST_F(Owned, ARefusedEquipmentMoveIsUndone) {
    reply(MS_C_GETMATRIX_RETURN, "[1,[[2,[12,[0,0,42,0,0,0]]],[4,[14,[0,0,0,0,0,0]]]]]");
    Matrix& matrix = server_matrixDB.edit();
    matrix.DeleteEquipByEquipGrid(Grid(42), Slot(3));
    matrix.SetEquipGrid(Grid(42), Position(4), Slot(3));
    EXPECT_EQ(matrix.GetEquipGrid(Position(2), Slot(3)), Grid(0));
    EXPECT_EQ(matrix.GetGeneralGridByEquipGrid(Grid(42)), Grid(14));

    SendMatrixToServer(life, [&] { ++called; });
    reply(MS_C_CHANGEMATRIX_RETURN, "[0]");
    EXPECT_FALSE(notes.overlay);
    EXPECT_FALSE(notes.said.empty());
    EXPECT_EQ(sent.back().id, C_MS_GETMATRIX);
    reply(MS_C_GETMATRIX_RETURN, "[1,[[2,[12,[0,0,42,0,0,0]]],[4,[14,[0,0,0,0,0,0]]]]]");
    EXPECT_EQ(matrix.GetGeneralGridByEquipGrid(Grid(42)), Grid(12));
    EXPECT_EQ(called, 0);
}

TEST_F(Owned, SalesReportTheCoinsTheyReturn) {
    for (auto [answer, coins] : {std::pair{"[1,0]", 0u}, {"[1,[[[1,500]],[[219,2]]]]", 1u}, {"[1]", 0u}}) {
        std::size_t back = 9;
        Packet_SellItem.ask(
            life, {Grid(31), 1, Sale::Item}, [&](const Gains& gains) { back = gains.coins.size(); });
        reply(MS_C_SELLITEM_RETURN, answer);
        EXPECT_EQ(back, coins) << answer;
    }
}

TEST_F(Owned, WornPiecesAreCountedSeparately) {
    auto equip = [](int grid) { return fmt::format("[{},[],1012]", grid); };
    reply(MS_C_GETEQUIPLIST_RETURN, fmt::format("[1,[{},{},{}]]", equip(7), equip(8), equip(9)));
    reply(MS_C_GETMATRIX_RETURN, "[1,[[2,[12,[0,0,8,0,0,0]]]]]");
    EXPECT_EQ(server_equipDB->GetEquipNumberByTempId(EquipId(1012)), 3);
    EXPECT_EQ(server_equipDB->GetEquipNumByTempId(EquipId(1012), *server_matrixDB), 2);
}

TEST_F(Owned, AReplyWithTooManyEmptyRecordsIsRejected) {
    std::string flood = "[1,[[]";
    for (int i = 0; i < 100'000; ++i) flood += ",[]";
    reply(MS_C_GETGENERALLIST_RETURN, flood + "]]");
    EXPECT_FALSE(server_generalDB);
}
