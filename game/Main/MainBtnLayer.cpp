// A ring begins anew whenever the screen that carries it comes back.
#include "game/Main/MainBtnLayer.h"

#include "game/Common/widgets.h"
#include "game/Main/openers.h"
#include "game/serverDB/mission.h"

using namespace engine;

MainBtnLayer::MainBtnLayer(bool folded)
    : Screen("Image/MainBtnLayer.json"),
      ring(widget("Image_3")),
      ground(widget("Image_18")),
      ofScreen(folded) {
    auto place = [this] { // in the lower right corner of what is visible
        Vec origin = Stage::current().origin();
        position = {-origin.x, origin.y};
    };
    life.keep(Stage::current().resized.listen(place));
    place();
    onTap("Button_Change", [this] { toggle(); });
    ::onTap(
        ground, [this] { toggle(); }, false);

    struct Way {
        const char* button;
        Feature feature;
        About about = {};
    };
    for (const Way& way :
         {Way{"Button_Fomation", Feature::Formation}, Way{"Button_Wujiang", Feature::Generals},
          Way{"Button_Item", Feature::Bag}, Way{"Button_Day", Feature::Missions, {Mission_Daily}}})
        onTap(way.button, [this, way] {
            if (!open(way.feature, way.about)) toggle();
        });

    Node& point = widget("Image_Point");
    auto mark = [&point] { point.visible = server_MissionPromptDB->GetRedPointState(); };
    life.keep(server_MissionPromptDB.changed.listen([mark](Change) { mark(); }));
    mark();
    SetRootBtnState(folded);
}

void MainBtnLayer::SetRootBtnState(bool fold) {
    folded = fold;
    for (auto timeline : {"Animation0", "Animation1"})
        if (layout) layout->stop(timeline);
    ring.scale = folded ? Vec{} : Vec{1, 1};
    ring.rotation = folded ? -90 : 0;
    widget("Button_Change").rotation = folded ? -45 : 0;
    showGround();
}

void MainBtnLayer::toggle() {
    folded = !folded;
    if (layout) layout->play(folded ? "Animation0" : "Animation1");
    showGround();
}

void MainBtnLayer::showGround() { ground.visible = ofScreen && !folded; }

void MainBtnLayer::happened(SceneEvent event) {
    Screen::happened(event);
    if (event == SceneEvent::Enter && ofScreen) SetRootBtnState(true);
}
