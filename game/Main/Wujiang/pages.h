// What the pages of a general share. To the left of every page is his card: header, figure, stars, and arrows
// to the next general. A page draws only its own part, for the general on the card.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/figure.h"
#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Fight/definitions.h"
#include "game/Main/Wujiang/GeneralListLogic.h"
#include "game/serverDB/general.h"

namespace generals {

class GeneralCard {
public:
    /// `browsed` is called when an arrow has led to another general.
    GeneralCard(View card, BrowseList list, std::function<void()> browsed);
    GeneralCard(const GeneralCard&) = delete;

    Grid GetCurGeneralGrid() const { return list.GetCurGeneralGrid(); }
    void UpdateBaseInfo();
    void PlayGeneralAnimation(fight::Ani_Def_Key movement);

private:
    void browse(int step);
    void nextMovement();

    View card;
    BrowseList list;
    std::function<void()> browsed;
    GeneralId drawn; ///< the template of the figure on the card; the lord's figure changes with his job
    engine::Handle<engine::Figure> figure;
    std::size_t taps = 0; ///< taps on the figure; not reset when the card changes to another general
};

class GeneralPage : public Screen {
public:
    /// Draws the page for the card's general. Called for the open page when the general or a cache changes.
    virtual void show() = 0;
    /// Called when the page's tab is chosen.
    virtual void enter() { show(); }

protected:
    GeneralPage(std::string_view layout, GeneralCard& card) : Screen(layout), card(card) {}
    Grid grid() const { return card.GetCurGeneralGrid(); }
    const GeneralRecord& general() const { return server_generalDB->get(grid()); }

    GeneralCard& card;
};

/// Tabs with one page each. A page is created when its tab is first chosen, and then kept.
class PageTabs : public Tabs {
public:
    using Make = std::function<std::unique_ptr<GeneralPage>(int tab)>;
    PageTabs(std::vector<engine::Node*> boxes, engine::Node& holder, Make make);

    /// Redraws the current page.
    void show();
    /// Shows the page of the chosen tab and calls the page's enter().
    void enter();

private:
    engine::Node& holder;
    Make make;
};

// The pages. CreateX() is in X.cpp.
std::unique_ptr<GeneralPage> CreateGeneralAttrLayer(GeneralCard& card);
std::unique_ptr<GeneralPage> CreateGeneralRelationLayer(GeneralCard& card);
std::unique_ptr<GeneralPage> CreateGeneralTrainLayer(GeneralCard& card); ///< contains the next four pages
std::unique_ptr<GeneralPage> CreateGeneralLvUpLayer(GeneralCard& card);
std::unique_ptr<GeneralPage> CreateGeneralJobLayer(GeneralCard& card);
std::unique_ptr<GeneralPage> CreateGeneralDanYaoLayer(GeneralCard& card);
std::unique_ptr<GeneralPage> CreateGeneralFateLayer(GeneralCard& card);

} // namespace generals
