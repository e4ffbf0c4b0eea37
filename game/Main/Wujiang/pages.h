// What a general's pages have in common. His card stands on the left of them all: header, figure, stars, and
// the arrows to the next. A page draws only what is its own, for whoever the card shows.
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
    /// `browsed`: an arrow has led to another general.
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
    GeneralId drawn; ///< the lord's figure changes with his job
    engine::Handle<engine::Figure> figure;
    std::size_t taps = 0; ///< goes on from general to general
};

class GeneralPage : public Screen {
public:
    /// Draws it for the card's general: when he is another, and whenever anything has changed.
    virtual void show() = 0;
    /// Its tab was chosen.
    virtual void enter() { show(); }

protected:
    GeneralPage(std::string_view layout, GeneralCard& card) : Screen(layout), card(card) {}
    Grid grid() const { return card.GetCurGeneralGrid(); }
    const GeneralRecord& general() const { return server_generalDB->get(grid()); }

    GeneralCard& card;
};

/// Tabs with a page each, which is made when its tab is first chosen and then kept.
class PageTabs : public Tabs {
public:
    using Make = std::function<std::unique_ptr<GeneralPage>(int tab)>;
    PageTabs(std::vector<engine::Node*> boxes, engine::Node& holder, Make make);

    /// Draws the chosen page again; and the same as if its tab had just been chosen.
    void show();
    void enter();

private:
    engine::Node& holder;
    Make make;
};

// The pages, each in the file of its name.
std::unique_ptr<GeneralPage> CreateGeneralAttrLayer(GeneralCard& card);
std::unique_ptr<GeneralPage> CreateGeneralRelationLayer(GeneralCard& card);
std::unique_ptr<GeneralPage> CreateGeneralTrainLayer(GeneralCard& card); ///< holds the next four
std::unique_ptr<GeneralPage> CreateGeneralLvUpLayer(GeneralCard& card);
std::unique_ptr<GeneralPage> CreateGeneralJobLayer(GeneralCard& card);
std::unique_ptr<GeneralPage> CreateGeneralDanYaoLayer(GeneralCard& card);
std::unique_ptr<GeneralPage> CreateGeneralFateLayer(GeneralCard& card);

} // namespace generals
