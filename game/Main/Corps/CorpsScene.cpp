// `Site` lists the town's buildings by their tags in the scene file. The town sends requests without a
// callback and listens to the caches instead. A message keeps only one callback, so if the town passed one,
// a screen that waits for the same reply would lose its callback.
#include "game/Main/Corps/CorpsScene.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/Common/door.h"
#include "game/Common/icons.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/Corps/CorpsContentLayer.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsTopLayer.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Corps/emblems.h"
#include "game/Main/CountryLevel/doors.h"
#include "game/Main/CountryWar/doors.h"
#include "game/Main/Mall/doors.h"
#include "game/Main/MissionNormal/doors.h"
#include "game/Main/PrisonCell/doors.h"
#include "game/Main/town.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/science.h"
#include "game/Network/packet/welfare.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace legion {

namespace {

enum Site {
    DivineTree = 14017,
    Prison,
    Camp,
    Charity,
    MercenaryCamp,
    TechnologyHall,
    Temple,
    MissionBoard,
    Shop,
    BuildingSite,
    MessHall,
    Lookout = 14568,
    CityGate,
};

constexpr int TAG_SCENE_CORPS = 1, TAG_LAYER_CORPS = 2;
constexpr TipId stillBuilding{1616}, noLongerMember{1622};

std::vector<Town::Building> buildings() {
    return {
        {DivineTree, ShowDivineTree},
        {Prison, prison::ShowPrison},
        {Camp, [] { country::ShowCountryLevel(); }},
        {Charity, ShowCharity},
        {MercenaryCamp, ShowMercenaries},
        {TechnologyHall, [] { ShowTechnology(); }},
        {Temple, [] { checkResearched(E_SCIENCE_TYPE_CORPS_ANIMAL) && CreateSpiriteLayer(); }},
        {MissionBoard, [] { missions::ShowMissions(Mission_Corps); }},
        {Shop, [] { checkResearched(E_SCIENCE_TYPE_CORPS_SHOP) && shop::ShowShopLayers(ShopType::Legion); }},
        {BuildingSite, [] { ShowCommonTips(stillBuilding); }},
        {MessHall, ShowMessHall},
        {Lookout, [] { war::OpenCountryWarMap(); }},
        {CityGate, backToCity},
    };
}

void showPanel() { openDoor({.tag = layerCorpsMemberTag, .make = makes<CorpsContentLayer>()}); }

/// The layer over the buildings: the scroll view that moves them, the legion's icon, name and level, and the
/// currency bar.
class CorpsSceneLayer : public Screen {
public:
    CorpsSceneLayer() : Screen("Image/CorpsSceneLayer.json") {
        onTap("Image_CorpsIcon", showPanel);
        onTap("Image_Manage", showPanel);
        ShowTopLayer(*this);
        life.keep(server_CorpsGetInfoDB.changed.listen([this](Change) { showLegion(); }));
        showLegion();
    }

    void place(Vec extra) {
        widget("Panel_HeadIcon").position = {0, extra.y};
        if (Node* bar = child(layerCoinBar_Tag)) bar->position = barPlace + extra * .5f;
    }

    ScrollView& view = widget<ScrollView>("ScrollView_SceneLayer");

private:
    void showLegion() {
        constexpr float nameRoom = 140;
        const CorpsInfoRecord& corps = *server_CorpsGetInfoDB;
        setIcon("Image_CorpsIcon", bannerOf(corps.flag));
        setNumber("Label_Level", corps.level);
        setText("Label_CorpsName", corps.name, nameRoom);
    }
};

class CorpsScene : public TownScene {
public:
    CorpsScene()
        : TownScene(Kind::Town, "publish/Scene_juntuan.json", TAG_SCENE_CORPS),
          root(replaceChild(std::make_unique<CorpsSceneLayer>(), TAG_LAYER_CORPS)),
          town(root.view, scenery, buildings()) {
        root.view.onTouch = [this, ofBuildings = root.view.onTouch](const Touch& touch) {
            if (server_mainDB->nCorps) return ofBuildings(touch);
            if (touch.phase == TouchPhase::Ended) sendHome();
        };
        if (Figure* site = town.building(BuildingSite)) site->setLook(Look::Grey);
        place();
        UpdateCoutryState();

        life.keep(Stage::current().resized.listen([this] { place(); }));
        life.keep(server_CorpsGetInfoDB.changed.listen([this](Change) { UpdateCoutryState(); }));
        // When the lord's record changes, the legion's may have changed too. The server does not push it, so
        // it is requested.
        life.keep(server_mainDB.changed.listen([this](Change) {
            server_mainDB->nCorps ? GetConteobile() : closeLostLegion();
        }));
        life.keep(GetScienceUpdate(E_SCIENCE_TYPE_CORPS_TREE).changed.listen([this](Change) {
            UpdateGodTreeState();
        }));
        life.keep(EnterPresentLayer.listen(ShowCharity));

        server_CorpsMember.reset(); // the cache may still list the members of the lord's former legion
        Packet_CorpsGetMemList.send({});
        Packet_ScienceLevel.send({});
    }

    Node& GetControlUI() override { return root; }

protected:
    void onSceneEvent(SceneEvent event) override {
        TownScene::onSceneEvent(event);
        if (event == SceneEvent::Cleanup) life.restart();
        if (event != SceneEvent::EnterTransitionFinish) return;
        // The lord may have lost his legion while another scene, such as a battle, covered the town.
        if (!server_mainDB->nCorps) return closeLostLegion();
        Packet_CorpsScienceUpDate.send({E_SCIENCE_TYPE_CORPS_TREE});
    }

private:
    void place() { root.place(town.place(root)); }

    /// A lord who has lost his legion is sent home when he taps the town. If an open screen covers the town,
    /// he is sent home at once, unless it is the war's map, which also works without a legion.
    void closeLostLegion() {
        // After leaving or disbanding, the reply takes the lord to the city, unless it was lost.
        bool replyComes = Packet_CorpsLeave.awaited() || Packet_CorpsDelete.awaited();
        bool covered = std::ranges::any_of(
            children(), [this](auto& one) { return one.get() != &root && dynamic_cast<Screen*>(one.get()); });
        if (!onStage() || !covered || child(layerCountryWarTag) || replyComes) return;
        if (!told) sendHome();
    }

    void sendHome() {
        told = true;
        ShowCommonTips(life, noLongerMember, {}, [](bool) { JieSanCallBack(); });
    }

    void UpdateGodTreeState() {
        const WelfareRecord& tree = *GetScienceUpdate(E_SCIENCE_TYPE_CORPS_TREE);
        int first = 2 * treeAge(tree.nCurCount, tree.nMaxLimite) + 1;
        town.setMovements(
            DivineTree, fmt::format("Animation{}", first), fmt::format("Animation{}", first + 1));
    }

    void UpdateCoutryState() {
        static const std::vector<std::string> camps{"zhenying_wei", "zhenying_shu", "zhenying_wu"};
        if (const std::string& camp = nthOrEmpty(camps, server_CorpsGetInfoDB->country); !camp.empty())
            town.setMovements(Camp, camp, camp + "01");
    }

    CorpsSceneLayer& root;
    Town town;
    bool told = false; ///< whether sendHome() has shown its message; closeLostLegion() does not repeat it
};

} // namespace

void CreateCorpsScene() {
    if (GetCurParent()) Stage::current().push(std::make_unique<CorpsScene>());
}

void JieSanCallBack() {
    if (!GetCurParent()) backToCity();
    server_CorpsGetInfoDB.reset();
    server_CorpsMember.reset();
    server_ScienceLevelDB.reset();
}

} // namespace legion
