// Each kind of mark for cities has its own layer, so that the points of all cities are drawn in one call.
// On each layer, the marks of a city have the city's number as their tag.
#include "game/Main/CountryWar/CountryWarRaderLayer.h"

#include <fmt/format.h>

#include "game/Common/colors.h"
#include "game/Common/figures.h"
#include "game/Main/CountryWar/camera.h"
#include "game/Main/CountryWar/terrain.h"
#include "game/Rules/things.h"

using namespace engine;

namespace war {

namespace {

constexpr float markSize = 22, cloudWidth = 64;
constexpr int countryFigure = 1;

/// Shu is green and Wu red, as their roofs and flags are.
Colour colourOf(COUNTRY_TYPE country) {
    switch (country) {
        case COUNTRY_TYPE_WEI: return {40, 136, 217};
        case COUNTRY_TYPE_SHU: return {38, 196, 116};
        case COUNTRY_TYPE_WU: return {227, 72, 36};
        case COUNTRY_TYPE_QUN: return black;
        case COUNTRY_TYPE_BEIDI:
        case COUNTRY_TYPE_XIRONG:
        case COUNTRY_TYPE_DONGYI: return {120, 29, 111};
        case COUNTRY_TYPE_HUANG: return {202, 189, 39};
    }
    return white;
}

struct Kingdom {
    const char *sign, *name;
    Colour colour;
};
Kingdom kingdomOf(COUNTRY_TYPE country) {
    static constexpr Kingdom all[] = {
        {"魏", "魏国", kit::blue}, {"蜀", "蜀国", kit::green}, {"吴", "吴国", kit::red}};
    return isKingdom(country) ? all[country - COUNTRY_TYPE_WEI] : Kingdom{all[0].sign, "未知", all[0].colour};
}

std::string_view situationName(int SanGuoState) {
    static constexpr const char* names[] = {
        "三国鼎立", "吴蜀争霸", "吴魏争霸", "蜀魏争霸", "吴蜀联盟", "吴魏联盟", "蜀魏联盟"};
    return SanGuoState >= 1 && SanGuoState <= std::ssize(names) ? names[SanGuoState - 1] : "";
}

/// Creates a picture for the radar, scaled to `width`. `place` is a position on the map.
std::unique_ptr<Sprite> mark(std::string_view picture, Vec place, float width) {
    auto sprite = std::make_unique<Sprite>(picture);
    sprite->position = toRadar(place);
    sprite->size = sprite->size * (width / std::max(1.f, sprite->size.width));
    return sprite;
}

} // namespace

void showCountryBadge(View button) {
    Kingdom own = kingdomOf(GetPlayerCountry());
    button.setText("Label_Country", own.sign);
    button.setColour("Label_Country", own.colour);
}

CountryWarRaderLayer::CountryWarRaderLayer(State& state, std::function<void(Vec)> dragged,
                                           std::function<void()> closed)
    : Screen("Image/CountryWarRaderLayer.json"),
      state(state),
      burning(widget("Panel_Burn")),
      attacked(widget("Panel_Attack")),
      points(widget("Panel_Point")),
      armies(widget("Panel_Event")),
      fog(widget("Image_Misty")),
      frame(widget("Image_area")),
      pages(subview("Image_TabPage"), state.teams) {
    widget("ScrollView_Map").onTouch = [this, dragged = std::move(dragged)](const Touch& touch) {
        if (touch.phase != TouchPhase::Cancelled) dragged(fromRadar(points.fromStage(touch.point)));
    };
    onTap("Button_Radar", std::move(closed));
    showCountryBadge(subview("Button_Radar"));

    life.keep(state.cityChanged.listen([this](CityId city) { showCity(city); }));
    life.keep(state.fogChanged.listen([this](FogId region) { SetMistyState(region); }));
    life.keep(server_CountryPattern.changed.listen([this](Change) { UpdateSanGuoPattern(); }));
    life.keep(Stage::current().resized.listen([this] { movePanelsToEdges(); }));
    for (const CityRoadNode& city : cities()) showCity(city.CurNode);
    for (FogId region; exists(region); ++region.value) SetMistyState(region);
    UpdateSanGuoPattern();
    movePanelsToEdges();
}

void CountryWarRaderLayer::movePanelsToEdges() {
    widget("Panel_Left").position.x = Stage::current().visibleOrigin().x / 2;
    widget("Panel_Right").position.x = -Stage::current().visibleOrigin().x;
}

void CountryWarRaderLayer::markExit(Vec place, COUNTRY_TYPE country, bool toLegion) {
    auto picture = toLegion ? fmt::format("Image/imgres/countrywar/corps_{}.png", int(country)) // {} = 1..3
                            : fmt::format("Image/imgres/countrywar/main_{}.png", int(country)); // {} = 1..3
    attacked.add(mark(picture, place, 18));
}

void CountryWarRaderLayer::MoveToArea(Rect window) {
    Rect shown = toRadar.boundingBoxOf(window);
    frame.position = shown.middle();
    frame.size = shown.size();
}

void CountryWarRaderLayer::PlayRadarAni() {
    if (auto* compass = find<Figure>("compass")) playThenLoop(*compass, "Animation2", "Animation1");
}

void CountryWarRaderLayer::showCity(CityId city) {
    CityLook look = state.look(city);
    Vec place = placeOf(city);
    int tag = int(city.value);
    bool capital = isCapital(city);
    auto point = capital ? mark("Image/imgres/countrywar/point_main.png", place, 30)
                         : mark("Image/imgres/countrywar/point.png", place, 12);
    point->tint = colourOf(look.owner);
    points.replaceChild(std::move(point), tag);

    for (Node* layer : {&burning, &attacked, &armies}) layer->removeChild(tag);
    if (look.burns)
        burning.replaceChild(effect(roadEffects, capital ? "Animation4" : "Animation3", toRadar(place)), tag);
    if (look.attackable)
        attacked.replaceChild(mark("Image/imgres/countrywar/state_attack.png", place, markSize), tag);
    if (look.EventTab.empty()) return;
    Node& standing = armies.replaceChild(std::make_unique<Node>(), tag);
    for (const ExpeditionEvent& army : look.EventTab)
        if (TableRow row = table("expendition").getDataById(army.Index))
            standing.add(mark(picture(row.id<ImageId>("LResImgID")), place, markSize * .75f));
}

void CountryWarRaderLayer::SetMistyState(FogId region) {
    Node& clouds = fog.replaceChild(std::make_unique<Node>(), int(region.value) + 1);
    for (CityId city : coveredBy(state.fog(region).MistyIndex))
        clouds.add(mark("map/fog", placeOf(city), cloudWidth));
}

void CountryWarRaderLayer::UpdateSanGuoPattern() {
    TableRow figure = GetCountryRes(GetPlayerCountry(), server_CountryPattern->CountryLevel);
    if (!server_CountryPattern || !figure) return;
    setNumber("Label_CityNum", server_CountryPattern->CountryNum);
    widget("Image_Country")
        .replaceChild(effect(figure.text("ani_name"), figure.text("ani_act")), countryFigure);
    setText("Label_Info", situationName(server_CountryPattern->SanGuoState));
    setText("Label_CountryName", fmt::format("{}    城", kingdomOf(GetPlayerCountry()).name));
}

} // namespace war
