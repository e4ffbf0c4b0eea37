// The server pushes the changed piece before it replies. So the tab draws the level or stars in `shown`, not
// those in the cache, which would reveal the result before it is animated.
#include "game/Main/Equip/StepTab.h"

#include <fmt/format.h>

#include "engine/stage.h"
#include "game/Common/amounts.h"
#include "game/Common/colors.h"
#include "game/Common/figures.h"
#include "game/Common/sources.h"
#include "game/Common/tips.h"
#include "game/Main/Equip/views.h"
#include "game/Rules/things.h"

using namespace engine;

namespace equipment {

const Ladder byLevels{
    .name = "等级",
    .action = "强化",
    .unit = "Image/imgres/effect/word_ji.png",
    .reached = [](Piece piece) { return std::max(0, GetCurLvByGird(piece)); },
    .top = GetHighestLvByGrid,
    .consume = GetQHConsumeIDByGrid,
    .values = GetBaseInfo,
    .gains = GetValueByLvID};
const Ladder byStars{
    .name = "星级",
    .action = "精炼",
    .unit = "Image/imgres/effect/word_star.png",
    .reached = GetStarLvByGrid,
    .top = [](Piece) { return mostStars; },
    .consume = GetJLConsumeIDByGrid,
    .values = GetXLInfo,
    .gains = GetValueRefineByLvID};

namespace {

constexpr int iconTag = 9, effectTag = 10;
constexpr float iconSize = 96, gainSize = 32, gainStep = 40;
constexpr Vec gainsPlace{1044, 330}; ///< at the right end of the attributes
constexpr Vec levelUpPlace{186, 50}; ///< below the level on the piece's card

std::string_view GetStrengthenInfoByGrid(Piece piece) {
    switch (GetTypeByGrid(piece)) {
        case E_BAGITEM_TYPE_EQUIP:
        case E_BAGITEM_TYPE_SUIT: return "这件装备已达顶级了哦";
        case E_BAGITEM_TYPE_TREASURE: return "这件宝物已达顶级了哦";
        case E_BAGITEM_TYPE_LINGBAO: return "这件灵宝已达顶级了哦";
        default: return "";
    }
}

} // namespace

StepTab::StepTab(std::string_view layout, EquipOperateLayer& screen, const Ladder& ladder)
    : Screen(layout), screen(screen), grid(screen.piece()), ladder(ladder) {
    setText("label_step", ladder.name);
    setText("btn_qh", ladder.action);
    onTap("btn_qh", [this] { advance(); });
    RegisteGuide(widget("img_xh_icon"), coins::silver);
    life.keep(server_mainDB.changed.listen([this](Change) { redraw(); }));
    life.keep(server_itemDB.changed.listen([this](Change) { redraw(); }));
}

void StepTab::onSceneEvent(SceneEvent event) {
    Screen::onSceneEvent(event);
    if (event != SceneEvent::Enter) return;
    // Effects that were playing when another screen covered this one are out of date.
    removeChild(luckyTag);
    removeChild(levelUpTag);
}

// Drawing.

void StepTab::show(int step) {
    shown = step;
    screen.updateEquipInfo(&ladder == &byLevels ? step : byLevels.reached(grid));
    redraw();
}

void StepTab::redraw() {
    bool top = shown >= ladder.top(grid);
    setShown("Panel_page", !top);
    setShown("Panel_limit", top);
    if (top) return createStrengthenLimitUI();
    drawSteps();
    drawMiddle();
}

void StepTab::drawSteps() {
    View page = subview("Panel_page");
    page.setNumber("label_lv_cur", shown);
    page.setNumber("label_lv_next", shown + 1);
    std::vector<Bonus> next = ladder.values(grid, shown + 1);
    auto after = next.begin();
    fillRows(page.widget("Panel_attributes"), ladder.values(grid, shown), [&](View row, const Bonus& now) {
        row.setText("label_word", now.name);
        row.setText("label_num_cur", now.text());
        row.setText("label_num_next", after++->text());
    });
}

void StepTab::drawMiddle() {
    Costs materials;
    SetSliverNum(0);
    for (const ConsumeItemData& cost : costs())
        cost.ConsumeType == ConsumeType::Sliver
            ? SetSliverNum(double(cost.ItemNeedNum))
            : materials.push_back(cost);
    if (Node* place = find("img_bg_select")) showCosts(*place, materials);
}

void StepTab::SetSliverNum(double amount) {
    setText("label_silver", fmt::format("{:.14g}", amount));
    setColour("label_silver", double(server_mainDB->silver) < amount ? kit::red : kit::green);
}

void StepTab::createStrengthenLimitUI() {
    View limit = subview("Panel_limit");
    int level = byLevels.reached(grid);
    limit.setNumber("label_lv_next", level);
    limit.setText("label_info", GetStrengthenInfoByGrid(grid));
    fillRows(limit.widget("Panel_attributes"), GetBaseInfo(grid, level), [](View row, const Bonus& bonus) {
        row.setText("label_word", bonus.name);
        row.setText("label_num", bonus.text());
    });
}

// Results.

std::function<void(int)> StepTab::catchUp() {
    return [this](int) { show(reached()); };
}

void StepTab::rise(int before, int after) {
    show(after);
    if (after <= before) return;
    Vec place = gainsPlace;
    for (const Bonus& gain : ladder.gains(grid, before, after)) {
        createPopTipLayer(
            fmt::format("{}{}", gain.name, GetStrValueBase(gain)), gainSize, COLOR_Green, place);
        place.y -= gainStep;
    }
    ShowUpLvEffect(after - before);
    // Quick taps beyond the last possible step must not show a refusal.
    bool capped = &ladder == &byLevels && !belowCap(grid, *server_mainDB);
    if (capped || !affordable(costs())) Stage::current().touches.requirePause(widget("btn_qh"));
}

void StepTab::ShowUpLvEffect(int gain) {
    std::vector<std::unique_ptr<Node>> parts;
    parts.push_back(std::make_unique<Sprite>("Image/imgres/effect/word_up.png"));
    parts.push_back(
        std::make_unique<Label>(std::to_string(gain), TextStyle{.font = "Image/imgres/effect/num.fnt"}));
    parts.push_back(std::make_unique<Sprite>(ladder.unit));
    banner(std::move(parts), levelUpTag, levelUpPlace).run(sequence(wait(.5), fadeOut(1), removeSelf()));
}

Node& StepTab::banner(std::vector<std::unique_ptr<Node>> parts, int tag, Vec place) {
    Node& row = replaceChild(std::make_unique<Node>(), tag);
    row.anchor = {.5f, 0};
    row.position = place;
    for (auto& one : parts) {
        one->anchor = {0, .5f};
        one->position = {row.size.width, 0};
        row.size.width += row.add(std::move(one)).size.width;
    }
    return row;
}

Node& StepTab::iconOverlay() {
    if (Node* place = child(iconTag)) return *place;
    Node &icon = screen.getImgIcon(), &place = replaceChild(std::make_unique<Node>(), iconTag);
    place.position = fromStage(icon.toStage({}));
    place.scale = Vec{1, 1} * (icon.size.width / iconSize);
    return place;
}

void StepTab::playOnIcon(std::string_view movement, std::function<void()> done) {
    GetAnimationByName(iconOverlay(), smithy, movement, {}, std::move(done), effectTag);
}

} // namespace equipment
