// The city's layout hides the widgets that show stamina, gold and so on. Setting a number makes its widget
// visible.
#include "game/Retired/unused/city.h"

#include "game/Common/StackScene.h"
#include "game/Common/layers.h"
#include "game/Common/widgets.h"
#include "game/Main/MainScene.h"
#include "game/Retired/unused/kinds.h"

using namespace engine;

void ClearUI() {
    auto* city = dynamic_cast<MainScene*>(Stage::current().scene());
    if (!city) return;
    // Removing a node may add another one, so search again each time.
    auto extra = [&]() -> Node* {
        for (auto& child : city->children())
            if (int tag = child->tag;
                tag != -1 && tag != layerMainRoot_Tag && tag != layerMainBack && tag != layerLoading_Tag)
                return child.get();
        return nullptr;
    };
    while (Node* one = extra()) one->remove();
    if (Node* panel = city->GetControlUI().find("Image_left")) panel->visible = false;
}

static void write(std::string_view place, Count value) {
    MainScene* city = MainScene::GetPScene();
    Node* node = city ? city->GetControlUI().find(place) : nullptr;
    if (!node) return;
    setCaption(*node, std::to_string(value));
    node->visible = true;
}
void SetFightNumber(Count value) { write("Image_23", value); }
void SetTili(Count value) { write("Image_25_1", value); }
void SetNaili(Count value) { write("Image_25_0", value); }
void SetGold(Count value) { write("Image_gold", value); }
void SetSilver(Count value) { write("Image_25_2", value); }
void SetXingHun(Count value) { write("Image_XingHun", value); }

void TabLabelShow(std::span<Node* const> labels, std::size_t count) {
    for (std::size_t place = 0; place < labels.size(); ++place) labels[place]->visible = place < count;
}

void CloseUpGradeLayer() {
    if (auto* popup = openScreen(layerHeroUpgrade_tag)) popup->remove();
}
