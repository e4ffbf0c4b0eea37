// The HUD stores only which card or list entry belongs to which fighter. Their values stay in the battle
// record.
#include "game/Fight/FightUILayer.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/Audio/AudioUtil.h"
#include "game/Base/times.h"
#include "game/Common/looks.h"
#include "game/Common/widgets.h"
#include "game/Fight/Battle.h"
#include "game/Fight/boxes.h"
#include "game/Session/session.h"

using namespace engine;

namespace fight {

FightUILayer::FightUILayer(Battle& battle, std::function<void()> pause)
    : Screen("Image/FightUILayer.json"), battle(battle) {
    movePanelsToEdges();
    life.keep(Stage::current().resized.listen([this] { movePanelsToEdges(); }));
    wireSwitches(std::move(pause));
    wireCards();
    wireEnemies();
    wireBoxes();
    life.keep(
        battle.countdown.listen([this](int seconds) { setText("Label_time", minutesAndSeconds(seconds)); }));
}

void FightUILayer::movePanelsToEdges() {
    Vec origin = Stage::current().visibleOrigin();
    widget("Panel_left").position = {origin.x, -origin.y};
    widget("Panel_wave").position = {0, -origin.y};
    widget("Panel_85").position = -origin;
    widget("Panel_cards").position = {0, origin.y};
}

// The switches.

void FightUILayer::wireSwitches(std::function<void()> pause) {
    auto& automatic = widget<CheckBox>("CheckBox_10");
    automatic.setSelected(Session::current().login.GetFightSet());
    battle.SetFightAuto(automatic.selected());
    automatic.onChange = [this](bool on) { FightAutoFightClick(on); };
    if (battle.record.IsPKScene()) {
        automatic.setPictures("Image/imgres/Fight/UI/autoBattle.png", "Image/imgres/Fight/UI/autoBattle.png");
        automatic.touchable = false;
    }
    onTap("CheckBox_Pause", std::move(pause));
}

void FightUILayer::FightAutoFightClick(bool on) {
    AudioUtil::PlayBtnClick();
    battle.SetFightAuto(on);
    Session::current().login.SaveFightSet(on);
}

void FightUILayer::SetPauseEnabled(bool enabled) { setEnabled("CheckBox_Pause", enabled); }

// The cards.

void FightUILayer::wireCards() {
    life.keep(battle.joined.listen([this](Combatant& one) {
        if (!one.IsNpc()) IsHufa(one.m_FightPos) ? addGuardian(one) : addGeneral(one);
    }));
    life.keep(battle.UpFighterBlood.listen([this](Combatant& one) {
        if (auto card = cards.find(one.m_FightPos); card != cards.end()) card->second.SetFightHp();
    }));
    life.keep(battle.UpFighterEngine.listen([this](Combatant& one) {
        if (auto card = cards.find(one.m_FightPos); card != cards.end()) card->second.SetFightPower();
        if (guardianCard && one.m_FightPos == guardianOf(ownSide)) guardianCard->setHuFaInfo();
    }));
    life.keep(battle.waveStarted.listen([this] { setFighting(true); }));
    life.keep(battle.waveEnded.listen([this] { setFighting(false); }));
}

void FightUILayer::addGeneral(Combatant& general) {
    std::size_t k = cards.size() + 1;
    Node& card = widget(fmt::format("Image_hero_bk_0{}", k)); // {} = 1..5
    GeneralCard::Parts parts{
        card,
        widget(fmt::format("Image_Click_0{}", k)), // {} = 1..5
        View(card).widget<Sprite>("Image_HeroHead"),
        widget<LoadingBar>(fmt::format("ProgressBar_hero_hp_0{}", k)),    // {} = 1..5
        widget<LoadingBar>(fmt::format("ProgressBar_hero_power_0{}", k)), // {} = 1..5
        View(card).widget<Label>("Label_level"),
    };
    cards.try_emplace(general.m_FightPos, parts, general.data).first->second.lights.setFighting(fighting);
    ::onTap(parts.tapArea, [this, pos = general.m_FightPos] { FightSkillBtnClick(pos); }, false);
}

void FightUILayer::FightSkillBtnClick(FightPos pos) {
    if (!battle.CanUseEngineSkill(pos)) return;
    battle.UseEngineSkill(pos);
    cards.at(pos).release();
}

void FightUILayer::addGuardian(Combatant& guardian) {
    GuardianCard::Parts parts{
        widget("Image_hufa_bk"), widget("Image_hufa_click"), widget<Sprite>("Image_HeroHead_hufa"),
        widget<LoadingBar>("ProgressBar_hufa_power")};
    guardianCard.emplace(parts, guardian.data);
    auto cast = [this] {
        if (!guardianCard->full() || battle.record.IsPKScene()) return;
        battle.UseHufaSkill();
        // After a cast, the guardian's card is empty and shows the burst of light by itself. If the card is
        // still full, the guardian could not cast, but the tap shows the burst anyway.
        if (guardianCard->full()) guardianCard->lights.burst();
    };
    ::onTap(parts.tapArea, cast, false);
}

void FightUILayer::setFighting(bool now) {
    fighting = now;
    for (auto& [pos, card] : cards) card.lights.setFighting(fighting);
    if (guardianCard) guardianCard->lights.setFighting(fighting);
}

// The enemies.

Node& FightUILayer::entry(std::size_t index) {
    return widget(fmt::format("Image_enemy_0{}", index + 1)); // {} = 1..5
}

Sprite& FightUILayer::entryHead(std::size_t index) {
    return widget<Sprite>(fmt::format("Image_enemy_head_0{}", index + 1)); // {} = 1..5
}

void FightUILayer::wireEnemies() {
    onTap("Image_enemy_click", [this] {
        if (enemies.empty() || battle.record.IsPKScene()) return;
        layout->stop(listOpen ? "Animation1" : "Animation2");
        listOpen = !listOpen;
        layout->play(listOpen ? "Animation1" : "Animation2");
    });
    for (std::size_t index = 0; index < MaxTeamPlayCount; ++index)
        ::onTap(entry(index), [this, index] { battle.SetEngineSkillTar(enemies.at(index)); }, false);
    life.keep(battle.waveShown.listen([this](int wave) { SetFightTitleAround(wave); }));
    life.keep(battle.aimed.listen([this](FightPos target) { setDefaultTag(target); }));
    life.keep(battle.died.listen([this](Combatant& dead) { enemyDeadth(dead.m_FightPos); }));
}

void FightUILayer::SetFightTitleAround(int wave) {
    setNumber("AtlasLabel_70", wave);
    setNumber("AtlasLabel_71", std::max(1, battle.record.m_AllTimes));
    enemies.clear();
    for (std::size_t index = 0; index < MaxTeamPlayCount; ++index) entry(index).visible = false;
    for (Combatant* enemy : battle.fighters(wave)) addEnemyInfo(*enemy);
}

void FightUILayer::addEnemyInfo(Combatant& enemy) {
    std::size_t index = enemies.size();
    enemies.push_back(enemy.m_FightPos);
    Node& shown = entry(index);
    shown.visible = shown.touchable = true;
    View(shown).setText("Label_level", fmt::format("LV.{}", enemy.data.m_level));
    MakeHeadIcon(entryHead(index), headOf(enemy.data));
    SpriteSetGray(entryHead(index), false);
    if (enemy.IsDie()) enemyDeadth(enemy.m_FightPos);
}

void FightUILayer::setDefaultTag(FightPos target) {
    if (!target) return;
    setIcon("Image_currentHead", headOf(battle.record.GetTeamData(target)));
    for (std::size_t index = 0; index < enemies.size(); ++index)
        View(entry(index)).setShown("Image_sight", enemies[index] == target);
}

void FightUILayer::enemyDeadth(FightPos pos) {
    auto index = std::size_t(std::ranges::find(enemies, pos) - enemies.begin());
    if (index == enemies.size()) return;
    SpriteSetGray(entryHead(index), true);
    entry(index).touchable = false;
}

// The counter of collected boxes.

void FightUILayer::wireBoxes() {
    auto SetFightTitleBox = [this](int count) { setNumber("Image_9", count); };
    auto& boxes = widget("Panel_boxes").add<DropBoxes>(widget("Image_box"), SetFightTitleBox);
    life.keep(battle.dropped.listen([&boxes](Vec point, ItemId item) { boxes.AddBox(point, item); }));
    life.keep(battle.TakeAllBox.listen([&boxes] { boxes.TakeAllBox(); }));
    life.keep(battle.darkened.listen([&boxes](bool dark) {
        boxes.tint = dark ? BlackLayerColour3 : BlackLayerColourNor3;
    }));
}

} // namespace fight
