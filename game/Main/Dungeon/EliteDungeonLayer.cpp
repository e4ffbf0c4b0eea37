// The map scrolls only a few points beyond the one to be fought next. Once a point is open, no cloud covers
// it again.
#include "game/Main/Dungeon/EliteDungeonLayer.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Common/finger.h"
#include "game/Main/Dungeon/EnterPointLayer.h"

using namespace engine;

namespace campaign {

namespace {

constexpr int pointsOnAPicture = 5;
constexpr int cloudZ = 1000;

} // namespace

EliteDungeonLayer::EliteDungeonLayer() : Screen("DungeonEliteLayer") {
    for (const ElitePoint& point : elitePoints()) sites.push_back({point});
    onTap("Button_AddTimes", [this] { offerAttempts(life, {nextSite().point.scene, {}}, "金币不足"); });
    addBackground();
    fitWindow();
    life.keep(Stage::current().resized.listen([this] { fitWindow(); }));
    followProgress(life, [this] { UpdateEliteMap(); });

    float room = view.inner().size.width - view.size.width;
    if (room > 0)
        view.scrollTo({std::clamp(100 * (nextSite().place.x - view.size.width / 2) / room, 0.f, 100.f), 0});
}

const EliteDungeonLayer::Site& EliteDungeonLayer::nextSite() const {
    return nthOrEmpty(sites, rulesNow().GetLastSceneIdxAndPointIdx(DungeonsType::Elite).index.value);
}

void EliteDungeonLayer::addBackground() {
    float x = 0;
    for (int number = 1; (number - 1) * pointsOnAPicture < std::ssize(sites); ++number) {
        auto& land = view.add<Sprite>(fmt::format("Image/imgres/dungeon/elite_{}.png", number)); // {} = 1..3
        land.anchor = {};
        land.position.x = x;
        x += land.size.width;
    }
}

void EliteDungeonLayer::fitWindow() {
    // The land is only as high as the design area, so it is enlarged in taller windows.
    Size visible = Stage::current().visibleSize();
    float scale = visible.height / Stage::design.height;
    view.scale = {scale, scale};
    view.position = Stage::current().visibleOrigin();
    view.size = {visible.width / scale, Stage::design.height};
    view.setInnerSize({nextSite().pageWidth, Stage::design.height});
}

void EliteDungeonLayer::UpdateEliteMap() {
    DungeonLogic rules = rulesNow();
    const Site& next = nextSite();
    Node& roads = view.inner().replaceChild(std::make_unique<Node>(), roadsTag);
    const Site* before = nullptr;
    for (Site& site : sites) {
        if (!site.town) rules.CheckEliteDunOpen(site.point) ? open(site) : cover(site);
        if (site.town) site.town->UpdatePointStars(rules.stars(site.point));
        if (before)
            drawRoad(roads, before->place, site.place, site.town && site.point.index <= next.point.index);
        before = &site;
    }
    view.setInnerSize({next.pageWidth, Stage::design.height});

    Attempts attempts = rules.attempts(next.point);
    showEnough(*this, "Label_Times", std::to_string(attempts.left()), attempts.IsEnoughTimes());
    setShown("Button_AddTimes", !attempts.IsEnoughTimes());
}

void EliteDungeonLayer::open(Site& site) {
    if (site.cover) std::exchange(site.cover, nullptr)->remove();
    site.town = &view.inner().add<PointWidget>(
        site.point, PointType::Big, site.place,
        [this, point = site.point] { OpenEnterPointLayer(life, point); });
}

void EliteDungeonLayer::cover(Site& site) {
    if (site.cover || site.cloud < 0) return;
    auto& cloud = view.add<Figure>("Image/imgres/effectfile/UI_yun.ExportJson");
    cloud.name = fmt::format("cloud_{}", site.point.index.value);
    cloud.play(fmt::format("Animation{}", site.cloud));
    cloud.position = site.place + site.cloudOffset;
    cloud.scale = site.cloudScale;
    cloud.rotation = site.cloudRotation;
    cloud.z = cloudZ;
    site.cover = &cloud;
}

void EliteDungeonLayer::GoToManagerCallFuncByElite() {
    const Site& next = nextSite();
    if (Node* target = next.town ? &next.town->image() : next.cover) pointAt(*target);
}

} // namespace campaign
