// The tutorial's tour of the three capitals, on a separate copy of the land that does not show the real war.
#include "engine/stage.h"
#include "game/Common/figures.h"
#include "game/Main/CountryWar/CountryWarLogic.h"
#include "game/Main/CountryWar/camera.h"
#include "game/Main/CountryWar/doors.h"
#include "game/Main/CountryWar/terrain.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace war {

namespace {

constexpr int tourTag = 600, inFront = 9999;
constexpr double firstLook = 2, flight = 2.5, stay = 1, beat = .15;

struct Stop {
    CityId capital;
    Vec corner; ///< the point of the map in the lower left corner of the screen
};
constexpr Stop stops[] = {{CityId(34), {3201, 3364}}, {CityId(100), {0, 1396}}, {CityId(190), {3436, 76}}};

constexpr std::pair<int, const char*> fires[] = {
    {105, "Animation8"}, {107, "Animation6"}, {61, "Animation6"}, {58, "Animation6"},
    {228, "Animation6"}, {187, "Animation6"}, {191, "Animation6"}};

/// The position of the land that puts this point of the map in the lower left corner of the screen. A wide
/// phone shows more land at the sides, but nothing beyond the map's edge.
Vec positionFor(Vec corner) {
    Rect screen = Stage::current().visibleArea();
    return screen.lowerLeft() - centredOn(corner + screen.middle(), screen.size()).lowerLeft();
}

void showWhatIsSeen(Terrain& land) {
    land.show(land.toStage().inverse().boundingBoxOf(Stage::current().visibleArea()));
}

Action visit(Terrain& land, const Stop& stop) {
    auto pulse = [&land, capital = stop.capital] {
        Action once = sequence(scaleTo(beat, 1.2f), scaleTo(beat, 1));
        if (Figure* town = land.town(capital)) town->run(sequence(once, once));
    };
    return sequence(moveTo(flight, positionFor(stop.corner)), call(pulse), wait(stay));
}

Terrain* tour() {
    Scene* scene = Stage::current().scene();
    return scene ? scene->child<Terrain>(tourTag) : nullptr;
}

} // namespace

void Fun_CameraMoveByMainCity(Life& caller, std::function<void()> done) {
    COUNTRY_TYPE country = GetPlayerCountry();
    Scene* scene = Stage::current().scene();
    if (!country || !scene) return;
    int own = isKingdom(country) ? country - COUNTRY_TYPE_WEI : 0;
    auto stop = [&](int number) -> const Stop& { return stops[(own + number) % std::size(stops)]; };

    Terrain& land = scene->replaceChild(std::make_unique<Terrain>(), tourTag);
    for (auto [city, movement] : fires)
        land.cityLayer().add(effect(cityEffects, movement, placeOf(CityId(city))), inFront, -1);
    Figure& lord =
        land.cityLayer().add(CreatAnimateByResID(GetGeneralResId(server_mainDB->nModeID)), inFront, -1);
    lord.position = placeOf(stop(0).capital);
    lord.scale = {teamScale, teamScale};

    land.position = positionFor(stop(0).corner);
    showWhatIsSeen(land);
    land.run(sequence(wait(firstLook), visit(land, stop(1)), visit(land, stop(2)), visit(land, stop(0)),
                      call(caller.guard(std::move(done)))));
    land.run(every(0, [&land] {
        land.position = positionFor(-land.position); // the window may have been resized
        showWhatIsSeen(land);
    }));
}

Vec Fun_GetWorldPosByCityID(CityId city) { return tour() ? tour()->toStage(placeOf(city)) : Vec(); }

void Fun_ExitCountryWarScene() {
    if (tour()) tour()->remove();
}

} // namespace war
