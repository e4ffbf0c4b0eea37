// The groups of merged cards are not stored, but computed whenever the bar's row of cards has changed.
#include "game/Fight_New/Scene_FightUIObj.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/Common/figures.h"
#include "game/Common/widgets.h"
#include "game/Fight_New/Scene_SkillUIObj.h"

using namespace engine;

namespace cardfight {
namespace {

constexpr double longestSlide = .2; ///< seconds that a card takes from the last slot to the first
constexpr int removalZ = 9999;

} // namespace

Scene_FightUIObj::Scene_FightUIObj()
    : Screen("Image/FightUILayer_New.json"), m_RootPanel(widget("Image_Root")) {
    m_RootPanel.run(sequence(wait(.5), moveBy(.5, {0, 120})));
    widget("Button_Return").onTouch = [this](const Touch& touch) {
        if (touch.phase == TouchPhase::Began) callBack(onLeave);
    };
}

Vec Scene_FightUIObj::slot(std::size_t place) const {
    return widget(fmt::format("Image_SkillBg_{}", place + 1)).position; // {} = 1..8
}

void Scene_FightUIObj::Fun_AddSkill(SkillGroupCard& offered) {
    std::size_t place = m_FightPool.size();
    if (place == m_MaxVel) return;
    auto& card = m_RootPanel.add<Scene_SkillUIObj>(offered, place > 0);
    m_FightPool.push_back(&card);
    card.position = slot(m_MaxVel - 1);
    card.Fun_SetLifeUI(!m_DeathList.contains(offered.m_FaceID));
    ::onTap(card, [this, &card] { castGroup(card); }, false);
    card.slideIn(slot(place), longestSlide * double(m_MaxVel - place) / m_MaxVel,
                 [this] { m_FightPool.back()->Fun_PlayHitAni(); });
    regroup();
}

std::vector<Merged> Scene_FightUIObj::groups() const {
    std::vector<const SkillGroupCard*> row;
    for (const Scene_SkillUIObj* card : m_FightPool) row.push_back(&card->SKillTab);
    return groupsOf(row);
}

void Scene_FightUIObj::regroup() {
    for (auto [first, count] : groups())
        for (std::size_t place = first; place < first + count; ++place)
            m_FightPool[place]->Fun_PlaySkillAni(
                std::span(m_FightPool).subspan(first, place == first ? count : 0));
}

void Scene_FightUIObj::castGroup(Scene_SkillUIObj& tapped) {
    SkillGroupCard& cast = tapped.SKillTab;
    auto at = std::size_t(std::ranges::find(m_FightPool, &tapped) - m_FightPool.begin());
    auto all = groups();
    Merged group = *std::ranges::find_if(all, [at](Merged one) { return at < one.first + one.count; });
    for (std::size_t place = group.first; place < group.first + group.count; ++place) {
        GetAnimationByName(m_RootPanel, cardLights, "Animation3", slot(place)).z = removalZ;
        std::exchange(m_FightPool[place], nullptr)->remove();
    }
    std::erase(m_FightPool, nullptr);
    for (std::size_t place = 0; place < m_FightPool.size(); ++place)
        m_FightPool[place]->Fun_MovePos(slot(place));
    regroup();
    callBack(onCast, cast, int(group.count));
}

void Scene_FightUIObj::Fun_CheckListLife(GeneralId general) {
    m_DeathList.insert(general);
    for (Scene_SkillUIObj* card : m_FightPool)
        if (card->SKillTab.m_FaceID == general) card->Fun_SetLifeUI(false);
}

} // namespace cardfight
