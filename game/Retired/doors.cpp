// The menu entries of retired screens. The screens that used to open them are gone, so each entry first
// requests the data that its screen needs.
#include "game/Retired/doors.h"

#include "game/Base/kinds.h"
#include "game/Fight/FightServer.h"
#include "game/Fight/doors.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Network/packet/arena.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/dobk.h"
#include "game/Network/packet/mercenary.h"
#include "game/Network/packet/science.h"
#include "game/Network/packet/shop.h"
#include "game/Retired/GuideManager.h"
#include "game/Retired/login.h"
#include "game/Retired/overlays.h"
#include "game/Retired/screens.h"
#include "game/Test/scenes.h"
#include "game/serverDB/item.h"
#include "game/serverDB/lord.h"

using namespace engine;
using developer::Entry;

namespace retired {

namespace {

using Open = std::function<void(Life& menu)>;

Open ignoringMenu(void (*open)()) {
    return [open](Life&) { open(); };
}

template <class Message, class... Arguments>
Open after(Message& message, Open open, Arguments... arguments) {
    return [&message, open, arguments...](Life& menu) {
        message.ask(menu, {arguments...}, [&menu, open] { open(menu); });
    };
}

/// An entry for a screen of the legion. It first requests the data that the legion's town normally loads.
Entry legionEntry(std::string name, Open open) {
    Open withData =
        after(Packet_CorpsGetInfo, after(Packet_CorpsGetMemList, after(Packet_ScienceLevel, open)));
    return {
        std::move(name),
        [withData](Life& menu) { server_mainDB->nCorps ? withData(menu) : createTimeLayer("请先加入军团"); },
        true};
}

/// A test screen for overlays.
class Overlays : public developer::TestColumn {
public:
    Overlays() : TestColumn("Overlays") {
        createMainBtnLayer(*this);
        item("AniSkipLayer", [this] {
            replaceChild(
                std::make_unique<AniSkipLayer>([this] { removeChild(layerGuide_Tag); }), layerGuide_Tag);
        });
        item("CoinInfoBar", [this] {
            CoinInfoBar::AddCoinBar(*this).UpdateCoinBar({CoinId(1), CoinId(2), CoinId(3)}, true);
        });
        item("Ok_Cancel", [this] {
            createOk_Cancel_TipLayer(life, "主公确定要这样做吗？", [] { createTimeLayer("遵命"); });
        });
        item("showErrorTip",
             [] { showErrorTip("出了一点差错。这段话在一行里写不下，所以接着写在第二行。", 2); });
        item("NoticeTipLayer",
             [] { ShowNoticeTipLayer("天下大势，分久必合", 36, {255, 231, 70}, {640, 240}); });
        item("ItemInfoLayer", [this] {
            const ItemRecord& stack = nthOrEmpty(*server_itemDB, 1);
            if (stack.ItemID) createItemInfo(life, stack.ItemID, stack.Count);
        });
        item("TipVIPLayer", [this] {
            auto& slot = field.replaceChild(std::make_unique<Sprite>("mark/slot"), 1);
            slot.position = {570, 320};
            TipVIPLayer(eVipFunction_5, slot);
        });
        item("GuideManager", [this] {
            removeWhenEnded(
                life, Stage::current().scene()->replaceChild(createManager({1, 2, 3}), layerGuide_Tag));
        });
    }
};

/// Each entry plays a story that no point of a dungeon uses; `scene_1_2` is a battle without a story. They
/// run in the prologue's battle, because its result is not sent to the server.
class Scripts : public developer::TestColumn {
public:
    Scripts() : TestColumn("SceneScripts") {
        for (std::string script :
             {"scene_100", "scene_101", "scene_1_1", "scene_1_2", "scene_1_3", "scene_long_talk"})
            item(script, [this, script] { play(script); });
    }

private:
    void play(const std::string& script) {
        constexpr PointId prologue{1};
        constexpr int dragonsRiver = 1000;
        auto record = fight::InitCGFightData(prologue, getMatrixForFight());
        if (record) record->m_Scriptfile = "Script/Scene/" + script;
        if (record && script == "scene_long_talk") record->m_SceneID = dragonsRiver;
        fight::EnterBaseScene(life, std::move(record));
    }
};

void showLoading(Life&) {
    auto* loading = PushUILayer<LoadingLayer>(layerLoading_Tag);
    if (!loading) return;
    loading->SetResTable({"town/city-far", "town/city-middle", "town/city-near"});
    loading->SetCallBackFun([loading] { loading->remove(); });
    loading->Show(true);
}

void showInputUser(Life& menu) {
    createInputUserUI(
        menu, [](const std::string& account, const std::string&) { createTimeLayer("账号：" + account); });
}

} // namespace

std::vector<Entry> entries() {
    using developer::testSceneTag;
    return {
        {"Overlays", [](Life&) { PushUILayer<Overlays>(testSceneTag); }, true},
        {"SceneScripts", [](Life&) { PushUILayer<Scripts>(testSceneTag); }, true},
        {"AutoUpdateLayer", [](Life&) { showScreen<AutoUpdateLayer>(layerAuotoUpdate_Tag, ""); }},
        {"InputUserLayer", showInputUser},
        {"RegisterLogin", createRegisterLogin},
        {"LoadingLayer", showLoading},
        {"GrogShopLayer", ignoringMenu(createGrogShopLayer), true},
        {"ArenaManagerLayer", ignoringMenu(createArenaMgrLayer), true},
        {"CompetitionImageSelect", after(Packet_GetCompetitionData, CreateCompetitionImageSelect), true},
        {"UserDesertCountry", ToDesertCountry, true},
        {"MissionLayer", ignoringMenu(CreateMissionLayer), true},
        legionEntry("CorpsInfoSetLayer", ignoringMenu(ShowInfoSettingLayer)),
        legionEntry("CorpsCampAlterLayer", ShowCampLayer),
        legionEntry("CorpsChangedName", ShowCorpsChangeNameLayer),
        legionEntry("CorpsMemberManage", [](Life&) { CreateMemberLayer(legion::C_MemberLastTime); }),
        {"CorpsMemberInfoLayer", ignoringMenu(ShowMemberLayer)},
        legionEntry("CorpsDynamicLayer", showDynamicLayer),
        {"CorpsCoceralLayer", ignoringMenu(ShowCorpsCoceralLayer)},
        legionEntry("CorpsMercenaryLayer", after(Packet_CorpsYetMercenary, ignoringMenu(showMercenaryLayer))),
        legionEntry(
            "CorpsShopLayer", after(Packet_GetShopList, ignoringMenu(CreateShopLayer), ShopType::Legion)),
        {"CorpsTeachNology", after(Packet_DobkInfo, ignoringMenu(createTeachLayer), DOBK_TYPE_SW), true},
    };
}

} // namespace retired
