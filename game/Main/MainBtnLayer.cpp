// The button ring of a screen is folded again when that screen returns to the front.
#include "game/Main/MainBtnLayer.h"

#include "game/Common/widgets.h"
#include "game/Main/Item/doors.h"
#include "game/Main/Matrix/doors.h"
#include "game/Main/MissionNormal/doors.h"
#include "game/Main/Wujiang/doors.h"
#include "game/serverDB/mission.h"

using namespace engine;

MainBtnLayer::MainBtnLayer(bool folded)
    : Screen("Image/MainBtnLayer.json"),
      ring(widget("Image_3")),
      ground(widget("Image_18")),
      belongsToScreen(folded) {
    auto place = [this] { // in the lower right corner of the window
        Vec origin = Stage::current().visibleOrigin();
        position = {-origin.x, origin.y};
    };
    life.keep(Stage::current().resized.listen(place));
    place();
    onTap("Button_Change", [this] { toggle(); });
    ::onTap(ground, [this] { toggle(); }, false);

    auto leads = [this](Node& button, int tag, std::function<void()> door) {
        ::onTap(button, [this, tag, door] { openScreen(tag) ? toggle() : door(); });
    };
    leads(widget("Button_Fomation"), layerMatrix_Tag, [] { formation::ShowMatrix(); });
    leads(widget("Button_Wujiang"), layerWujiangList_Tag, generals::ShowGeneralList);
    leads(widget("Button_Item"), layerItemList_Tag, [] { bag::ShowItemList(); });
    leads(widget("Button_Day"), layerMissionNormal_tag, [] { missions::ShowMissions(Mission_Daily); });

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

void MainBtnLayer::showGround() { ground.visible = belongsToScreen && !folded; }

void MainBtnLayer::onSceneEvent(SceneEvent event) {
    Screen::onSceneEvent(event);
    if (event == SceneEvent::Enter && belongsToScreen) SetRootBtnState(true);
}

void createMainBtnLayer(Node& screen) {
    if (auto ring = std::make_unique<MainBtnLayer>(); ring->hasAllWidgets())
        screen.replaceChild(std::move(ring), layerMainBtn_Tag);
}
