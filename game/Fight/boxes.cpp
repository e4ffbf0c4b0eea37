// The position of a box is random. It is rolled with clientDice(), because a roll of the battle's own dice
// would change the outcome.
#include "game/Fight/boxes.h"

#include "game/Base/services.h"
#include "game/Common/widgets.h"
#include "game/Rules/things.h"

using namespace engine;

namespace fight {
namespace {

constexpr int lowestDrop = 235, highestDrop = 255;
constexpr int furthestLeft = 300, furthestRight = 100;
constexpr float bounce = 25, iconScale = .68f;
constexpr Size touchSize{72, 72};

} // namespace

void DropBoxes::AddBox(Vec point, ItemId item) {
    Dice& dice = clientDice();
    auto& box = add<Sprite>("Image/imgres/Fight/UI/box.png");
    box.name = "box";
    box.touchArea = touchSize;
    box.position = {point.x, float(dice.roll(lowestDrop, highestDrop))};
    float aside = float(dice.roll(1, 3) == 1 ? dice.roll(0, furthestRight) : -dice.roll(0, furthestLeft));
    box.run(jumpBy(.5, {aside, -bounce}, bounce, 2));
    auto open = [this, &box, item] {
        if (std::string_view icon = infoOf(item).picture; !icon.empty()) {
            box.setPicture(icon);
            box.size = box.size * iconScale;
        }
        fly(box);
    };
    onTap(box, open, false);
}

void DropBoxes::TakeAllBox() {
    for (auto& box : children()) fly(*box);
}

void DropBoxes::fly(Node& box) {
    box.touchable = false;
    box.stopActions();
    box.run(sequence(scaleTo(.05, 1.2f), wait(.2), moveTo(.5, fromStage(counter.toStage({})), easeInOut),
                     scaleTo(.5, 0), call([this] { counted(++collected); }), removeSelf()));
}

} // namespace fight
