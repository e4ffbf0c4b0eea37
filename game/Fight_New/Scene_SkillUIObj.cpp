// The sprite itself is the card's frame. Its background, portrait and ring of light are drawn behind it, all
// other lights in front.
#include "game/Fight_New/Scene_SkillUIObj.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/stage.h"
#include "game/Common/figures.h"
#include "game/Common/looks.h"
#include "game/Main/Wujiang/GeneralBaseData.h"

using namespace engine;

namespace cardfight {
namespace {

constexpr int ringTag = -3, plateZ = -2, headZ = -1, groupTag = 1, flashTag = 2;
constexpr int cardZ = 3, pairZ = 998, tripleZ = 999;
constexpr Size cardSize{96, 96}, faceSize{86, 86};
constexpr double closingUp = .1;

} // namespace

Scene_SkillUIObj::Scene_SkillUIObj(SkillGroupCard& card, bool flashes) : SKillTab(card), flashes(flashes) {
    Pictures& pictures = Stage::current().pictures;
    bool round = card.m_SkillIndex == SkillSlot::Engine;
    int colour = card.m_groupIndex;
    setPicture(round ? fmt::format("Image/imgres/Fight/UI/New/skillarround_{}.png", colour) // {} = 1..3
                     : fmt::format("Image/imgres/Fight/UI/New/skillframe_{}.png", colour)); // {} = 1..3
    size = cardSize;
    z = cardZ;
    // {} = 1..3
    Picture plate = pictures.find(fmt::format("Image/imgres/Fight/UI/New/skillbottom_{}.png", colour));
    if (round) plate = plate.masked(pictures.find("Image/imgres/common/Mask_Round_2.png"));
    Picture mask =
        pictures.find(round ? "Image/imgres/common/Mask_Round.png" : "Image/imgres/common/Mask_Square.png");
    Picture head = pictures.find(generals::GetGeneralHeadIcon(card.m_FaceID)).masked(mask);
    replaceChild(std::make_unique<Sprite>(plate), plateZ).size = faceSize;
    replaceChild(std::make_unique<Sprite>(head), headZ).size = faceSize;
}

void Scene_SkillUIObj::slideIn(Vec slot, double seconds, std::function<void()> arrived) {
    touchable = false;
    run(sequence(
        moveTo(seconds, slot), wait(seconds), call(std::move(arrived)), call([this] { onArrived(); })));
}

void Scene_SkillUIObj::Fun_MovePos(Vec slot) {
    touchable = false;
    stopActions();
    run(sequence(moveTo(closingUp, slot), call([this] { onArrived(); })));
}

void Scene_SkillUIObj::onArrived() {
    constexpr const char* endings[]{"", "_1", "_2"};
    touchable = true;
    if (SKillTab.m_SkillIndex != SkillSlot::Engine || child(ringTag)) return;
    std::string ending = endings[SKillTab.m_groupIndex - 1];
    light("Animation1" + ending, "Animation2" + ending, ringTag);
}

void Scene_SkillUIObj::Fun_PlaySkillAni(std::span<Scene_SkillUIObj* const> group) {
    if (std::ranges::equal(group, shownGroup)) return;
    shownGroup.assign(group.begin(), group.end());
    removeChild(groupTag);
    z = cardZ;
    if (group.size() < Type_DoubelClear) return;
    constexpr const char* prefixes[]{"Animation4_", "Animation5_", "Animation6_"};
    std::string prefix = prefixes[SKillTab.m_groupIndex - 1];
    bool pair = group.size() == Type_DoubelClear;
    z = pair ? pairZ : tripleZ;
    light(prefix + (pair ? "1" : "3"), prefix + (pair ? "2" : "4"), groupTag);
}

void Scene_SkillUIObj::Fun_PlayHitAni() {
    if (std::exchange(flashes, false)) GetAnimationByName(*this, cardLights, "Animation7", {}, {}, flashTag);
}

void Scene_SkillUIObj::Fun_SetLifeUI(bool alive) {
    m_Life = alive;
    SpriteSetGray(*this, !alive);
}

void Scene_SkillUIObj::light(std::string_view onset, std::string loop, int layer) {
    auto& figure = replaceChild(std::make_unique<Figure>(cardLights), layer);
    playThenLoop(figure, onset, std::move(loop));
    SpriteSetGray(figure, !m_Life);
}

} // namespace cardfight
