// Most scenes are opened by screens. The client opens only the first scene, and those that the session
// requests.
#include "game/client.h"

#include "engine/files.h"
#include "game/Guide/GuideTotalLayer.h"
#include "game/Login/CreateRoleScene.h"
#include "game/Login/DownLoadLayer.h"
#include "game/Login/StartScene.h"
#include "game/Main/Chat/ChatData.h"
#include "game/Main/Chat/doors.h"
#include "game/Main/HeroUpgrade/doors.h"
#include "game/Main/Item/GetGoodsLayer.h"
#include "game/Main/MainScene.h"
#include "game/Main/NewGuide/doors.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/login.h"
#include "game/Test/TestEngineLayer.h"

using namespace engine;

Client::Client(Stage& stage, World world, Settings settings)
    : stage(stage),
      store(world.files.empty() ? world.files : world.files / "values.json"),
      password(world.keyring),
      audio(stage.sound, store),
      session({stage.scheduler, stage.clock, world.dice, store, password, world.transport, tips, *this,
               world.sdk, world.files},
              std::move(settings)),
      conversation(std::make_unique<chat::Conversation>()) {
    stage.content.use(contentFolders()); // the session has added the installed updates to these folders
    life.keep(goodsReceived.listen([this](const Gains& gains) { createGetGoods(life, gains); }));
    life.keep(itemUsed.listen([this](const std::string& text) { createOkTipLayer(life, text); }));
    life.keep(homeEntered.listen([](HomeScene& home, bool) { tutorial::CreateNewGuideManager(home); }));
    life.keep(lordLevelUp.listen([](int level) { heroupgrade::showUpLayer(level); }));
    life.keep(sourcesWanted.listen(sources::CreateTotalLayer));
    life.keep(homeEntered.listen([](HomeScene& home, bool) { chat::ShowChatlayer(home.GetControlUI()); }));
    life.keep(stage.foreground.listen([this](double) { session.time.wake(); }));
}

Client::~Client() {
    // The screens are closed here because they still use the session while they close.
    warMap.forget();
    stage.replaceAll(std::make_unique<Scene>());
}

void Client::start() {
    if (!developer::TestEngine(session.data))
        stage.replaceAll(std::make_unique<StartScene>(StartScene::Begin::Updates));
}

void Client::showLogin(bool forcedOut) {
    warMap.forget();
    stage.replaceAll(
        std::make_unique<StartScene>(forcedOut ? StartScene::Begin::ForcedOut : StartScene::Begin::Login));
}

void Client::showLordCreation() { stage.push(createRoleUI()); }

void Client::showCity() {
    warMap.forget(); // the old map may belong to another lord, or be out of date
    auto city = std::make_unique<MainScene>();
    if (session.data.TestEngine) city->run(call(developer::showMenuToLord));
    conversation->begin();
    stage.replaceAll(std::move(city));
}

void Client::showLoading(const std::string& versions, bool update) { openLoading(versions, update); }

void Client::quit() { stage.end(); }
