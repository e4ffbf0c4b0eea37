// Maps are large pictures, so a page exists only while it is shown or slides out.
#include "game/Main/Dungeon/DungeonLayer.h"

#include <algorithm>

#include "game/Common/finger.h"
#include "game/Common/widgets.h"
#include "game/Main/Dungeon/EnterPointLayer.h"

using namespace engine;

namespace campaign {

namespace {

constexpr int landTag = 0, slideTag = 1;
constexpr double slideSeconds = .3;
constexpr float plateEnds = 130;
constexpr Vec overPoint{0, 10};
constexpr Vec overTabs{0, 22}; ///< raises all points, or the tabs would hide the lowest ones

Point nextPoint() { return rulesNow().GetLastSceneIdxAndPointIdx(DungeonsType::Normal); }

/// The chapter with the point to be fought next. If that chapter is still locked, the chapter before it.
SceneIndex lastOpenChapter() {
    SceneIndex last = nextPoint().scene;
    bool open = rulesNow().SceneCanCreate(last) == ErrorCode::Success;
    return open ? last : std::max(SceneIndex(last.value - 1), firstChapter);
}

} // namespace

DungeonLayer::DungeonLayer() : Screen("DungeonLayer") {
    onTap("Button_Left", [this] { turnTo(SceneIndex(chapter.value - 1)); });
    onTap("Button_Right", [this] { openNextChapter(); });
    turnTo(lastOpenChapter(), false);
    followProgress(life, [this] { UpdateMapData(); });
}

void DungeonLayer::openNextChapter() {
    SceneIndex next(chapter.value + 1);
    ErrorCode code = rulesNow().SceneCanCreate(next);
    code == ErrorCode::Success ? turnTo(next) : createTimeLayer(rulesNow().GetErrorCodeText(code));
}

void DungeonLayer::turnTo(SceneIndex next, bool slides) {
    next = std::clamp(next, firstChapter, nextPoint().scene);
    if (next == chapter) return;
    bool onwards = next > chapter;
    Node* old = std::exchange(page, &widget("PageView_Dungeon").add<Node>());
    chapter = next;
    fillPage();
    UpdateMapData();
    if (!old) return;
    if (!slides) return old->remove();

    Vec way{page->child(landTag)->boundingBox().width * (onwards ? -1.f : 1.f), 0};
    old->name = "";
    old->stop(slideTag);
    page->position = old->position - way;
    page->run(moveTo(slideSeconds, {}, easeOut), slideTag);
    old->run(sequence(moveTo(slideSeconds, way, easeOut), removeSelf()));
}

void DungeonLayer::fillPage() {
    page->name = "chapter";
    auto& land = page->add<Sprite>(GetMapImage(chapter));
    land.tag = landTag;
    land.position = {Stage::design.width / 2, Stage::design.height / 2};
    fillScreen(land);

    points.clear();
    for (int index = 1; index <= GetPointCount(chapter); ++index) {
        Point point{chapter, PointIndex(index)};
        points.push_back(&page->add<PointWidget>(
            point, GetPointType(point), MakePointPos(point) + overTabs, [this, point] { enter(point); }));
    }
    setText("Label_Name", GetMapName(chapter));
    widget("Image_Name").size.width = widget("Label_Name").size.width + plateEnds;
}

void DungeonLayer::UpdateMapData() {
    DungeonLogic rules = rulesNow();
    Point next = nextPoint(), flagged{lastOpenChapter(), next.index};
    Node& roads = page->replaceChild(std::make_unique<Node>(), roadsTag);
    const PointWidget* before = nullptr;
    for (PointWidget* one : points) {
        bool reached = chapter != next.scene || one->point.index <= next.index;
        one->show(rules.stars(one->point), reached);
        one->setFrontier(one->point == flagged);
        if (before) drawRoad(roads, before->position, one->position, reached);
        before = one;
    }
    setShown("Button_Left", chapter > firstChapter);
    // In chapter 1 the arrow always stays, so that a tap tells new players what chapter 2 requires.
    setShown("Button_Right", chapter < next.scene || chapter == firstChapter);
}

void DungeonLayer::enter(Point point) {
    bool endsChapter = point.scene == nextPoint().scene && CheckPointIsBoss(point);
    OpenEnterPointLayer(life, point, [this, endsChapter, next = SceneIndex(point.scene.value + 1)] {
        if (endsChapter && rulesNow().SceneCanCreate(next) == ErrorCode::Success) turnTo(next);
    });
}

void DungeonLayer::GoToManagerCallFuncByNormal(Point wanted) {
    Point target = nextPoint();
    if (wanted.index &&
        (wanted.scene < target.scene || (wanted.scene == target.scene && wanted.index < target.index)))
        target = wanted;
    if (target.scene > lastOpenChapter()) return;
    turnTo(target.scene, false);
    if (PointWidget* found = nthOrEmpty(points, target.index.value)) pointAt(found->image(), overPoint);
}

} // namespace campaign
