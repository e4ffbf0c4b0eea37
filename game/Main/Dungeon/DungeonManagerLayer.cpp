// Each tab's layer updates itself, even while it is hidden.
#include "game/Main/Dungeon/DungeonManagerLayer.h"

#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/Dungeon/ActivityLayer.h"
#include "game/Main/Dungeon/DungeonLayer.h"
#include "game/Main/Dungeon/EliteDungeonLayer.h"
#include "game/Main/MainBtnLayer.h"

using namespace engine;

namespace campaign {

namespace {

enum Tab { Chapters, Elite, Activities };

Tab tabOf(DungeonsType type) {
    return type == DungeonsType::Elite ? Elite : type == DungeonsType::Activity ? Activities : Chapters;
}

std::unique_ptr<Screen> makeLayer(int tab) {
    if (tab == Elite) return std::make_unique<EliteDungeonLayer>();
    if (tab == Activities) return std::make_unique<ActivityLayer>();
    return std::make_unique<DungeonLayer>();
}

} // namespace

DungeonManagerLayer::DungeonManagerLayer(DungeonsType tab, Point wanted) : Screen("DungeonManagerLayer") {
    onTap("Button_Close", [this] { remove(); });
    followProgress(life, [this] { UpdateCheckBox(); });
    createMainBtnLayer(*this);
    AddCoinBar(*this, EnumLayerType_Copy);
    GotoManagerCallFuncByType(tab, wanted);
}

void DungeonManagerLayer::GotoManagerCallFuncByType(DungeonsType tab, Point wanted) {
    tabs.choose(tabOf(tab));
    if (!wanted.scene) return;
    Screen* layer = layers[tabOf(tab)];
    if (auto* chapters = dynamic_cast<DungeonLayer*>(layer)) chapters->GoToManagerCallFuncByNormal(wanted);
    if (auto* elite = dynamic_cast<EliteDungeonLayer*>(layer)) elite->GoToManagerCallFuncByElite();
}

void DungeonManagerLayer::showTab(int tab) {
    widget("Image_Select").position = boxes[tab]->position;
    if (!layers[tab]) layers[tab] = &widget("Panel_Dungeon").add(makeLayer(tab));
    for (Screen* layer : layers)
        if (layer) layer->visible = layer == layers[tab];
}

void DungeonManagerLayer::UpdateCheckBox() {
    auto lock = [this](Tab tab, bool open) {
        boxes[tab]->touchable = open;
        View(*boxes[tab]).setGrey(!open);
        View(*boxes[tab]).setShown("Image_Lock", !open);
    };
    lock(Elite, rulesNow().CheckEliteOpen());
    lock(Activities, rulesNow().activitiesOpen());
}

} // namespace campaign
