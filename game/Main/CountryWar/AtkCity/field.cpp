// The battlefield is wider than the screen, so that the player can scroll to the rearmost soldiers. The
// defenders' half mirrors the attackers'.
#include "game/Main/CountryWar/AtkCity/field.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/Common/figures.h"
#include "game/Common/widgets.h"
#include "game/Fight/effects.h"
#include "game/Main/CountryWar/CountryWarData.h"

using namespace engine;

namespace war {

namespace {

constexpr float beyond = 285; ///< how far the ground extends beyond the design area on each side
constexpr int sceneryTag = 1000, soldierOrder = 1200, fighterOrder = 3000, infoTag = 6000;
constexpr int attackerRows = 3;
constexpr float nameRoom = 170, countRoom = 42, flagPitch = 86, fighterScale = 1.15f, soldierScale = .85f;

constexpr Vec fighterPlace{418, 198}, infoOffset{-60, 170};
constexpr Vec damageOffset{-70, -80}; ///< moves damage texts behind the fighter's back, clear of his name
constexpr Vec firstSoldier{233, 293}, nextRow{-23, -95}, nextColumn{-125, 0};
constexpr double marchSeconds = .8, absentSeconds = 1;

struct Colours {
    const char *scenery, *soldiers;
};
/// The three kingdoms have their own colours; all other countries share the first entry.
Colours coloursOf(COUNTRY_TYPE country) {
    static constexpr Colours all[] = {
        {"publish/Scene_guozhan01.json", "Scene_guozhan01_ren"},
        {"publish/Scene_zhanchang_wei.json", "Scene_guozhan01_wei"},
        {"publish/Scene_zhanchang_shu.json", "Scene_guozhan01_shu"},
        {"publish/Scene_zhanchang_wu.json", "Scene_guozhan01_wu"}};
    return all[isKingdom(country) ? country : 0];
}

Vec placeOf(WarSide side, Vec asAttacker) {
    return side == WarSide::Attackers ? asAttacker : Vec{Stage::design.width - asAttacker.x, asAttacker.y};
}

Vec soldierPlace(WarSide side, int row, std::size_t ahead) {
    return placeOf(side, firstSoldier + nextRow * float(row - 1) + nextColumn * float(ahead));
}

std::string standing(int row) { return fmt::format("ren0{}_stand", row); }

} // namespace

SiegeField::SiegeField(CityId city, COUNTRY_TYPE defender)
    : Screen("AtkCityWarScene"),
      view(widget<ScrollView>("ScrollView_city")),
      ground(view.inner().add<Node>().add<Node>()) {
    if (auto scenery = Layout::load(coloursOf(defender).scenery)) {
        scenery->position = {-beyond, 0};
        scenery->scale.y = fight::shakeMargin;
        ground.replaceChild(std::move(scenery), sceneryTag);
    }
    setText("label_name_city", fmt::format("地点：{}", GetCityNameByCityID(city)));
    life.keep(Stage::current().resized.listen([this] { fitScreen(); }));
    fitScreen();
}

void SiegeField::fitScreen() {
    float scale = sceneryScale();
    view.position = Stage::current().visibleOrigin();
    view.size = Stage::current().visibleSize();
    view.setInnerSize({(Stage::design.width + 2 * beyond) * scale, view.size.height});
    view.scrollTo({50, 0});
    Node& fitted = *ground.parent();
    fitted.scale = {scale, scale};
    fitted.position = {beyond * scale, (view.size.height - Stage::design.height * scale) / 2};
}

void SiegeField::UpdateTeamNum(const WatchedTeams& teams) {
    for (int row = 1; row <= attackerRows; ++row) {
        const CityForce& force = nthOrEmpty(teams.attackers, row);
        setText(fmt::format("label_num_red_{}", row), std::to_string(force.nCityNum), countRoom); // {} = 1..3
        if (teams.attackers.empty()) continue; // an empty list leaves the flags as they are
        setShown(fmt::format("img_bg_red_{}", row), force.nCityState); // {} = 1..3
        if (force.nCityState)
            setPicture(fmt::format("img_city_red_{}", row), // {} = 1..3
                       GetCountryPathByTag(force.nCityState));
    }
    if (auto rows = std::min<Count>(std::ssize(teams.attackers), attackerRows))
        widget("img_red_plate").size.width = widget("img_red").size.width + flagPitch * float(rows - 1);
    setNumber("label_num_blue", teams.defenders);
    if (teams.country) setPicture("img_city_blue", GetCountryPathByTag(teams.country));
}

void SiegeField::showTime(Count seconds) { setText("label_time", fmt::format("00:{}", seconds)); }

// The two fighters.

void SiegeField::placeFighter(WarSide side, const WatchFighter& fighter, float blood) {
    Army& army = armies[side];
    army.country = fighter.nCountry;
    Vec place = placeOf(side, fighterPlace);
    if (std::exchange(army.general, fighter.nImageID) != fighter.nImageID) removeFighter(side);
    if (!army.actor)
        army.actor = fight::UIAminationObj::Create(army.general, side == WarSide::Defenders, ground);
    if (army.actor) {
        army.actor->position = place;
        army.actor->scale = {side == WarSide::Attackers ? fighterScale : -fighterScale, fighterScale};
        army.actor->z = fighterOrder + (side == WarSide::Attackers);
        army.actor->playAnimation(fight::Ani_stand);
    }
    auto loaded = Layout::load("AteCityInfo");
    if (!loaded) return;
    army.info = ground.replaceChild(std::move(loaded), infoTag + int(side));
    army.info->position = place + infoOffset;
    View info(*army.info);
    info.setText("label_name", fighter.strName, nameRoom);
    info.setText(
        "label_lv", fmt::format("【{}】Lv:{}", GetCountryNameByIndex(fighter.nCountry), fighter.nLv));
    showBlood(side, blood);
}

void SiegeField::showFighter(WarSide side, bool shown) {
    if (armies[side].actor) armies[side].actor->visible = shown;
    if (armies[side].info) armies[side].info->visible = shown;
}

void SiegeField::playArrival(WarSide side, std::string_view movement, std::function<void()> seen) {
    if (!armies[side].actor) return seen();
    showFighter(side, false);
    PlayEffect(*armies[side].actor, "brith_all_001", movement, side == WarSide::Defenders, [=, this] {
        showFighter(side, true);
        seen();
    });
}

void SiegeField::removeFighter(WarSide side) {
    if (armies[side].actor) armies[side].actor->remove();
    if (armies[side].info) armies[side].info->remove();
}

void SiegeField::showBlood(WarSide side, float percent) {
    if (armies[side].info) View(*armies[side].info).widget<LoadingBar>("bar_blood").percent = percent;
}

void SiegeField::takeHit(WarSide side, const Hit& hit) {
    if (armies[side].actor)
        AddBloodEffect(*armies[side].actor, hit.damage, ground).position +=
            placeOf(side, damageOffset) - placeOf(side, {});
    showBlood(side, hit.blood);
}

void SiegeField::attack(WarSide side, Hit::Move move) {
    fight::UIAminationObj *actor = armies[side].actor.get(), *target = armies[opposite(side)].actor.get();
    if (!actor || !target) return;
    switch (move) {
        case Hit::Attack: return actor->playAttack(*target);
        case Hit::Skill: return actor->playSkill(*target);
        case Hit::ManualSkill: return actor->playManualSkill(*target);
    }
}

void SiegeField::playDeath(WarSide side, std::function<void()> dead) {
    if (auto& winner = armies[opposite(side)].actor) winner->playAnimation(fight::Ani_cheers);
    auto gone = [=, this] {
        removeFighter(side);
        dead();
    };
    if (armies[side].actor)
        armies[side].actor->playAnimation(fight::Ani_die, gone);
    else if (armies[side].info)
        armies[side].info->run(sequence(wait(absentSeconds), call(gone)));
}

// The soldiers behind the fighters.

void SiegeField::showTroops(WarSide side, const TroopGrid& grid) {
    for (int row = 1; row <= TroopGrid::rows; ++row) {
        auto& soldiers = armies[side].soldiers.at(row - 1);
        auto length = std::size_t(grid.lengths.at(row - 1));
        for (; soldiers.size() > length; soldiers.pop_back()) soldiers.back()->remove();
        while (soldiers.size() < length) {
            Figure& soldier = ground.add<Figure>(coloursOf(armies[side].country).soldiers);
            soldier.name = side == WarSide::Attackers ? "attacker" : "defender";
            soldier.position = soldierPlace(side, row, soldiers.size());
            soldier.z = soldierOrder + row;
            soldier.scale = {side == WarSide::Attackers ? soldierScale : -soldierScale, soldierScale};
            soldier.play(standing(row));
            soldiers.push_back(&soldier);
        }
    }
}

void SiegeField::moveUp(WarSide side, int row) {
    auto& soldiers = armies[side].soldiers.at(row - 1);
    if (soldiers.empty()) return;
    soldiers.front()->remove();
    soldiers.erase(soldiers.begin());
    for (std::size_t ahead = 0; auto* soldier : soldiers) {
        soldier->play(fmt::format("ren0{}_run", row));
        soldier->stopActions();
        soldier->run(sequence(moveTo(marchSeconds, soldierPlace(side, row, ahead++)),
                              call([soldier, row] { soldier->play(standing(row)); })));
    }
}

} // namespace war
