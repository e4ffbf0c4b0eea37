// The effects on a city follow its state: those that are still needed play on, the others are removed. Only
// the chain of a locked city starts anew.
#include "game/Main/CountryWar/CityNode.h"

#include <fmt/format.h>

#include "engine/layout.h"
#include "game/Common/view.h"
#include "game/Rules/things.h"

using namespace engine;

namespace war {

namespace {

/// Tags of the nodes on a town, from back to front.
enum Part {
    Fire = 100 + COUNTRYWAR_CITY_BURN,
    Swords = 100 + COUNTRYWAR_CITY_ATTACK,
    Shield,
    Padlock,
    NamePlate = 998,
    Army = 2222,
};
/// The chain of a locked city has this tag plus the city's number. Chains are on the city layer, behind the
/// towns.
constexpr int firstChain = 5000;

constexpr Vec padlockPlace{0, 20}, armyPlace{5, 110};
constexpr Size leastTouch{96, 96};

template <class Make>
void showIf(Node& parent, int tag, bool needed, Make make) {
    if (!needed) return parent.removeChild(tag);
    if (!parent.child(tag)) parent.replaceChild(make(), tag);
}

/// Shows a town in the colours of the kingdom that owns it, or as a free town if none does. Capitals, passes,
/// harbours and farms look the same for every owner.
void showColours(Figure& town, COUNTRY_TYPE owner) {
    static constexpr std::string_view sets[] = {
        "Scene_guozhan_qun0", "Scene_guozhan_wei0", "Scene_guozhan_shu0", "Scene_guozhan_wu0"};
    const std::string& figure = town.figure();
    if (std::ranges::count(sets, figure.substr(0, figure.size() - 1)))
        town.setFigure(fmt::format("{}{}", sets[isKingdom(owner) ? owner : 0], figure.back()));
}

void showLock(Terrain& terrain, Figure& town, CityId city, const CityLook& look) {
    showIf(town, Shield, look.shielded, [] { return effect(lockEffects, "Animation1"); });
    showIf(
        town, Padlock, bool(look.lockedTo), [] { return effect(lockEffects, "Animation2", padlockPlace); });
    int tag = firstChain + int(city.value);
    terrain.cityLayer().removeChild(tag);
    if (!look.lockedTo) return;
    Vec centre = placeOf(look.lockedTo);
    auto chain = effect(lockEffects, "Animation3", (town.position + centre) * .5f);
    chain->rotation = engine::GetPointAngle(town.position, centre);
    terrain.cityLayer().add(std::move(chain), -1, tag);
}

/// Shows the expedition army in the town; if there are several, the last to arrive.
void showArmy(Figure& town, const CityLook& look) {
    TableRow army =
        look.EventTab.empty() ? TableRow() : table("expendition").getDataById(look.EventTab.back().Index);
    town.removeChild(Army);
    if (army)
        town.replaceChild(std::make_unique<Sprite>(picture(army.id<ImageId>("AResImgID"))), Army).position =
            armyPlace;
}

} // namespace

void setUpTown(Figure& town, std::string_view name, std::function<void()> tapped) {
    town.touchable = true;
    town.touchArea = leastTouch;
    town.onTouch = [&town, tapped = std::move(tapped)](const Touch& touch) {
        if (touch.phase == TouchPhase::Moved) return;
        town.play(touch.phase == TouchPhase::Began ? "putong_d" : "putong_n");
        if (touch.phase == TouchPhase::Ended) tapped();
    };

    auto made = Layout::load("CityNamePlate");
    if (!made) return;
    View plate(town.replaceChild(std::move(made), NamePlate));
    plate.setText("Label_Name", fmt::format("{}{}", name, town.tag));
    Rect words = plate.widget("Label_Name").boundingBox();
    constexpr float margin = 8;
    Node& board = plate.widget("Image_Plate");
    board.size.width = words.width + 2 * margin;
    board.touchable = true;
    board.onTouch = town.onTouch;
    Node& flag = plate.widget("Image_Flag");
    flag.position.x = words.x - margin - flag.boundingBox().width / 2;
}

Node* namePlate(Figure& town) { return town.child(NamePlate); }

void showFlag(Figure& town, COUNTRY_TYPE country) {
    if (Node* plate = namePlate(town)) View(*plate).setPicture("Image_Flag", GetCountryPathByTag(country));
}

void showCity(Terrain& terrain, CityId city, const CityLook& look) {
    Figure* town = terrain.town(city);
    if (!town) return;
    showColours(*town, look.owner);
    showFlag(*town, look.owner);
    if (Node* plate = namePlate(*town)) plate->visible = !look.fogged;
    showIf(*town, Fire, look.burns, [&] {
        return effect(cityEffects, fmt::format("Animation{}", GetIndexByCTag(city).text("EffRes")));
    });
    showIf(*town, Swords, look.attackable, [] {
        auto swords = effect(cityEffects, "Animation3");
        swords->scale = {.7f, .7f};
        return swords;
    });
    showLock(terrain, *town, city, look);
    showArmy(*town, look);
}

} // namespace war
