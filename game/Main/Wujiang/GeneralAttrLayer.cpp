// The page with a general's attributes, the chart of his talents, his skills and his biography.
#include <fmt/format.h>

#include "engine/shape.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Main/Wujiang/pages.h"

using namespace engine;

namespace generals {

namespace {

constexpr Colour chartFill{63, 168, 187, 158}, chartOutline{41, 95, 89};
constexpr float chartMargin = 10, chartLine = 2.5f;
constexpr int chartTag = 1;

class GeneralAttrLayer : public GeneralPage {
public:
    explicit GeneralAttrLayer(GeneralCard& card) : GeneralPage("WujiangAttrLayer", card) {}

    void show() override {
        GeneralId id = general().ItemID;
        showValues(general());
        showTalents(GetTalentId(id));
        setText("Label_SkillTitle",
                GetGeneralAttrType(id) == AttrType::WuLi ? "技  能（物理）" : "技  能（法术）");
        showSkills(subview("Panel_Skill"), id);
        setText("Label_BlogTitle", fmt::format("列  传（{}）", GetGeneralName(grid())));
        setText("Label_Blog", GetBlogData(id));
    }

private:
    void showValues(const GeneralRecord& one) {
        const std::pair<const char*, Count> values[] = {
            {"lbTongShuai", one.TiLi},
            {"lbWuLi", one.WuLi},
            {"lbZhiLi", one.ZhiLi},
            {"lbChuanTou", one.add_gongji},
            {"lbShengMing", Count(one.Init_Lift)},
            {"lbGongJi", Count(one.Init_gongji)},
            {"lbWuFang", Count(one.Init_wufang)},
            {"lbFaFang", Count(one.Init_fafang)},
            {"lbBaoJi", one.Init_crit},
            {"lbShanBi", one.Init_duoshan},
            {"lbShiPo", one.Init_shipo},
            {"lbMianShang", one.add_fangyu}};
        setText("lbZiZhi", fmt::format("资质：{}", one.Quality));
        for (auto [plate, value] : values) subview(plate).setNumber("Label_Value", value);
    }

    void showTalents(std::int64_t talent) {
        setText("Label_TalentTitle", fmt::format("天  赋（{}）", GetTalentName(talent)));
        Node& web = widget("Image_Talent_bg");
        auto corners = talentChart(GetTalentData(talent), web.size.height / 2 - chartMargin);
        web.replaceChild(
            polygon({corners.begin(), corners.end()}, chartFill, chartOutline, chartLine), chartTag);
    }
};

} // namespace

std::unique_ptr<GeneralPage> CreateGeneralAttrLayer(GeneralCard& card) {
    return std::make_unique<GeneralAttrLayer>(card);
}

} // namespace generals
