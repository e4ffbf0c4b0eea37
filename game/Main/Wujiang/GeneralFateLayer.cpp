// The page with the six stars of a general's destiny and the cost of the next one. Holding a star shows its
// bonus, whether it is lit or not.
#include <fmt/format.h>

#include "engine/stage.h"
#include "game/Common/amounts.h"
#include "game/Common/colors.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Main/Wujiang/GeneralFateLogic.h"
#include "game/Main/Wujiang/pages.h"
#include "game/Network/packet/general.h"

using namespace engine;

namespace generals {

namespace {

void rest(Figure& light, int star) {
    constexpr int firstRests = 9, othersRest = 20; ///< the frames at which the stars' animations stop
    light.play(star - 1);
    light.stopAt(star == 1 ? firstRests : othersRest);
}

class GeneralFateLayer : public GeneralPage {
public:
    explicit GeneralFateLayer(GeneralCard& card) : GeneralPage("WujiangFateLayer", card) {
        onTap("Button_Fate", [this] { lightNext(); });
    }

    void show() override {
        Step next = CheckFateUpgrade(general());
        bool all = next.obstacle == Obstacle::Top;
        setShown("Image_Top", all);
        setShown("Image_Items", !all);
        setShown("Button_Fate", !all);
        if (!all) showCosts(widget("Panel_Consume"), next.costs());
        for (int star = 1; star <= MAX_STAR_COUNT; ++star) drawStar(star);
    }

private:
    Node& holderOf(int star) const { return widget(fmt::format("Image_Fate_Blue_{}", star)); }

    void drawStar(int star) {
        const GeneralRecord& one = general();
        int needed = GetTianMingNeedLv(one.ItemID, star);
        std::string level = fmt::format("Label_Lv_{}", star);
        setText(level, levelText(needed));
        setColour(level, GetGeneralLv(one) >= needed ? kit::green : kit::red);
        setShown(fmt::format("Image_Star_{}", star), star <= one.Star);

        Node& holder = holderOf(star);
        showWhileHeld(holder, widget("ImgTip"), std::string(GetAttrDes(one.ItemID, star)), {0, 64});
        if (star > one.Star)
            holder.removeChild(star);
        else if (!holder.child(star))
            rest(holder.replaceChild(std::make_unique<Figure>("tianming"), star), star);
    }

    void lightNext() {
        Step next = CheckFateUpgrade(general());
        switch (next.forLord()) {
            case Obstacle::Level: return createTimeLayer(GetGeneralName(grid()) + "的等级不够啊！");
            case Obstacle::Cost: return createTimeLayer(fmt::format("{{{}}}不足!", next.lacking()));
            default:
                Packet_TianMing.ask(life, {grid()}, [this] {
                    wake(general().Star);
                    // Quick taps beyond the last possible star must not show a refusal.
                    if (CheckFateUpgrade(general()).forLord() != Obstacle::None)
                        Stage::current().touches.requirePause(widget("Button_Fate"));
                });
        }
    }

    void wake(int star) {
        auto* light = star >= 1 && star <= MAX_STAR_COUNT ? holderOf(star).child<Figure>(star) : nullptr;
        if (!light) return;
        light->onMovement = [light, star](MovementEvent what, const std::string&) {
            if (what == MovementEvent::Complete) rest(*light, star);
        };
        light->play(star - 1);
    }
};

} // namespace

std::unique_ptr<GeneralPage> CreateGeneralFateLayer(GeneralCard& card) {
    return std::make_unique<GeneralFateLayer>(card);
}

} // namespace generals
