// The page on which a general buys one or five levels from the lord's pool of experience.
#include <fmt/format.h>

#include "engine/stage.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Main/Wujiang/GeneralLvUpData.h"
#include "game/Main/Wujiang/pages.h"
#include "game/Network/packet/general.h"

using namespace engine;

namespace generals {

namespace {

class GeneralLvUpLayer : public GeneralPage {
public:
    explicit GeneralLvUpLayer(GeneralCard& card) : GeneralPage("WujiangLvUpLayer", card) {
        onTap("Button_Lv", [this] { raise(1, widget("Button_Lv")); });
        onTap("Button_Lv5", [this] { raise(5, widget("Button_Lv5")); });
        onTap("Button_LianHua", [] { createTimeLayer("暂未开启"); });
    }

    void show() override {
        const GeneralRecord& one = general();
        int level = GetGeneralLv(one);
        setIcon("Image_Head", one.ItemID);
        setText("Label_Name1", GetGeneralName(grid()));
        setText("Label_Lv", levelText(level));
        setText("Label_NeedExp", fmt::format(":{}", GetNeedExp(level)));
        setShown("Image_21", level < MAX_PLAYER_LEVEL);
        setProgress("ProgressBar_80", GetGeneralExpPool(), GetGeneralMaxExpPool(GetMainGeneralLv()));
        int place = 0;
        for (double value : {one.Init_Lift, one.Init_gongji, one.Init_wufang, one.Init_fafang})
            setNumber(fmt::format("Label_Value_{}", ++place), Count(value));
    }

private:
    Obstacle obstacleTo(int levels) const {
        return CheckNeed(GetGeneralLv(general()), levels, *server_mainDB);
    }

    void raise(int levels, const Node& button) {
        switch (obstacleTo(levels)) {
            case Obstacle::Top: return createTimeLayer("武将等级已达到最大值");
            case Obstacle::Cost: return createTimeLayer("当前经验池不够");
            case Obstacle::Level: return createTimeLayer("武将等级不能超过主将等级，请提高主将等级");
            default:
                Packet_GeneralUpLevel.ask(life, {grid(), levels}, [this, levels, &button] {
                    celebrate(levels);
                    // Quick taps beyond the last possible level must not show a refusal.
                    if (obstacleTo(levels) != Obstacle::None) Stage::current().touches.requirePause(button);
                });
        }
    }

    void celebrate(int levels) {
        floatGains(GetAddAttrValue(levels, server_generalDB->get(grid()).Turn), " +",
                   widget("Panel_LvUp").toStage({}));
        GetAnimationByName(
            widget("place_effect"), "shengji_texiao", "Animation2", {}, {}, layerHeroUpgrade_tag);
        card.PlayGeneralAnimation(fight::Ani_cheers);
    }
};

} // namespace

std::unique_ptr<GeneralPage> CreateGeneralLvUpLayer(GeneralCard& card) {
    return std::make_unique<GeneralLvUpLayer>(card);
}

} // namespace generals
