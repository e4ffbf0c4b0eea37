// All stages of the tutorial, reported to the server as the screens do it.
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/luckydraw.h"
#include "game/Network/packet/matrix.h"
#include "game/Network/packet/mission.h"
#include "tests/online.h"

TEST_F(Online, ANewLordCanCompleteTheTutorial) {
    session->login.SaveUserInfo("zhangfei", "changban");
    session->login.handleToMainLayer();
    settle();
    Packet_CreateCharacter.ask(
        life, {1, ImageId(141), "张翼德", 0, 2}, [&] { session->login.HandelRoleLogin(); });
    settle();
    ASSERT_EQ(screens.scene, "city");

    int stage = 0;
    auto report = [&](auto& request, engine::Json::List values) {
        bool answered = false;
        request.expect(life, [&](auto...) { answered = true; });
        Packet_SetNewGuide.send({stage++, std::move(values)});
        settle();
        EXPECT_TRUE(answered) << "stage " << stage;
    };
    auto formation = [](const Matrix& matrix) { return engine::Json::List{codec::write(matrix)}; };
    auto place = [&](int position) {
        Matrix matrix = *server_matrixDB;
        for (const GeneralRecord& general : *server_generalDB)
            if (!matrix.IsShangZhen(general.Grid) && general.ItemID != GeneralId(7004)) {
                matrix.SetGeneralGrid(general.Grid, Position(position));
                break;
            }
        return formation(matrix);
    };
    Packet_SetNewGuide.send({stage++, {}});
    // A refused request does not finish its stage.
    Packet_SetNewGuide.send({7, {3}}); // claims a mission that is not completed yet
    settle();
    EXPECT_EQ(std::exchange(screens.said, {}).size(), 1u);
    EXPECT_EQ(server->lord("zhangfei").main.Guide, 1);

    report(Packet_LuckyDraw, {0, 1});
    report(Packet_LuckyDraw, {1, 1});
    ASSERT_EQ(server_generalDB->size(), 4u); // with the guardian
    report(Packet_ChangeMatrix, place(2));
    report(Packet_ChangeMatrix, place(3));
    Grid second = server_matrixDB->GetGeneralGrid(Position(2));
    EXPECT_TRUE(second);
    report(Packet_UseItem, {server_itemDB->GetGird(ItemId(208)).value, 1, 208});
    report(Packet_GeneralUpLevel, {second.value, 1});
    report(Packet_GetReceiveMissionNormalData, {3});
    report(Packet_GetReceiveMissionNormalData, {4});
    for (int point : {1, 2, 3}) {
        Packet_BattleBegin.ask(life, {SceneId(10100), PointIndex(point)});
        settle();
        report(Packet_BattleEnd, {10100, point, point == 2 ? -1 : 3}); // a defeat completes the stage too
    }
    report(Packet_GetReceiveMissionNormalData, {1});
    Matrix armed = *server_matrixDB;
    Grid armour = server_equipDB->first(&EquipRecord::TempID, EquipId(1012)).Grid;
    armed.SetEquipGrid(armour, Position(1), Slot(3));
    report(Packet_ChangeMatrix, formation(armed));
    report(Packet_StrengthenEquip, {armour.value, 0});
    EXPECT_EQ(server_mainDB->Guide, (1 << 15) - 1);
    EXPECT_TRUE(screens.said.empty());
}
