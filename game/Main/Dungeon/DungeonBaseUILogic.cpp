// A point's picture and its boss can both be tapped. While either is pressed, both are drawn as pressed.
// Points lower on a map are drawn in front.
#include "game/Main/Dungeon/DungeonBaseUILogic.h"

#include <fmt/format.h>

#include "game/Audio/AudioUtil.h"
#include "game/Common/figures.h"
#include "game/Common/finger.h"
#include "game/Common/looks.h"
#include "game/Main/ChargeVIP/counts.h"

using namespace engine;

namespace campaign {

namespace {

constexpr int flagTag = 100;
constexpr float pressedScale = .9f, starStep = 26, nameRoom = 100;
constexpr Vec bossScale{-.7f, .7f};

const char* GetPointImageByType(PointType type) {
    return type == PointType::Small ? "Image/imgres/dungeon/point_small.png"
                                    : "Image/imgres/dungeon/point_big.png";
}

} // namespace

PointWidget::PointWidget(Point point, PointType type, Vec place, std::function<void()> tapped)
    : Screen("DungeonPoint"), point(point), big(type != PointType::Small), tapped(std::move(tapped)) {
    name = fmt::format("point_{}", point.index.value);
    position = place;
    z = int(Stage::design.height - place.y);
    setPicture("pointImg", GetPointImageByType(type));
    picture = &widget("pointImg");
    setSubject(*picture, point.index);
    picture->onTouch = widget("pointLayout").onTouch = [this](const Touch& touch) { pressed(touch); };
    setShown("pointLayout", big);
    setShown("Image_Sign", big);
    if (!big) return;
    setText("Image_Sign", GetPointName(point), nameRoom);
    CreateBossAniLayout();
}

void PointWidget::CreateBossAniLayout() {
    auto monsters = GetMonsterList(point);
    if (monsters.empty()) return setShown("pointLayout", false);
    boss = &widget("place_boss").add(CreatAnimateByResID(monsters.back().resID));
    boss->scale = boss->scale * bossScale;
}

void PointWidget::pressed(const Touch& touch) {
    if (touch.phase == TouchPhase::Moved) return;
    bool down = touch.phase == TouchPhase::Began;
    scale = Vec{1, 1} * (down ? pressedScale : 1);
    if (down) AudioUtil::PlayBtnClick();
    if (down && touch.node == picture) DeleteGuide();
    if (touch.phase == TouchPhase::Ended) callBack(tapped);
}

void PointWidget::show(Count stars, bool reached) {
    bool won = stars >= 0, spent = won && ruleOf(GetPointRuleId(point)).Only;
    bool open = won ? !spent : reached;
    visible = !(big && spent);
    setEnabled("pointImg", open);
    setEnabled("pointLayout", open);
    setGrey("pointImg", !open);
    setShown("Image_Marker", !big && !won && reached);
    if (boss) {
        SetSkeletonShader(*boss, open ? E_SharderKey_Normal : E_SharderKey_SpriteGray);
        boss->paused = !open;
    }
    if (big) UpdatePointStars(stars);
}

void PointWidget::UpdatePointStars(Count stars) {
    Node& row = widget("star_Layout");
    row.visible = stars > 0;
    for (int number = 1; number <= fullStars; ++number)
        if (Node* star = row.child(number)) {
            star->visible = number <= stars;
            star->position.x = (float(number) - float(stars + 1) / 2) * starStep;
        }
}

void PointWidget::setFrontier(bool here) {
    Node& place = widget(big ? "place_flag_big" : "place_flag_small");
    if (!here)
        place.removeChild(flagTag);
    else if (!place.child(flagTag))
        GetAnimationByName(
            place, "Image/imgres/effectfile/fuben_zhengzhan.ExportJson", "fuben_zhengzhan", {}, {}, flagTag);
}

void drawRoad(Node& map, Vec from, Vec to, bool walked) {
    constexpr float stride = 20, bend = .1f;
    constexpr Vec gate{0, -22};
    constexpr Colour red{214, 66, 38}, pale{255, 244, 218};
    Vec way = to - from, aside = Vec{-way.y, way.x} * bend;
    int steps = int(way.length() / stride);
    for (int i = 1; i < steps; ++i) {
        float part = float(i) / float(steps);
        auto& step = map.add<Sprite>("mark/point");
        step.position = from + gate + way * part + aside * (4 * part * (1 - part));
        step.scale = {.8f, .65f};
        step.tint = walked ? red : pale;
    }
}

void showEnough(View view, std::string_view label, std::string_view text, bool enough) {
    constexpr Colour green{99, 216, 53}, orangeRed{255, 87, 35};
    view.setText(label, text);
    view.setColour(label, enough ? green : orangeRed);
}

std::string attemptsText(Attempts attempts) {
    return attempts.limited() ? fmt::format("{}/{}", attempts.left(), attempts.all) : "无限";
}

void followProgress(Life& life, std::function<void()> redraw) {
    life.keep(server_fubenDB.changed.listen([redraw](Change) { redraw(); }));
    life.keep(server_mainDB.changed.listen([redraw](Change) { redraw(); }));
    redraw();
}

void offerAttempts(Life& life, Point point, std::string_view tooPoor, std::function<void()> bought) {
    DungeonsType type = GetSceneType(point.scene);
    SceneId scene = point.index ? GetSceneId(point.scene) : SceneId();
    vip::CountOffer offer{
        .function = attemptsFunction(type),
        .purchasesLeft = rulesNow().purchasesLeft(point),
        .scene = scene,
        .point = point.index,
        .tooPoor = tooPoor};
    // The server does not always send the new numbers of attempts, so the client sets them itself.
    vip::offerCount(life, offer, [type, scene, point, bought = std::move(bought)] {
        server_fubenDB.update([&](Fuben& progress) {
            if (type == DungeonsType::Elite)
                progress.EliteFightedTimes = 0;
            else
                progress.SetPointLeftTimes(type, scene, point.index, 0);
        });
        callBack(bought);
    });
}

} // namespace campaign
