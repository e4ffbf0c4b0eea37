// The training page has three pages of its own: levels, pills and destiny. For the lord's own general, jobs
// replace the levels. This cannot change while the training page is open, because the arrows never lead from
// the lord's own general to another one, or back.
#include "game/Main/Wujiang/pages.h"
#include "game/Rules/gate.h"

namespace generals {

namespace {

class GeneralTrainLayer : public GeneralPage {
public:
    explicit GeneralTrainLayer(GeneralCard& card)
        : GeneralPage("WujiangTrainLayer", card),
          pages({&widget("box_update"), &widget("box_danyao"), &widget("box_tm")}, widget("Panel_Train"),
                [this](int tab) { return make(tab); }) {
        if (general().MainStay) setText("box_update", "职    业");
        pages.mayOpen = [](int tab) {
            if (tab == Pills) return checkUnlocked(eVipFunction_23, "武将丹药");
            return tab != Destiny || checkUnlocked(eVipFunction_24, "武将天命");
        };
    }

    void show() override { pages.show(); }
    void enter() override { pages.chosen() < 0 ? pages.choose(Levels) : pages.enter(); }

private:
    enum Tab { Levels, Pills, Destiny };

    std::unique_ptr<GeneralPage> make(int tab) {
        if (tab == Pills) return CreateGeneralDanYaoLayer(card);
        if (tab == Destiny) return CreateGeneralFateLayer(card);
        return general().MainStay ? CreateGeneralJobLayer(card) : CreateGeneralLvUpLayer(card);
    }

    PageTabs pages;
};

} // namespace

std::unique_ptr<GeneralPage> CreateGeneralTrainLayer(GeneralCard& card) {
    return std::make_unique<GeneralTrainLayer>(card);
}

} // namespace generals
