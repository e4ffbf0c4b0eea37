// The legion's town is not a Screen but a HomeScene, which is pushed over the city.
#include "game/Main/Corps/doors.h"

#include "game/Common/door.h"
#include "game/Common/home.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsLayer.h"
#include "game/Main/Corps/CorpsScene.h"
#include "game/Network/packet/corps.h"
#include "game/Rules/gate.h"

namespace legion {

static bool checkInLegion(TipId tip) {
    if (!server_mainDB->nCorps) ShowCommonTips(tip);
    return bool(server_mainDB->nCorps);
}

bool ShowCorpsScene() {
    constexpr TipId joinOneFirst{1507};
    if (!checkInLegion(joinOneFirst)) return false;
    if (!GetCurParent()) {
        HomeScene::host()->closeScreens();
        return true;
    }
    return openDoor({.request = asks(Packet_CorpsGetInfo), .make = [] {
                         CreateCorpsScene();
                         return nullptr;
                     }});
}

bool ShowCorpsFinder(E_Corps_Type tab) {
    return openDoor({.tag = layerCorpsTag,
                     .gate = [] { return checkUnlocked(eVipFunction_25, "创建军团功能"); },
                     .make = makes<CorpsLayer>(tab)});
}

bool checkResearched(Science_Type type) {
    constexpr TipId notResearched{1458};
    if (server_ScienceLevelDB->empty()) return false;
    if (GetScienceLevel(type) > 0) return true;
    confirm(sceneLife(), notResearched, {}, [type] { ShowTechnology(type); });
    return false;
}

void GetConteobile() { Packet_CorpsGetInfo.send({}); }

static void CheckIsCorpsLead(Life& caller, std::function<void(bool leads)> then) {
    auto answer = [then] { then(n_GolbPosition() == CorpsOfficial::Leader); };
    server_CorpsMember->empty() ? Packet_CorpsGetMemList.ask(caller, {}, answer) : answer();
}

void LeaveCorps(Life& caller, std::function<void()> left) {
    static constexpr TipId noLegion{1060}, leaderStays{1432}, question{1455}, farewell{1474};
    if (!checkInLegion(noLegion)) return;
    auto gone = [left] {
        JieSanCallBack();
        ShowCommonTips(farewell);
        engine::callBack(left);
    };
    CheckIsCorpsLead(caller, [&caller, gone](bool leads) {
        if (leads) return ShowCommonTips(leaderStays);
        confirm(caller, question, {}, [&caller, gone] { Packet_CorpsLeave.ask(caller, {}, gone); });
    });
}

} // namespace legion
