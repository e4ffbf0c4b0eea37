// The popup for a new level of the lord: the old and new limits of his stamina and endurance, the new limit
// of his generals' experience pool, the features that this level unlocks, and those that will be unlocked
// next. Parts that are missing in the tables are left out, and the window's height adapts.
#include <fmt/format.h>

#include "game/Audio/AudioUtil.h"
#include "game/Common/colors.h"
#include "game/Common/figures.h"
#include "game/Common/screen.h"
#include "game/Main/HeroUpgrade/doors.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace heroupgrade {

namespace {

constexpr int lastLevelWithoutPop = 2;
/// The picture (a row of `resimg`) for all features that have no picture of their own in the table.
constexpr std::int64_t anyFeature = 238;
constexpr double popSeconds = .2;

TableRow CurLevelData(int level) { return table("levelupguide").getDataById(level); }

struct Feature {
    std::int64_t image = 0;
    std::string_view name;
};

class HeroUpGradeLayer : public Screen {
public:
    HeroUpGradeLayer(int level, std::function<void()> opened);

private:
    void showNumbers(int level);
    void showFeatures(TableRow row);
    void open(const std::function<void()>& opened);
};

HeroUpGradeLayer::HeroUpGradeLayer(int level, std::function<void()> opened) : Screen("HeroUpGrade") {
    priority = ENUM_TOUCH_LEVEL_LOADING;
    onTap("Button_return", [this] { remove(); });
    showNumbers(level);
    showFeatures(CurLevelData(level));

    Node& middle = widget("Panel_Middle");
    if (level > lastLevelWithoutPop) {
        middle.scale = {};
        middle.run(scaleTo(popSeconds, 1));
    }
    AudioUtil::current().playEffect("audio/shengji_UI.mp3");
    GetAnimationByName(middle, "shengji_texiao", "Animation1", {}, [this, opened] { open(opened); });
}

void HeroUpGradeLayer::showNumbers(int level) {
    int before = std::max(1, level - 1);
    setText("Label_level", fmt::format("等级：LV{}", before));
    setNumber("Label_levelNum", level);

    TableRow old = CurLevelData(before), now = CurLevelData(level);
    auto cap = [&](const char* line, const char* words, const char* column, bool showsOld) {
        View view = subview(fmt::format("Panel_{}", line));
        view.node().visible = bool(now);
        view.setText(
            fmt::format("Label_{}", line), fmt::format("{}{}", words, showsOld ? old.text(column) : ""));
        auto& number = view.widget<Label>(fmt::format("Label_{}Num", line));
        number.setText(now.text(column));
        if (old.number(column) != now.number(column)) return;
        view.setPicture("Image_arrow", "Image/imgres/VIPCharge/unchange.png");
        if (showsOld) number.setStyle({.font = "number", .size = 26, .colour = kit::dark});
    };
    cap("tili", "体力上限：", "TiLi_Max", true);
    cap("naili", "耐力上限：", "NaiLi_Max", true);
    cap("wj", "武将经验池上限", "Exp_Reserves", false);
}

void HeroUpGradeLayer::showFeatures(TableRow row) {
    auto feature = [row](const char* image, const char* name, int slot) {
        return row ? Feature{row.number({image, slot}, anyFeature), row.text({name, slot})} : Feature{};
    };
    auto draw = [](View slot, Feature one) {
        std::string_view path = picture(ImageId(one.image));
        slot.node().visible = one.image > 0;
        slot.setShown("Image_icon", !path.empty());
        if (!path.empty()) slot.setPicture("Image_icon", path);
        slot.setText("Label_name", one.name);
    };
    float top = 0;
    auto block = [&](View view, const char* image, const char* name) {
        Feature first = feature(image, name, 1), second = feature(image, name, 2);
        view.node().visible = first.image > 0;
        if (first.image <= 0) return;
        draw(view.subview("Image_first"), first);
        draw(view.subview("Image_second"), second);
        if (second.image <= 0) view.widget("Image_first").position.x = 0;
        view.node().position.y -= top;
        top += view.node().size.height;
    };
    block(subview("Panel_open"), "Open#", "OpenText#");
    block(subview("Panel_close"), "NextOpen#", "NextOpenText#");

    widget("Image_bg").size.height += top;
    widget("Image_sheet").size.height += top;
    widget("Panel_top").position.y += top / 2;
}

void HeroUpGradeLayer::open(const std::function<void()>& opened) {
    setShown("Panel_1", true);
    Node& window = widget("Image_bg");
    window.scale = {};
    window.run(sequence(scaleTo(popSeconds, 1), call([opened] { callBack(opened); })));
}

} // namespace

void showUpLayer(int level, std::function<void()> opened) {
    showScreen<HeroUpGradeLayer>(layerHeroUpgrade_tag, level, std::move(opened));
}

void CreateLayer(std::function<void()> opened) { showUpLayer(server_mainDB->level, std::move(opened)); }

} // namespace heroupgrade
