// The tab that raises a piece step by step: it shows the piece now and after the next step, what that costs,
// and plays what has come of it. A kind of tab adds how it asks, and what it shows in its middle.
#pragma once

#include "game/Main/Equip/EquipOperateLayer.h"
#include "game/Main/Equip/EquipPropertyData.h"
#include "game/Main/Equip/EquipStrengthenLogic.h"

namespace equipment {

/// What a step raises.
struct Ladder {
    std::string_view name, action;
    std::string_view unit; ///< its picture
    int (*reached)(Piece);
    int (*top)(Piece);
    ConsumeId (*consume)(Piece);
    std::vector<Bonus> (*values)(Piece, int step);
    std::vector<Bonus> (*gains)(Piece, int from, int to);
};
extern const Ladder byLevels, byStars;

class StepTab : public Screen {
protected:
    StepTab(std::string_view layout, EquipOperateLayer& screen, const Ladder& ladder);

    /// The button: checks, and asks the server.
    virtual void advance() = 0;
    /// All that is this kind's own, for the step that is shown. The price of it, unless overridden.
    virtual void drawMiddle();

    /// Where the piece really stands.
    int reached() const { return ladder.reached(grid); }
    /// Shows it at a step, here and on the screen. A kind's constructor ends with this.
    void show(int step);
    void redraw();
    /// The same as a result: with the gains rising and the steps that were won.
    void rise(int before, int after);
    /// For a request: what was pushed is shown even if the answer is lost.
    std::function<void(int code)> catchUp();

    Costs costs() const { return costsOf(grid, ladder.consume(grid), shown); }
    void SetSliverNum(double amount);
    /// The place of the piece's icon; it is as large as that.
    engine::Node& overIcon();
    /// A movement of the smith's there, in place of the one that plays.
    void playOnIcon(std::string_view movement, std::function<void()> done = {});

    void happened(engine::SceneEvent event) override;

    static constexpr const char* smithy = "Image/imgres/effectfile/StrengthenEquip_effect_01.ExportJson";
    static constexpr int luckyTag = 1000, levelUpTag = 1001;
    /// Pictures and numbers side by side, over the tab.
    engine::Node& banner(std::vector<std::unique_ptr<engine::Node>> parts, int tag, engine::Vec place);

    EquipOperateLayer& screen;
    const Grid grid;
    int shown = 0;

private:
    void drawSteps();
    void createStrengthenLimitUI();
    void ShowUpLvEffect(int gain);

    const Ladder& ladder;
};

} // namespace equipment
