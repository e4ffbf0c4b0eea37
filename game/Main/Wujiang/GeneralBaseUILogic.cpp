// The general list and the formation's list of generals have the same cells, but react differently to taps.
#include "game/Main/Wujiang/GeneralBaseUILogic.h"

#include <utility>

#include <fmt/format.h>

#include "game/Common/cells.h"
#include "game/Common/figures.h"
#include "game/Common/finger.h"
#include "game/Common/icons.h"
#include "game/Common/tips.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralRelationLogic.h"

using namespace engine;

namespace generals {

namespace {

constexpr int figureTag = 10, rowsInBatch = 4;
constexpr float nameRoom = 200, captionHeight = 48, gainsApart = 30, gainSize = 24, noteMargins = 36;
constexpr Colour gainColour{0, 255, 79};

void showBadge(View view, std::string_view name, std::string_view picture) {
    view.setShown(name, !picture.empty());
    if (!picture.empty()) view.setPicture(name, picture);
}

void drawOwned(View cell, Grid grid) {
    bool guardian = GetGeneralTypeByGrid(grid) == GeneralType::HuFa;
    setSubject(cell.node(), grid);
    cell.setIcon("img_head_item_wj", generalIcon(grid));
    cell.setText("label_name", GetGeneralName(grid), nameRoom);
    cell.setShown(guardian ? "Label_Desc" : "Panel_General", true);
    if (guardian) return cell.setText("Label_Desc", GetBlogData(templateOf(grid)));
    cell.setText("label_lv", GetDanYaoLvText(grid));
    showRelationMarks(cell.subview("yf_bg"), grid);
}

void drawUnowned(View cell, const GeneralListEntry& one) {
    bool summonable = one.State == GeneralListEntry::Summonable;
    setSubject(cell.node(), one.ItemId);
    cell.setIcon("img_head_item_wj", one.GeneralId);
    cell.setGrey("img_head_item_wj", true);
    showBadge(cell, "img_type", GetGeneralTypeIconByTempId(one.GeneralId));
    cell.setText("label_name", GetGeneralNameByTempId(one.GeneralId), nameRoom);
    cell.setShown("Panel_Progress", true);
    cell.setProgress("ProgressBar_Collection", one.HaveNum, one.NeedNum);
    if (summonable) cell.setText("ProgressBar_Collection", "");
    cell.setShown("Image_Call", summonable);
}

void drawCell(View cell, const GeneralListEntry& one,
              const std::function<void(const GeneralListEntry&)>& tapped) {
    cell.node().visible = one.State != GeneralListEntry::Caption;
    if (!cell.node().visible) return;
    one.State == GeneralListEntry::Owned ? drawOwned(cell, one.Grid) : drawUnowned(cell, one);
    showBadge(cell, "img_country", GetGeneralCountryIconByTempId(one.GeneralId));
    if (one.State != GeneralListEntry::Short) cell.onTap([tapped, one] { tapped(one); });
}

} // namespace

Figure& PlayGeneralAnimationByGeneralId(GeneralId general, Node& place, fight::Ani_Def_Key key, float scale,
                                        std::optional<float> maxHeight) {
    Figure& figure = place.replaceChild(CreatAnimateByResID(GegAnimationId(general)), figureTag);
    if (float height = figure.area().top() * figure.scale.y; maxHeight && height * scale > *maxHeight)
        scale = *maxHeight / height;
    figure.scale = figure.scale * scale;
    if (key != fight::Ani_stand) perform(figure, general, key);
    return figure;
}

void perform(Figure& figure, GeneralId general, fight::Ani_Def_Key key, std::function<void()> then) {
    std::int64_t resource = GegAnimationId(general);
    std::string_view stand = fight::GetAniName_Res_ID(resource, fight::Ani_stand);
    auto waiting = std::make_shared<std::function<void()>>(std::move(then));
    figure.onMovement = [&figure, stand, waiting](MovementEvent what, const std::string& movement) {
        if (what == MovementEvent::Start || movement == stand) return;
        figure.play(stand);
        callBack(std::exchange(*waiting, {}));
    };
    figure.play(fight::GetAniName_Res_ID(resource, key));
}

std::vector<fight::Ani_Def_Key> GetAniKeyDef(Grid general) {
    using namespace fight;
    if (GetGeneralTypeByGrid(general) == GeneralType::HuFa) return {Ani_attack};
    return {Ani_run, Ani_attack, Ani_skill, Ani_manual_skill, Ani_cheers};
}

std::string levelText(Count level) { return fmt::format("Lv.{}", level); }

void showBadges(View header, GeneralId general) {
    showBadge(header, "Image_Country", GetGeneralCountryIconByTempId(general));
    showBadge(header, "Image_Type", GetGeneralTypeIconByTempId(general));
}

void showRelationMarks(View marks, Grid general) {
    auto states = SortRelationStateTab(
        GetRelationData(general, {*server_generalDB, *server_matrixDB, *server_equipDB}));
    for (int place = 1; place <= MAX_RELATION_COUNT; ++place) {
        RelationState state = nthOrEmpty(states, place);
        auto& mark = marks.widget<Sprite>(fmt::format("img_{}", place));
        mark.visible = state != RelationState::NotActivted;
        mark.setPicture(state == RelationState::Solidified ? "Image/imgres/wujiang/yf_n.png"
                                                           : "Image/imgres/wujiang/yf_l.png");
    }
}

void showSkills(View skills, GeneralId general) {
    constexpr float room = 112;
    auto [normal, automatic, engine] = GetSkillData(general);
    skills.setText("Label_NorName", normal.Name, room);
    skills.setText("Label_NorDesc", normal.Desc);
    skills.setText("Label_EngName", engine.Name, room);
    skills.setText("Label_EngDesc", engine.Desc);
    skills.setText("Label_AutoName", automatic.Name, room);
    skills.setText("Label_AutoDesc", automatic.Desc);
}

void floatGains(const AttrGains& gains, std::string_view plus, Vec top) {
    for (std::size_t type = 0; type < gains.size(); ++type)
        createPopTipLayer(fmt::format("{}{}{}", tabAttrType[type], plus, gains[type]), gainSize, gainColour,
                          {top.x, top.y - gainsApart * float(type)});
}

void showWhileHeld(Node& held, Node& note, std::string words, Vec offset) {
    held.touchable = true;
    held.onTouch = [&held, &note, words = std::move(words), offset](const Touch& touch) {
        if (touch.phase == TouchPhase::Moved) return;
        note.visible = touch.phase == TouchPhase::Began;
        View(note).setText("Label_Tip", words);
        note.size.width = View(note).widget("Label_Tip").size.width + noteMargins;
        note.position = note.parent()->fromStage(held.toStage(held.area().middle())) + offset;
    };
}

void fillGeneralList(ListView& list, const std::vector<GeneralListEntry>& entries, std::string caption,
                     std::function<void(const GeneralListEntry&)> tapped) {
    struct Row {
        GeneralListEntry left, right; ///< both are `Caption` in the row that shows the caption
    };
    std::vector<Row> rows;
    for (int place = 1; place <= std::ssize(entries); place += 2) {
        Row row{nthOrEmpty(entries, place), nthOrEmpty(entries, place + 1)};
        rows.push_back(row);
        bool endsWithCaption = place < std::ssize(entries) && row.right.State == GeneralListEntry::Caption;
        if (endsWithCaption && row.left.State != GeneralListEntry::Caption) rows.emplace_back();
    }
    auto draw = [caption = std::move(caption), tapped = std::move(tapped)](View view, const Row& row) {
        drawCell(view.subview("img_item0_wj"), row.left, tapped);
        drawCell(view.subview("img_item1_wj"), row.right, tapped);
        if (row.left.State != GeneralListEntry::Caption) return;
        view.node().size.height = captionHeight;
        view.setShown("Label_Caption", true);
        view.setText("Label_Caption", caption);
    };
    CellList(list, "ItemWujiangList", {}, rowsInBatch).fill(std::move(rows), draw);
}

} // namespace generals
