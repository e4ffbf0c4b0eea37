// The screen of a lord without a legion: he applies to one from a list, finds one by its id, or founds his
// own. As soon as he belongs to a legion, its town replaces this screen.
#pragma once

#include <vector>

#include "engine/textfield.h"
#include "game/Base/modes.h"
#include "game/Common/cells.h"
#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Main/Corps/CorpsData.h"

namespace legion {

class CorpsLayer : public Screen {
public:
    explicit CorpsLayer(E_Corps_Type tab);

protected:
    void onSceneEvent(engine::SceneEvent event) override;

private:
    void show(E_Corps_Type tab);
    void EnterCorpsScene();

    void loadApplications();
    void loadNextPage();
    void list(std::vector<CorpsSummary> more);
    void showLegions();
    void drawLegion(View row, const CorpsSummary& corps);
    void applyTo(const CorpsSummary& corps);
    void withdraw(CorpsId corps);
    void search();

    void showCost();
    void ChangedIconItem(ImageId chosen);
    void CreateCorpsCallBack();
    void createLegion(const std::string& name);

    CellList all{widget<engine::ListView>("ListView_Add"), "CorpsInfoLayer"};
    CellList result{widget<engine::ListView>("ListView_FindResult"), "CorpsInfoLayer"};
    engine::TextField& nameBox = widget<engine::TextField>("TextField_Name");
    engine::TextField& searchBox = widget<engine::TextField>("TextField_Search");
    Tabs tabs;

    E_Corps_Type current = E_Corps_Add;
    Life tabLife; ///< for requests of the current tab; restarted when the tab changes
    std::vector<CorpsSummary> listed;
    std::vector<CorpsId> applied;
    int pagesListed = 0;
    ImageId icon = defaultIcon;
};

} // namespace legion
