// The mask gets every touch, and forwards those that begin in the hole to the node below. All steps use the
// same mask, because removing it during a touch would interrupt the touch.
#include "game/Retired/GuideManager.h"

#include "engine/log.h"
#include "engine/shape.h"
#include "game/Common/StackScene.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace retired {

namespace {

constexpr int beforeAll = -999999;
constexpr Colour darkness{0, 0, 0, 230};

Node* buttonOf(TableRow step) {
    Node* holder = Stage::current().scene();
    if (auto* stack = dynamic_cast<StackScene*>(holder); stack && stack->top()) holder = stack->top();
    if (holder) holder = holder->child(int(step.number("UTag")));
    return holder ? holder->find(step.text("BName")) : nullptr;
}

class GuideManager : public Node {
public:
    explicit GuideManager(std::vector<int> steps) : steps(std::move(steps)) {
        touchable = true;
        priority = beforeAll;
        mainImpl();
    }

    bool hit(Vec) const override { return true; }

    void touched(const Touch& touch) override {
        if (touch.phase == TouchPhase::Began) {
            if (steps.empty() || !hole.contains(touch.point)) return;
            touchable = false;
            pressed = Stage::current().touches.at(touch.point);
            touchable = true;
            checkGuideEnd();
        }
        Touch passed = touch;
        passed.node = pressed.get();
        if (passed.node) {
            if (touch.phase == TouchPhase::Ended) {
                pressed->shrunk = false; // a release within the button's original size counts
                if (!pressed->hit(pressed->fromStage(touch.point))) passed.phase = TouchPhase::Cancelled;
            }
            pressed->touched(passed);
        }
        if (touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Moved) return;
        pressed = {};
        if (steps.empty()) remove();
    }

private:
    void checkGuideEnd() {
        steps.erase(steps.begin());
        mainImpl();
    }

    void mainImpl() {
        removeChildren();
        if (steps.empty()) return;
        TableRow step = table("guidedata").getDataById(steps.front());
        Rect all = Stage::current().visibleArea();
        Node* button = buttonOf(step);
        Rect focus = button ? button->toStage().boundingBoxOf(button->area()) : Rect{};
        if (!button) log("cur_btn");
        // If the button is missing, a tap anywhere ends the step. Otherwise the player could never finish it.
        hole = button && step.number("Property") ? focus : all;
        for (Rect side : {Rect{all.x, all.y, hole.x - all.x, all.height},
                          Rect{hole.right(), all.y, all.right() - hole.right(), all.height},
                          Rect{hole.x, all.y, hole.width, hole.y - all.y},
                          Rect{hole.x, hole.top(), hole.width, all.top() - hole.top()}})
            add(colourLayer(side.size(), darkness)).position = side.lowerLeft();
        if (!button) return;
        auto& arrow = add<Sprite>("Image/guide/arrow.png");
        arrow.position = {focus.middle().x, focus.top() + arrow.size.height / 2}; // the arrow points down
    }

    std::vector<int> steps;
    Rect hole;
    Handle<Node> pressed;
};

} // namespace

std::unique_ptr<Node> createManager(std::vector<int> steps) {
    return std::make_unique<GuideManager>(std::move(steps));
}

} // namespace retired
