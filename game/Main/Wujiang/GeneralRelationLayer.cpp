// The page with a general's relations, one row each. While a relation is inactive, its missing members are
// grey.
#include <fmt/format.h>

#include "game/Common/cells.h"
#include "game/Common/colors.h"
#include "game/Common/icons.h"
#include "game/Common/sources.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Main/Wujiang/GeneralRelationLogic.h"
#include "game/Main/Wujiang/pages.h"

using namespace engine;

namespace generals {

namespace {

constexpr Colour heldName{239, 193, 55}, activeState{0, 255, 79}, solidState{20, 198, 227};

void drawRelation(View row, const RelationData& relation) {
    bool holds = relation.State != RelationState::NotActivted;
    row.setText("lbName", relation.RelationName);
    row.setText("lbState", GetStateText(relation));
    row.setText("Label_Desc", relation.Desc());
    if (holds) {
        row.setColour("lbName", heldName);
        row.setColour("lbState", relation.State == RelationState::Solidified ? solidState : activeState);
    }
    int place = 0;
    for (const RelationItemData& member : relation.EachData) {
        auto& slot = row.widget<Sprite>(fmt::format("Image_Item_{}", ++place));
        std::int64_t id = member.ItemId.value;
        slot.visible = true;
        MakeHeadIcon(
            slot, relation.type == RelationType::General ? Icon(GeneralId(id)) : Icon(infoOf(EquipId(id))));
        View(slot).setGrey(!holds && !member.ShangZhen);
        RegisteGuide(slot, member.ItemId);
    }
}

class GeneralRelationLayer : public GeneralPage {
public:
    explicit GeneralRelationLayer(GeneralCard& card) : GeneralPage("WujiangRelationLayer", card) {}

    void show() override {
        auto relations = GetRelationData(grid(), {*server_generalDB, *server_matrixDB, *server_equipDB});
        setShown("Label_None", relations.empty());
        showRelationMarks(subview("Panel_Marks"), grid());
        rows.fill(std::move(relations), drawRelation);
        if (std::exchange(shown, grid()) != grid()) rows.scrollTo(0);
    }

private:
    CellList rows{widget<ListView>("ListView_Relation"), "RelationItemLayer"};
    Grid shown;
};

} // namespace

std::unique_ptr<GeneralPage> CreateGeneralRelationLayer(GeneralCard& card) {
    return std::make_unique<GeneralRelationLayer>(card);
}

} // namespace generals
