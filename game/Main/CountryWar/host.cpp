// `Visit` is the screen that shows the map. It holds the map only while it is on the stage: it returns the
// map to the host when another screen or a battle covers it, and before it closes. So the map outlives all
// screens.
#include "game/Main/CountryWar/host.h"

#include <cassert>

#include "game/Audio/AudioUtil.h"
#include "game/Common/StackScene.h"
#include "game/Login/LoadingNewLayer.h"
#include "game/Main/CountryWar/CountryWarScene.h"
#include "game/Main/CountryWar/terrain.h"
#include "game/Network/packet/war.h"
#include "game/Session/session.h"

using namespace engine;

namespace war {

namespace {

Host* instance = nullptr;

constexpr double dataTimeout = 20; ///< seconds to wait for the servers' data about the war

std::vector<std::string> filesOfMap(CityId city) {
    auto files =
        Terrain::tilesAround(placeOf(findCity(city) ? city : GetMainCityByCountry(GetPlayerCountry())));
    for (COUNTRY_TYPE country : kingdoms) files.push_back(GetCountryPathByTag(country));
    files.insert(files.end(), {"zhaoyun", "guanyu", "ganning", "nanzhu_zs", roadEffects, cityEffects});
    return files;
}

} // namespace

class Host::Visit : public Screen {
public:
    /// `cover`: the loading screen; nullptr if the map is already built.
    Visit(Host& host, CityId city, std::unique_ptr<LoadingNewLayer> cover)
        : Screen("CountryWarVisit"), host(host), ground(widget("ground")), city(city) {
        host.visit = this;
        if (cover) AddLoadingUI(std::move(cover));
    }
    ~Visit() override {
        if (instance == &host && host.visit == this) host.visit = nullptr;
    }

    /// Scrolls to a city and calls `then`: at once, or as soon as the map is built.
    void lookAt(CityId wanted, std::function<void()> then) {
        if (!host.built) {
            city = city ? city : wanted;
            opened = std::move(then);
            return;
        }
        host.built->MoveToHeroPt(wanted);
        then();
    }

protected:
    void onSceneEvent(SceneEvent event) override {
        Screen::onSceneEvent(event);
        if (event == SceneEvent::Enter) takeMap();
        if (event == SceneEvent::EnterTransitionFinish && host.built) playWarMusic();
        if (event == SceneEvent::ExitTransitionStart) returnMap();
        if (event == SceneEvent::Cleanup && host.visit == this) leave();
    }

private:
    void AddLoadingUI(std::unique_ptr<LoadingNewLayer> cover) {
        loading = replaceChild(std::move(cover), layerLoading_Tag);
        loading->load(filesOfMap(city), [this] { askForWar(); });
    }

    /// Requests the war's data. The data of the cities and of the teams can arrive in either order; the map
    /// is built when both are there. It does not wait for the data of the fog.
    void askForWar() {
        auto arrived = [this](bool& part) {
            return [this, &part] {
                part = true;
                if (citiesArrived && teamsArrived) build();
            };
        };
        waiting.keep(warCitiesArrived.listen(arrived(citiesArrived)));
        waiting.keep(warTeamsArrived.listen(arrived(teamsArrived)));
        waiting.keep(warDataUnusable.listen([this] { giveUp(); }));
        waiting.keep(Stage::current().scheduler.after(dataTimeout, [this] { giveUp(); }));
        // Request the data again after each reconnect, or a team whose battle has ended meanwhile would fight
        // on for ever.
        host.following.restart();
        host.following.keep(Session::current().network.reconnected.listen(reportWarMapLoaded));
        reportWarMapLoaded();
    }

    void build() {
        waiting.restart();
        host.kept = std::make_unique<CountryWarScene>(city);
        host.built = host.kept.get();
        loading->open();
        if (onStage()) takeMap(), playWarMusic();
        callBack(std::exchange(opened, {}));
    }

    void giveUp() {
        createTimeLayer("国战数据错误，请稍后再试");
        host.forget();
    }

    void takeMap() {
        if (!host.kept) return;
        // `ground` has to cover what is behind this screen only while the map is not there.
        ground.visible = false;
        add(std::move(host.kept));
    }

    void returnMap() {
        ground.visible = true;
        if (host.built && host.built->parent() == this)
            host.kept.reset(static_cast<CountryWarScene*>(host.built->detach().release()));
    }

    void leave() {
        waiting.restart();
        host.visit = nullptr;
        AudioUtil::current().playBgm("audio/bgm/music_z.mp3");
        if (!host.built) return host.following.restart();
        host.built->closeRing();
        host.built->RemoveAtkChooseLayer();
    }

    static void playWarMusic() { AudioUtil::current().playBgm("audio/bgm/music_g.mp3"); }

    Host& host;
    Node& ground;

    // These members are only used until the map is built.
    CityId city;
    std::function<void()> opened;
    Handle<LoadingNewLayer> loading;
    bool citiesArrived = false, teamsArrived = false;
    Life waiting;
};

Host::Host() {
    assert(!instance);
    instance = this;
}

Host::~Host() { instance = nullptr; }

Host& Host::current() {
    assert(instance);
    return *instance;
}

void Host::OpenCountryWarLayer(CityId city, std::function<void()> opened) {
    // The lord may have joined another kingdom since the map was built.
    if (built && server_CountryWarPalyerInfoDB->Country != GetPlayerCountry()) forget();
    auto there = [this] { return visit && visit->onStage(); };
    auto come = [=, this](std::unique_ptr<LoadingNewLayer> cover) {
        if (!there()) PushUILayer<Visit>(layerCountryWarTag, *this, city, std::move(cover));
        if (cover) Stage::current().drop(std::move(cover)); // another call has opened the map meanwhile
        if (visit) visit->lookAt(city, opened);
    };
    built || there() ? come(nullptr) : LoadingNewLayer::changeScene(come);
}

void Host::forget() {
    if (!built && !visit) return;
    if (visit) visit->remove();
    following.restart();
    built = nullptr;
    kept.reset();
    resetCaches(ClearOn::AnotherWar);
}

} // namespace war
