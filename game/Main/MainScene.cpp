// Buildings are identified by their tags in the scene file.
#include "game/Main/MainScene.h"

#include "game/Base/kinds.h"
#include "game/Main/Arena/doors.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/CountryWar/doors.h"
#include "game/Main/Dobk/doors.h"
#include "game/Main/Dungeon/doors.h"
#include "game/Main/LuckyDraw/doors.h"
#include "game/Main/Mail/doors.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Main/Mall/doors.h"
#include "game/Main/Pata/doors.h"
#include "game/Main/RankList/doors.h"
#include "game/Main/SignIn/doors.h"
#include "game/Rules/gate.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/mail.h"
#include "game/serverDB/rank.h"
#include "game/serverDB/shop.h"
#include "game/serverDB/signin.h"

using namespace engine;

namespace {

enum Site {
    Tavern = 14008,
    Shop,
    SignInAltar,
    Post,
    Arena,
    LegionHouse,
    PlunderCave,
    RankStele,
    Gate,
    Pagoda,
    Beacon,
    SecretShopWagon,
};

MainScene* instance = nullptr;

std::vector<Town::Building> buildings() {
    return {
        {Tavern, [] { tavern::ShowLuckyDraw(); }},
        {Shop, [] { shop::ShowMall(); }},
        {SignInAltar, signin::ShowSignIn},
        {Post, mail::ShowMail},
        {Arena, contest::ShowCompetition},
        {LegionHouse, [] { server_mainDB->nCorps ? legion::ShowCorpsScene() : legion::ShowCorpsFinder(); }},
        {PlunderCave, [] { plunder::ShowDobk(); }},
        {RankStele, [] { ranking::ShowRankList(RANKING_LIST_ATHLETICS); }},
        {Gate, [] { campaign::ShowDungeon(); }},
        // If the tower is locked, the player is told as soon as he presses the building.
        {Pagoda, [] { CheckPataOpen() && tower::ShowPata(); }, checkTowerOpen},
        {Beacon, [] { war::OpenCountryWarMap(); }},
        {SecretShopWagon, shop::ShowSecretShop},
    };
}

} // namespace

MainScene::MainScene()
    : TownScene(Kind::City, "publish/Scene_zhucheng.json", layerMainBack),
      root(replaceChild(std::make_unique<MainRootLayer>(), layerMainRoot_Tag)),
      town(root.view, scenery, buildings()) {
    place();
    // A city that is rebuilt after a lost connection keeps its scroll position.
    if (instance) root.view.inner().position.x = instance->root.view.inner().position.x;
    instance = this;
    AddSystemBtn();

    life.keep(Stage::current().resized.listen([this] { place(); }));
    auto redrawWhenChanged = [this](auto& cache) {
        life.keep(cache.changed.listen([this](Change) { showBuildings(); }));
    };
    redrawWhenChanged(server_mainDB);
    redrawWhenChanged(server_mailDB);
    redrawWhenChanged(server_SignInReward);
    redrawWhenChanged(server_ShopOpenDB);
    showBuildings();
}

MainScene::~MainScene() {
    if (instance == this) instance = nullptr;
}

MainScene* MainScene::GetPScene() { return instance; }

void MainScene::place() { root.place(town.place(root)); }

void MainScene::showBuildings() {
    auto lock = [this](Site site, bool open) {
        Figure* figure = town.building(site);
        if (Look look = open ? Look::Normal : Look::Grey; figure && figure->look() != look)
            figure->setLook(look);
    };
    lock(Arena, CheckBiWuOpen());
    lock(PlunderCave, CheckDobkOpen());
    lock(LegionHouse, openFor(eVipFunction_25, *server_mainDB));
    lock(Beacon, openFor(eVipFunction_26, *server_mainDB));
    lock(Pagoda, CheckPataOpen().open);

    auto mark = [this](Site site, bool marked) {
        Figure* figure = town.building(site);
        if (Node* point = figure ? figure->find("point") : nullptr) point->visible = marked;
    };
    mark(Post, server_mailDB->JudgeUnReadMail());
    mark(SignInAltar, server_SignInReward->JudgeUnSignInStatus());

    if (Figure* wagon = town.building(SecretShopWagon);
        wagon && (server_ShopOpenDB->open == 0 || server_ShopOpenDB->open == 1))
        wagon->visible = server_ShopOpenDB->open == 1;
}

void MainScene::frontChanged(Screen* screen) {
    TownScene::frontChanged(screen);
    root.ShowLeftInfo(!screen);
    screen ? ClearRootBtn() : AddSystemBtn();
}

void MainScene::AddSystemBtn() { replaceChild(std::make_unique<MainBtnLayer>(false), layerMainBtn_Tag); }
void MainScene::ClearRootBtn() { removeChild(layerMainBtn_Tag); }

void MainScene::GuideScroll() {
    root.view.scrollTo({70, 0}, 1);
    guided = true;
}
void MainScene::BackScrollView() {
    if (std::exchange(guided, false)) root.view.scrollTo({0, 0}, .1, false);
}

void MainScene::onSceneEvent(SceneEvent event) {
    TownScene::onSceneEvent(event);
    if (event == SceneEvent::Cleanup && instance == this) instance = nullptr;
}
