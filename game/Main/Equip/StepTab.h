// The base class of the tabs that raise a piece step by step; a step is one level or one star. It shows the
// piece now and after the next step, and animates the result. Subclasses send the request and draw the middle
// of the tab.
#pragma once

#include "game/Main/Equip/EquipOperateLayer.h"
#include "game/Main/Equip/EquipPropertyData.h"
#include "game/Main/Equip/EquipStrengthenLogic.h"

namespace equipment {

/// Describes what the steps of a tab raise: the piece's level or its stars.
struct Ladder {
    std::string_view name, action;
    std::string_view unit; ///< picture of the word "level" or "star"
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

    /// Called by the button: checks whether a step is possible and requests it.
    virtual void advance() = 0;
    /// Draws the middle of the tab for a piece with `shown` levels or stars: by default, the cost of the next
    /// step.
    virtual void drawMiddle();

    /// The piece's real level or stars.
    int reached() const { return ladder.reached(grid); }
    /// Shows the piece with `step` levels or stars, on the tab and on the screen around it. Subclasses call
    /// this at the end of their constructors.
    void show(int step);
    void redraw();
    /// Shows the piece with `after` levels or stars, and animates what it has gained since it had `before`.
    void rise(int before, int after);
    /// Returns a callback for the `refused` argument of a request. The server may have carried out the
    /// request even though its reply was lost, so the callback shows the piece as it is now.
    std::function<void(int code)> catchUp();

    Costs costs() const { return costsOf(grid, ladder.consume(grid), shown); }
    void SetSliverNum(double amount);
    /// A node over the piece's icon, scaled to its size, for effects.
    engine::Node& iconOverlay();
    /// Plays an animation of the figure `smithy` over the icon, replacing the one that is playing.
    void playOnIcon(std::string_view movement, std::function<void()> done = {});

    void onSceneEvent(engine::SceneEvent event) override;

    static constexpr const char* smithy = "Image/imgres/effectfile/StrengthenEquip_effect_01.ExportJson";
    static constexpr int luckyTag = 1000, levelUpTag = 1001;
    /// Shows pictures and numbers side by side over the tab.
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
