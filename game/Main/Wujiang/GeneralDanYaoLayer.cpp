// The page of a general's pills: the golden pill in the middle, the nine pills of his current stage around
// it, and their bonuses. Press and hold a pill that he has taken to see its bonus; tap any other to open its
// popup.
#include <fmt/format.h>

#include "game/Common/amounts.h"
#include "game/Common/colors.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Common/tips.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Main/Wujiang/GeneralDanYaoLogic.h"
#include "game/Main/Wujiang/pages.h"
#include "game/Network/packet/general.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace generals {

namespace {

constexpr const char* lights = "danyaojj-texiao";
constexpr int lightTag = 70;

/// The text of a pill's bonus: "生命" + `plus` + "40".
std::string bonusOf(const DanYaoItemData& pill, std::string_view plus) {
    TableRow bonus = table("attribute").getDataById(pill.AttrID);
    return fmt::format("{}{}{}", bonus.text("name"), plus, bonus.text("value"));
}

class GeneralDanYaoInfoLayer : public Popup {
public:
    GeneralDanYaoInfoLayer(Life& opener, Grid general, int index, std::function<void()> taken)
        : Popup(opener, "WujiangDanYaoInfoLayer", "Image_Bg", "Button_Close"),
          general(general),
          index(index),
          taken(std::move(taken)) {
        onTap("Button_LianDan", [this] { take(); });
        // The lord may get missing items or levels on another screen and come back to this popup.
        life.keep(server_itemDB.changed.listen([this](Change) { show(); }));
        life.keep(server_mainDB.changed.listen([this](Change) { show(); }));
        life.keep(server_generalDB.changed.listen([this](Change) { show(); }));
        show();
    }

private:
    DanYaoItemData pill() const { return GetDanYaoItemData(server_generalDB->get(general), index); }

    void show() {
        DanYaoItemData one = pill();
        bool barred = one.State() == ActiviteState::NotActivite;
        setIcon("Image_DanYaoItem", one.DanYaoID);
        setText("Label_Name", infoOf(one.DanYaoID).name);
        setColour("Label_Name", barred ? kit::greyText : kit::light);
        setText("Label_State", GetDanYaoStateText(one.State()));
        setColour("Label_State", barred ? kit::greyText : kit::green);
        setText("Label_Attr", bonusOf(one, "：+"));
        showCosts(widget("Panel_Consume"), one.step.costs());
    }

    void take() {
        switch (pill().step.forLord()) {
            case Obstacle::None: break;
            case Obstacle::Level: return createTimeLayer("{" + GetGeneralName(general) + "}的等级不够啊！");
            case Obstacle::Cost: return createTimeLayer("咱们的物资不够啊！");
            default: return createTimeLayer("前置丹药未激活！");
        }
        Packet_DanYao.ask(
            life, {general, Pill::Activate},
            [this] {
                taken();
                remove();
            },
            closeIfConnectionLost());
    }

    Grid general;
    int index;
    std::function<void()> taken;
};

class GeneralDanYaoLayer : public GeneralPage {
public:
    explicit GeneralDanYaoLayer(GeneralCard& card) : GeneralPage("WujiangDanYaoLayer", card) {
        onTap("Button_JinJie", [this] { advance(); });
        onTap("Button_OneKey", [] { createTimeLayer("暂未开启！"); });
    }

    void show() override;

private:
    View slotOf(int pill) const { return subview(fmt::format("Image_DanYao_{}", pill)); }
    void drawPill(const DanYaoItemData& pill);
    void PlayDanYaoEffect(int pill);
    void advance();
};

void GeneralDanYaoLayer::show() {
    const GeneralRecord& one = general();
    for (int pill = 1; pill <= MAX_DANYAO_COUNT; ++pill) drawPill(GetDanYaoItemData(one, pill));
    setPicture("Image_JinDan", GetJinDanIcon(std::clamp(one.danyaoLv, 0, topStage)));
    setText("Image_JinDanLv", GetDanYaoLvText(one.danyaoLv));

    AttrGains golden = GetJinDanAddValue(one.danyaoLv),
              pills = GetDanYaoAttrAllValue(one.danyaoLv, one.danyaoindex);
    for (std::size_t type = 0; type < golden.size(); ++type) {
        setText(fmt::format("Label_num_{}", type + 1), fmt::format("+{}", golden[type]));
        setText(fmt::format("Label_num_dy_{}", type + 1), fmt::format("({})", pills[type]));
    }

    Obstacle obstacle = checkAdvance(one);
    setShown("Button_JinJie", obstacle != Obstacle::Top);
    setShown("Button_OneKey", obstacle != Obstacle::Top);
    Node& button = widget("Button_JinJie");
    if (obstacle != Obstacle::None)
        button.removeChild(lightTag);
    else if (!button.child(lightTag))
        GetAnimationByName(button, lights, "Animation1", {}, {}, lightTag);
}

void GeneralDanYaoLayer::drawPill(const DanYaoItemData& pill) {
    View slot = slotOf(pill.Index);
    std::string level = fmt::format("Label_Lv_{}", pill.Index);
    slot.node().visible = bool(pill.step.cost);
    setShown(level, bool(pill.step.cost));
    if (!pill.step.cost) return;

    setText(level, levelText(pill.level));
    setColour(level, pill.bEnoughLv ? kit::green : kit::red);
    Icon icon(pill.DanYaoID);
    if (!pill.taken) icon.picture = "mark/plate";
    slot.setIcon("Image_ItemIcon", icon);
    slot.setShown("Image_Add", !pill.taken);
    slot.setPicture("Image_Add", pill.State() == ActiviteState::CanActivite
                                     ? "Image/imgres/common/add.png"
                                     : "Image/imgres/button/btn_add_gray.png");
    if (pill.taken) return showWhileHeld(slot.node(), widget("ImgTip"), bonusOf(pill, "+"), {0, 62});
    slot.onTap([this, index = pill.Index] {
        showPopup<GeneralDanYaoInfoLayer>(
            life, layerDialog_Tag, grid(), index, [this, index] { PlayDanYaoEffect(index); });
    });
}

void GeneralDanYaoLayer::PlayDanYaoEffect(int pill) {
    GetAnimationByName(slotOf(pill).node(), lights, "Animation3", {}, {}, lightTag);
}

void GeneralDanYaoLayer::advance() {
    if (checkAdvance(general()) != Obstacle::None)
        return createOkTipLayer(life, "主公，稍安勿躁，现在尚不可凝练此丹！");
    Packet_DanYao.ask(life, {grid(), Pill::NextStage}, [this] {
        // A double tap must not open the dialog above.
        Stage::current().touches.requirePause(widget("Button_JinJie"));
        floatGains(GetJinDanAddValue(general().danyaoLv), "+ ", widget("place_gains").toStage({}));
        GetAnimationByName(widget("Image_JinDan"), lights, "Animation2", {}, {}, lightTag);
    });
}

} // namespace

std::unique_ptr<GeneralPage> CreateGeneralDanYaoLayer(GeneralCard& card) {
    return std::make_unique<GeneralDanYaoLayer>(card);
}

} // namespace generals
