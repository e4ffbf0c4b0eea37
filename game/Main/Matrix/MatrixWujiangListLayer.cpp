// The list leaves out generals who are in the formation, so generals never swap places. If the server refuses
// a change, the formation is requested again, so that the list shows the server's formation.
#include "game/Main/Matrix/MatrixWujiangListLayer.h"

#include "game/Main/Matrix/heads.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Network/packet/matrix.h"

using namespace engine;

namespace formation {

MatrixWujiangListLayer::MatrixWujiangListLayer(Position position, std::function<void(Position)> closing)
    : Screen("MatrixWujiangListLayer"),
      closing(std::move(closing)),
      rows({&widget("CheckBox_all"), &widget("CheckBox_before"), &widget("CheckBox_mid"),
            &widget("CheckBox_after")},
           [this](int) { begin(); }) {
    onTap("Button_return", [this] { close(); });
    auto& only = widget<CheckBox>("CheckBox_hufa");
    only.onChange = [&only](bool) { only.setSelected(true); };
    auto drawHeads = [this] {
        showHeads(subview("Panel_Heads"), [this](Position tapped) {
            if (CheckOpenMatrixWujiangList(tapped)) select(tapped);
        });
    };
    life.keep(server_matrixDB.changed.listen([this, drawHeads](Change) {
        drawHeads();
        InitItems();
    }));
    drawHeads();
    select(position);
}

void MatrixWujiangListLayer::select(Position chosen) {
    bool otherKind = kindFor(chosen) != kindFor(selected);
    selected = chosen;
    markHead(subview("Panel_Heads"), selected);
    setShown("Panel_wujiang_dis", selected != guardianPosition);
    setShown("Panel_hufa_dis", selected == guardianPosition);
    if (rows.chosen() != int(GeneralPos::All)) return rows.choose(int(GeneralPos::All));
    if (otherKind) begin();
}

void MatrixWujiangListLayer::begin() {
    InitItems();
    list.toStart();
}

void MatrixWujiangListLayer::InitItems() {
    using generals::GeneralListEntry;
    std::vector<GeneralListEntry> entries;
    for (Grid grid : GetWujiangTableByType({kindFor(selected), GeneralPos(rows.chosen())}))
        entries.push_back({GeneralListEntry::Owned, generals::templateOf(grid), grid});
    setShown("Label_Nobody", entries.empty());
    generals::fillGeneralList(list, entries, "", [this](const GeneralListEntry& one) { place(one.Grid); });
}

void MatrixWujiangListLayer::place(Grid general) {
    server_matrixDB.edit().SetGeneralGrid(general, selected);
    SendMatrixToServer(life, [this, general] {
        if (Position taken = server_matrixDB->GetMatrixDBByWJ(general)) selected = taken;
        close();
    });
}

void MatrixWujiangListLayer::close() {
    closing(selected);
    remove();
}

} // namespace formation
